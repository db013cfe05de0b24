const MESSAGES = ['Making Magic', 'Revving up the Internet', 'Shifting into 2nd', 'Locked and Loading'];

/** What the user reads while a picture or a film is on its way. The last message is for the end. */
export class WaitingMessages {
  private readonly messages: readonly string[];
  private next = 0;

  constructor(last: string) {
    this.messages = [...MESSAGES, last];
  }

  /** One after the other, and then from the beginning. */
  takeNext(): string {
    const message = this.messages[this.next]!;
    this.next = (this.next + 1) % this.messages.length;
    return message;
  }

  pickFirst(): string {
    return MESSAGES[Math.floor(Math.random() * MESSAGES.length)]!;
  }
}
