/** Posts JSON to the parts editor's own server, which answers 200 or has failed. */
export function httpPostAsync(
  address: string,
  data: object,
  callback: (error?: Error, text?: string) => void,
): void {
  fetch(address, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json;charset=UTF-8' },
    body: JSON.stringify(data),
  })
    .then(async (answer) => {
      const text = await answer.text();
      if (answer.status !== 200) throw new Error(`http status code ${answer.status}`);
      return text;
    })
    .then(
      (text) => callback(undefined, text),
      (error: Error) => callback(error),
    );
}
