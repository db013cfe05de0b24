import { colors } from '../../ui/colors';
import { InteractiveRegionButtonHitTesterClosest } from '../../ui/controllers/InteractiveRegionButtonHitTesterClosest';
import { MessageBlock, type MessageEntry } from '../../ui/meshes/MessageBlock';
import { tweenerRaf } from '../../util/tween-clocks';
import type { ViewsAndUI } from '../ViewsAndUI';

export interface MessageData {
  message: string;
  onSelect?: () => void;
}

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    messageOverlay: MessageOverlay;
  }
}

const ALERT = { priority: 1000, colorText: colors.white, colorBg: colors.red };
const NOTIFICATION = { priority: 1, colorText: colors.red, colorBg: colors.white };
/** Seconds that a message stays after its banner has turned in. */
const SHOWN_FOR = 2;

type QueuedMessage = MessageEntry & { priority: number; onSelect?: () => void };

/** Shows messages on a banner over everything, one after the other, the most urgent first. */
class MessageOverlay {
  private queue: QueuedMessage[] = [];
  private shown?: QueuedMessage;
  private isShowing = false;
  private banner?: MessageBlock;
  private tester?: InteractiveRegionButtonHitTesterClosest;
  private readonly timer = { progress: 0 };

  constructor(private readonly controller: ViewsAndUI) {}

  alert(messageData: MessageData, onSelect?: () => void): void {
    const isKnown = [this.shown, ...this.queue].some(
      (entry) => entry?.messageData.message === messageData.message,
    );
    if (!isKnown) this.enqueue(ALERT, messageData, onSelect);
  }

  notify(messageData: MessageData, onSelect?: () => void): void {
    if (!this.controller.mobile) window.scrollTo(0, 0);
    this.enqueue(NOTIFICATION, messageData, onSelect);
  }

  clearMessages(): void {
    this.queue = [];
    this.shown = undefined;
    this.banner?.hide();
    this.answerTaps();
  }

  /** What waits is news of a user who has left. Alerts stay: they are about the app. */
  dropNotifications(): void {
    this.queue = this.queue.filter(({ priority }) => priority === ALERT.priority);
  }

  private enqueue(kind: typeof ALERT, messageData: MessageData, onSelect?: () => void): void {
    this.queue.push({ ...kind, messageData, onSelect: onSelect ?? messageData.onSelect });
    // The last one is shown next; sorting keeps the order of equal ones.
    this.queue.sort((a, b) => a.priority - b.priority);
    if (this.isShowing) return;
    if (this.controller.spritesReady) this.showNext();
    else if (this.queue.length === 1) this.controller.onFontsReadySignal.addOnce(() => this.showNext());
  }

  private showNext(): void {
    this.banner ??= this.makeBanner();
    const { banner } = this;
    const next = this.queue.pop();
    if (next) {
      this.isShowing = true;
      this.shown = next;
      // A user who taps while it turns in has read the one before it.
      banner.showMessage(next, () => {
        // It may have been cleared meanwhile.
        this.answerTaps(this.shown?.onSelect);
        this.waitThenShowNext();
      });
    } else if (this.isShowing) {
      banner.hide(() => {
        this.answerTaps();
        this.isShowing = false;
        this.shown = undefined;
        if (this.queue.length) this.showNext();
      });
    }
  }

  /** A message that only tells something must not keep the user from the buttons that it covers. */
  private answerTaps(onSelect?: () => void): void {
    if (this.banner) this.banner.onSelect = onSelect ?? (() => {});
    this.tester?.setState(Boolean(onSelect));
  }

  private waitThenShowNext(): void {
    this.timer.progress = 0;
    tweenerRaf.to(this.timer, SHOWN_FOR, { progress: 1, onComplete: () => this.showNext() });
  }

  private makeBanner(): MessageBlock {
    const { controller } = this;
    const banner = new MessageBlock({ controller });
    controller.sceneFullOverlay2d.add(banner);
    controller.renderRegionFull.listenForChange((x, y, width, height) =>
      banner.onResize(x, y, width, height),
    );
    controller.onEnterFrameSignal.add(() => banner.onEnterFrame());
    this.tester = new InteractiveRegionButtonHitTesterClosest(
      controller.renderRegionTop,
      controller.fullOverlay2d.camera,
      [banner.hitArea],
    );
    this.tester.setState(false);
    return banner;
  }
}

export function MessageOverlayControllerDecorator(controller: ViewsAndUI): void {
  controller.messageOverlay = new MessageOverlay(controller);
}
