/** Both pages are parts of one app: each knows what the other's functions take. */
export type ContextFunctions = Record<string, (...args: never[]) => void>;

export interface ContextCall {
  call: string;
  args: unknown[];
}

const isContextCall = (data: unknown): data is ContextCall =>
  typeof data === 'object' && data !== null && 'call' in data && 'args' in data && Array.isArray(data.args);

/** Lets one other page of this origin call the given functions, and no others. */
export function listenForCalls(caller: Window, functions: ContextFunctions): () => void {
  const listen = ({ data, source, origin }: MessageEvent<unknown>) => {
    if (source !== caller || origin !== location.origin || !isContextCall(data)) return;
    if (Object.hasOwn(functions, data.call)) functions[data.call]!(...(data.args as never[]));
    else console.warn(`${data.call} does not exist`);
  };
  window.addEventListener('message', listen);
  return () => window.removeEventListener('message', listen);
}
