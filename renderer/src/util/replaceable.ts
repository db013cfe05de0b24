type Members = Record<string, (...args: never[]) => unknown>;

/** Members that the model is expected to replace: until then they say so whenever they run. */
export function replaceable<T extends Members>(members: T, warningOf: (name: string) => string): T {
  const warned = Object.entries(members).map(([name, member]) => [
    name,
    (...args: never[]) => {
      // Numbered members share the name of their family.
      console.warn(warningOf(name.replace(/\d$/, '')));
      return member(...args);
    },
  ]);
  return Object.fromEntries(warned) as T;
}
