import { time } from '@talvino/time';
import { settings } from '../settings';

/** Looks for news again and again, in the rhythm of the settings. */
export class NotificationPoll {
  private timer?: number;

  constructor(private readonly look: () => void) {}

  start(): void {
    this.stop();
    const milliseconds = settings.notificationIntervalDuration;
    this.timer = time.setInterval(() => {
      if (settings.notificationIntervalDuration !== milliseconds) this.start();
      this.look();
    }, milliseconds);
  }

  stop(): void {
    if (this.timer !== undefined) time.clearInterval(this.timer);
    this.timer = undefined;
  }
}
