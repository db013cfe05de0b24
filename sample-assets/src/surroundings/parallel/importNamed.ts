/** Gets, in another thread, the one export of a module that names its module. */
export async function importNamed<Value extends { module: string }>(module: string): Promise<Value> {
  const exported: Record<string, Value | undefined> = await import(module);
  const found = Object.values(exported).find((value) => value?.module !== undefined);
  if (!found) throw new Error(`${module} exports nothing that names its module`);
  return found;
}
