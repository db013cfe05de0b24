/** Style and marks of everything outside the app. */
export const FILES = '/stand-ins/';

/** Those meant for a sheet are no business of the app under it. */
const INPUT_EVENTS = [
  'keydown',
  'keypress',
  'touchstart',
  'touchmove',
  'touchend',
  'mousedown',
  'mouseup',
  'wheel',
] as const;

export function createElement<Name extends keyof HTMLElementTagNameMap>(
  name: Name,
  values: Partial<HTMLElementTagNameMap[Name]> = {},
  ...children: (Node | string)[]
): HTMLElementTagNameMap[Name] {
  const element = Object.assign(document.createElement(name), values);
  element.append(...children);
  return element;
}

/** How long a sheet takes no touches, in ms: the second tap of two was meant for what it has covered. */
const SETTLING_TIME = 400;

const openDialogs: HTMLDialogElement[] = [];

/** Leaves the uppermost dialog without an answer; says whether there was one. */
export function dismissSheet(): boolean {
  const dialog = openDialogs.at(-1);
  dialog?.close('');
  return dialog !== undefined;
}

/** Opens a dialog over the app, and tells its answer once, also when it is dismissed: then it is empty. */
export function openSheet(
  dialog: HTMLDialogElement,
  answer: (value: string) => void,
  style: HTMLElement = createElement('link', { rel: 'stylesheet', href: `${FILES}style.css` }),
): void {
  // The sheet's style must not reach the app's page.
  const holder = createElement('div');
  const root = holder.attachShadow({ mode: 'open' });
  root.append(style, dialog);
  if (style instanceof HTMLLinkElement) {
    // The app is covered at once, but the user should not see the sheet bare.
    dialog.style.opacity = '0';
    style.onload = style.onerror = () => {
      dialog.style.opacity = '';
    };
  }
  document.body.append(holder);
  for (const type of INPUT_EVENTS) holder.addEventListener(type, (event) => event.stopPropagation());
  openDialogs.push(dialog);
  dialog.addEventListener('close', () => {
    openDialogs.splice(openDialogs.indexOf(dialog), 1);
    holder.remove();
    answer(dialog.returnValue);
  });
  dialog.showModal();
  // The dialog itself still takes them, so that they do not reach the app.
  for (const part of dialog.children) part.animate({ pointerEvents: ['none', 'none'] }, SETTLING_TIME);
}
