declare const __DEPLOY_VERSION__: string | undefined;

/** Tells one build's assets from the next, so that no cache mixes them. */
export const DEPLOY_VERSION_STRING =
  typeof __DEPLOY_VERSION__ === 'undefined' ? 'development' : __DEPLOY_VERSION__;
