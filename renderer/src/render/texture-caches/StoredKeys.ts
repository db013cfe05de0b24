import { storage } from '@talvino/host/storage';

/** Which of the stored entries are a cache's own, so that it can be emptied without touching others. */
export class StoredKeys {
  constructor(private readonly listName: string) {}

  get keys(): string[] {
    return JSON.parse(storage.getItem(this.listName) ?? '[]');
  }

  add(key: string): void {
    this.write([...new Set([...this.keys, key])]);
  }

  remove(key: string): void {
    this.write(this.keys.filter((other) => other !== key));
  }

  private write(keys: string[]): void {
    storage.setItem(this.listName, JSON.stringify(keys));
  }
}
