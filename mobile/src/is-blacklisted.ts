/** Devices that are too slow for smoothed edges. */
export const isBlacklisted = (userAgent = navigator.userAgent): boolean =>
  /^android.*nexus 10$/i.test(userAgent);
