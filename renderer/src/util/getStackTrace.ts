/** Where the program is, for the console. */
export const getStackTrace = (): string => new Error('Stack trace!').stack ?? '';
