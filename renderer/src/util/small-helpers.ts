/** Sets a key that has no value yet. */
export function giveDefault<T extends object, K extends keyof T>(object: T, key: K, value: T[K]): void {
  object[key] ??= value;
}

export function assertNumber(value: unknown): number {
  if (typeof value !== 'number' || Number.isNaN(value)) throw new Error('Must be a valid number.');
  return value;
}

/** Gives an object a `changed` that answers true once after each time its flag was set. */
export function changedMixin(object: { _changed?: boolean; changed?: () => boolean }): void {
  object.changed ??= () => {
    const hasChanged = object._changed ?? false;
    object._changed = false;
    return hasChanged;
  };
}

/** In the order in which the groups first appear. */
export function groupBy<Item, Key>(items: readonly Item[], keyOf: (item: Item) => Key): Map<Key, Item[]> {
  const groups = new Map<Key, Item[]>();
  for (const item of items) {
    const key = keyOf(item);
    const group = groups.get(key);
    if (group) group.push(item);
    else groups.set(key, [item]);
  }
  return groups;
}
