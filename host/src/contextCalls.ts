export interface ContextCall {
  call: string;
  args: unknown[];
}

const isContextCall = (data: unknown): data is ContextCall =>
  typeof data === 'object' && data !== null && 'call' in data && 'args' in data && Array.isArray(data.args);

/** Lets one other page of this origin call the given functions, and no others. */
export function listenForCalls(
  caller: Window,
  functions: Record<string, (...args: unknown[]) => void>,
): () => void {
  const listen = ({ data, source, origin }: MessageEvent<unknown>) => {
    if (source !== caller || origin !== location.origin || !isContextCall(data)) return;
    if (Object.hasOwn(functions, data.call)) functions[data.call]!(...data.args);
    else console.warn(`No function "${data.call}" in this context.`);
  };
  window.addEventListener('message', listen);
  return () => window.removeEventListener('message', listen);
}
