/** Refuses a request: the status and a reason that the caller may read. */
export class HttpError extends Error {
  constructor(
    readonly status: number,
    reason: string,
    /** For callers that tell reasons apart. */
    readonly code = status,
  ) {
    super(reason);
  }
}
