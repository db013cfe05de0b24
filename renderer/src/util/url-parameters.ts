/** Switches for development and tests, given in the page's address; the phone gives none. */
const parameters = () => new URLSearchParams(globalThis.location?.search);

export const hasUrlParameter = (name: string): boolean => parameters().has(name);

export const getUrlParameter = (name: string): string | undefined => parameters().get(name) ?? undefined;
