/** The phone that the host plays; `?host=android` in the page's address chooses the other one. */
export const isAndroidProfile = new URLSearchParams(globalThis.location?.search).get('host') === 'android';

export const device = isAndroidProfile
  ? ({ os: 'android', platform: 'Android' } as const)
  : ({ os: 'ios', platform: 'iOS' } as const);
