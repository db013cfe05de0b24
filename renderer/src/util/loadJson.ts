import { withPatience } from '@talvino/time';

/** Fetches a JSON file; anything but a good answer is an error. */
export function loadJson<T>(url: string, callback: (error?: Error, data?: T) => void): void {
  const end = withPatience(url, callback);
  fetch(url)
    .then((response) => {
      if (!response.ok) throw new Error(`${url}: http status code ${response.status}`);
      return response.json() as Promise<T>;
    })
    .then(
      (data) => end(undefined, data),
      (error: Error) => end(error),
    );
}
