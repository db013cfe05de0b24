import { storage } from '@talvino/host/storage';

const KEY = 'uncountedChallenges';

function read(): string[] {
  try {
    const ids: unknown = JSON.parse(storage.getItem(KEY) ?? '[]');
    return Array.isArray(ids) ? ids : [];
  } catch {
    return [];
  }
}

/**
 * Sent challenges whose end the backend was asked to write down, but whose credits the player has not got yet: an answer
 * can be lost, or the app closed, in between.
 */
export class UncountedChallenges {
  private readonly ids = new Set(read());

  has(id: string): boolean {
    return this.ids.has(id);
  }

  add(id: string): void {
    this.ids.add(id);
    this.store();
  }

  /** False when it was counted before. */
  take(id: string): boolean {
    const isNew = this.ids.delete(id);
    this.store();
    return isNew;
  }

  private store(): void {
    storage.setItem(KEY, JSON.stringify([...this.ids]));
  }
}
