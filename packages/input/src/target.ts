export type InputTarget = Window | Document | HTMLElement;

/** How far a pointer may stray between press and release and still have tapped: 5 pixels. */
export const MOVE_TOLERANCE_SQUARED = 5 ** 2;

/** The page has no corner of its own: positions on it are the window's. */
export function isWholePage(target: InputTarget): boolean {
  return (
    target === window ||
    target === document ||
    target === document.body ||
    target === document.documentElement
  );
}
