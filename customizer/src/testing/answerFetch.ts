import { vi } from 'vitest';

export interface Asked {
  method: string;
  url: string;
  headers: Record<string, string>;
  // biome-ignore lint/suspicious/noExplicitAny: a test looks into whatever was sent
  body: any;
}

/** Takes the network's place. An error stands for a network that is down. Returns the list of what was asked. */
export function answerFetch(answer: (asked: Asked) => unknown): Asked[] {
  const list: Asked[] = [];
  vi.stubGlobal('fetch', async (url: string, { method = 'GET', headers = {}, body }: RequestInit = {}) => {
    const asked: Asked = {
      method,
      url,
      headers: headers as Record<string, string>,
      body: typeof body === 'string' ? JSON.parse(body) : body,
    };
    list.push(asked);
    const result = await answer(asked);
    if (result instanceof Error) throw result;
    return result instanceof Response ? result : Response.json(result);
  });
  return list;
}
