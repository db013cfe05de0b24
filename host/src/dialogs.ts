import { createElement, openSheet } from './sheet';

export interface TextQuestion {
  type: 'text' | 'email' | 'password';
  message: string;
  title?: string;
  text?: string;
  /** What its first button says. */
  button?: string;
  onConfirm: (text: string) => void;
  onCancel?: () => void;
}

const STYLE = `
  dialog { border: 0; border-radius: 14px; padding: 20px; width: min(300px, 80vw); font: 15px system-ui; color: #111 }
  dialog::backdrop { background: #0008 }
  h1 { font-size: 16px; margin: 0 0 6px }
  p { margin: 0 0 14px; white-space: pre-line }
  input { box-sizing: border-box; width: 100%; font: inherit; padding: 8px; margin: 0 0 14px }
  form { margin: 0 }
  menu { display: flex; flex-direction: row-reverse; justify-content: flex-start; gap: 8px; margin: 0; padding: 0 }
  button { font: inherit; border: 0; border-radius: 8px; padding: 8px 14px }
  button[value=ok] { background: #0a5fd0; color: #fff }
`;

interface DialogParts {
  title?: string;
  message: string;
  input?: HTMLInputElement;
  button?: string;
  mayCancel?: boolean;
}

/** Opens a dialog of the platform's own kind; it is answered once, also when it is dismissed. */
function open(
  { title, message, input, button = 'OK', mayCancel }: DialogParts,
  answer: (confirmed: boolean) => void,
): void {
  const form = createElement('form', { method: 'dialog' });
  if (title) form.append(createElement('h1', {}, title));
  form.append(createElement('p', {}, message));
  if (input) form.append(input);
  const menu = createElement('menu');
  // The first button of a form is the one that the return key presses.
  menu.append(createElement('button', { value: 'ok' }, button));
  if (mayCancel) menu.append(createElement('button', { value: 'cancel' }, 'Cancel'));
  form.append(menu);
  openSheet(
    createElement('dialog', {}, form),
    (value) => answer(value === 'ok'),
    createElement('style', {}, STYLE),
  );
}

export function message(text: string): void {
  open({ message: text }, () => {});
}

export function confirm(question: string, answer: (yes: boolean) => void): void {
  open({ message: question, mayCancel: true }, answer);
}

/** Asks for a line of text; a password is never shown. */
export function askText({
  type,
  message,
  title,
  text = '',
  button,
  onConfirm,
  onCancel,
}: TextQuestion): void {
  const input = document.createElement('input');
  input.type = type;
  input.value = text;
  // Checking the entry is the app's business: the browser's own check would keep the dialog open.
  input.inputMode = type === 'email' ? 'email' : 'text';
  if (type === 'email') input.type = 'text';
  open({ title, message, input, button, mayCancel: true }, (confirmed) => {
    if (confirmed) onConfirm(input.value);
    else onCancel?.();
  });
}
