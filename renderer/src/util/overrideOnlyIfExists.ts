/** Replaces members that are there already; one that is not is a mistake in its name. */
export function overrideOnlyIfExists<T extends object>(target: T, replacements: Partial<T>): void {
  for (const key of Object.keys(replacements) as (keyof T)[]) {
    if (!target[key]) {
      throw new Error('You should only be overriding methods that already exist, not creating new ones.');
    }
    target[key] = replacements[key] as T[keyof T];
  }
}
