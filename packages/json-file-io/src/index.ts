type Done = (answer: string) => void;
type Failed = (error: Error) => void;

class HttpError extends Error {
  constructor(readonly status: number) {
    super(`http status code ${status}`);
  }
}

const ABSENT = 404;

/** A JSON file on the developer's machine, opened through a small server there. */
export class JsonFileIO<T extends object> {
  static port = 3000;
  data: T;
  readonly fileioPath: string;

  /** Opens the file. One that is not there yet is made from the default; any other trouble leaves it alone. */
  constructor(
    readonly filePath: string,
    defaultData: T,
    onReady?: () => void,
    onError: Failed = console.error,
  ) {
    this.fileioPath = `${location.protocol}//${location.hostname}:${JsonFileIO.port}${filePath}`;
    this.data = defaultData;
    this.load(
      (text) => {
        try {
          this.data = JSON.parse(text);
        } catch (error) {
          onError(error as Error);
          return;
        }
        onReady?.();
      },
      (error) => {
        if (error instanceof HttpError && error.status === ABSENT) this.save(() => onReady?.(), onError);
        else onError(error);
      },
    );
  }

  static setPort(port: number): void {
    JsonFileIO.port = port;
  }

  load(onDone: Done, onError: Failed = console.error): void {
    this.request({}, onDone, onError);
  }

  save(onDone: Done = () => {}, onError: Failed = console.error): void {
    this.request({ method: 'PUT', body: JSON.stringify(this.data, null, '\t') }, onDone, onError);
  }

  private request(options: RequestInit, onDone: Done, onError: Failed): void {
    fetch(this.fileioPath, options)
      .then((answer) => {
        if (!answer.ok) throw new HttpError(answer.status);
        return answer.text();
      })
      .then(onDone, onError);
  }
}
