import { time } from '@talvino/time';

const ATTEMPTS = 3;
/** Milliseconds between two of them. */
export const PAUSE = 1500;

/** Fetches a file. On the road an answer often fails, and comes when asked again; what is not there never will. */
export async function fetchFile(url: string): Promise<Response> {
  for (let attempt = 1; ; attempt++) {
    const answer = await fetch(url).catch((error: Error) => error);
    if (answer instanceof Response && answer.ok) return answer;
    const isHopeless = answer instanceof Response && answer.status < 500;
    if (isHopeless || attempt === ATTEMPTS) {
      throw answer instanceof Response ? new Error(`${url}: http status code ${answer.status}`) : answer;
    }
    await new Promise<void>((goOn) => time.setTimeout(goOn, PAUSE));
  }
}
