import { host } from '@talvino/host/host';
import type { PromptOptions } from '@talvino/renderer/util/prompt';

/** Asks for a line of text with the phone's own dialog. */
export function nativePrompt(options: PromptOptions): void {
  const { type = 'text', message = 'message', title = '', onFinish, onCancel } = options;
  host.askText({
    type,
    message,
    title,
    onConfirm: (text) => onFinish(type === 'text' ? text : text.trim()),
    onCancel,
  });
}
