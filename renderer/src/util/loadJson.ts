import { withPatience } from '@talvino/time';
import { fetchFile } from './fetchFile';

/** Fetches a JSON file; anything but a good answer is an error. */
export function loadJson<T>(url: string, callback: (error?: Error, data?: T) => void): void {
  const end = withPatience(url, callback);
  fetchFile(url)
    .then((response) => response.json() as Promise<T>)
    .then(
      (data) => end(undefined, data),
      (error: Error) => end(error),
    );
}
