import type { RequestCallbacks } from '@talvino/renderer/game/types';
import { time } from '@talvino/time';
import { GamedoniaUsers } from './GamedoniaUsers';
import type { GamedoniaProfile } from './profile';

interface Write {
  /** Whose profile it is. */
  token: string | null;
  profile: GamedoniaProfile;
  callbacks: RequestCallbacks[];
}

const PATIENCE = 30_000;

/**
 * Writes profiles one after the other: each is whole, so an older one that arrived last would undo the newer. Of those
 * that wait, only the newest needs to go out.
 */
export class ProfileWrites {
  private isWriting = false;
  private waiting: Write[] = [];
  private listeners: (() => void)[] = [];

  add(token: string | null, profile: GamedoniaProfile, callbacks: RequestCallbacks): void {
    // As it is now: the game's record goes on changing.
    const snapshot = structuredClone(profile);
    const last = this.waiting.at(-1);
    if (last?.token === token) {
      last.profile = snapshot;
      last.callbacks.push(callbacks);
    } else {
      this.waiting.push({ token, profile: snapshot, callbacks: [callbacks] });
    }
    if (!this.isWriting) this.writeNext();
  }

  /** Calls back when nothing is left to write. */
  whenDone(callback: () => void): void {
    if (this.isWriting) this.listeners.push(callback);
    else callback();
  }

  private writeNext(): void {
    const write = this.waiting.shift();
    this.isWriting = write !== undefined;
    if (!write) {
      for (const listener of this.listeners.splice(0)) listener();
      return;
    }
    const finish = (tell: (callbacks: RequestCallbacks) => void) => {
      time.clearTimeout(timer);
      this.writeNext();
      write.callbacks.forEach(tell);
    };
    const callbacks: RequestCallbacks = {
      success: (answer) => finish(({ success }) => success(answer)),
      error: (status, response) => finish(({ error }) => error(status, response)),
    };
    const giveUp = GamedoniaUsers.update(write.profile, callbacks, write.token);
    const timer = time.setTimeout(giveUp, PATIENCE);
  }
}
