type Done = (error?: Error) => void;

/** For pages that may not use the clipboard itself: copies what is selected, in a field out of sight. */
function copySelection(text: string): boolean {
  const field = document.createElement('textarea');
  field.value = text;
  field.style.cssText =
    'position: fixed; top: 0; left: 0; width: 2em; height: 2em; padding: 0; border: 0; outline: 0; background: transparent';
  document.body.append(field);
  field.select();
  try {
    return document.execCommand('copy');
  } catch {
    return false;
  } finally {
    field.remove();
  }
}

export function writeClipboard(text: string, done: Done): void {
  const fallBack = () => done(copySelection(text) ? undefined : new Error('There is no clipboard.'));
  if (navigator.clipboard) navigator.clipboard.writeText(text).then(() => done(), fallBack);
  else fallBack();
}
