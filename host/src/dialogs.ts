export interface TextQuestion {
  type: 'text' | 'email' | 'password';
  message: string;
  title?: string;
  text?: string;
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
  menu { display: flex; justify-content: flex-end; gap: 8px; margin: 0; padding: 0 }
  button { font: inherit; border: 0; border-radius: 8px; padding: 8px 14px }
  button[value=ok] { background: #0a5fd0; color: #fff }
`;

interface DialogParts {
  title?: string;
  message: string;
  input?: HTMLInputElement;
  mayCancel?: boolean;
}

/** Opens a dialog of the platform's own kind; it is answered once, also when it is dismissed. */
function open({ title, message, input, mayCancel }: DialogParts, answer: (confirmed: boolean) => void): void {
  const element = document.createElement('div');
  const root = element.attachShadow({ mode: 'open' });
  const dialog = document.createElement('dialog');
  const form = document.createElement('form');
  form.method = 'dialog';

  const add = (tag: string, text: string) => {
    const child = document.createElement(tag);
    child.textContent = text;
    form.append(child);
  };
  if (title) add('h1', title);
  add('p', message);
  if (input) form.append(input);

  const menu = document.createElement('menu');
  const addButton = (value: string, text: string) => {
    const button = document.createElement('button');
    button.value = value;
    button.textContent = text;
    menu.append(button);
  };
  // The first button of a form is the one that the return key presses.
  addButton('ok', 'OK');
  if (mayCancel) addButton('cancel', 'Cancel');
  menu.style.flexDirection = 'row-reverse';
  menu.style.justifyContent = 'flex-start';
  form.append(menu);

  const style = document.createElement('style');
  style.textContent = STYLE;
  dialog.append(form);
  root.append(style, dialog);
  document.body.append(element);
  // Keys and touches meant for the dialog are no business of the app under it.
  for (const type of [
    'keydown',
    'keypress',
    'touchstart',
    'touchmove',
    'touchend',
    'mousedown',
    'mouseup',
    'wheel',
  ]) {
    element.addEventListener(type, (event) => event.stopPropagation());
  }
  dialog.addEventListener('close', () => {
    element.remove();
    answer(dialog.returnValue === 'ok');
  });
  dialog.showModal();
}

export function message(text: string): void {
  open({ message: text }, () => {});
}

export function confirm(question: string, answer: (yes: boolean) => void): void {
  open({ message: question, mayCancel: true }, answer);
}

/** Asks for a line of text; a password is never shown. */
export function askText({ type, message, title, text = '', onConfirm, onCancel }: TextQuestion): void {
  const input = document.createElement('input');
  input.type = type;
  input.value = text;
  // Checking the entry is the app's business: the browser's own check would keep the dialog open.
  input.inputMode = type === 'email' ? 'email' : 'text';
  if (type === 'email') input.type = 'text';
  open({ title, message, input, mayCancel: true }, (confirmed) => {
    if (confirmed) onConfirm(input.value);
    else onCancel?.();
  });
}
