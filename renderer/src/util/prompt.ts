export interface PromptOptions {
  type?: 'text' | 'email' | 'password';
  typeStr?: string;
  message?: string;
  title?: string;
  defaultText?: string;
  onFinish: (text: string) => void;
  onCancel?: () => void;
}

type Prompt = (options: PromptOptions) => void;

let ask: Prompt = ({ type, onFinish, onCancel }) => {
  // The browser's own prompt would show a password in the clear.
  const answer = type === 'password' ? null : window.prompt();
  if (answer === null) onCancel?.();
  else onFinish(answer);
};

/** Asks the user for a line of text, in whatever way the app has been given for it. */
export const prompt = Object.assign(
  (options: PromptOptions) =>
    ask({ type: 'text', typeStr: 'normal', message: 'message', defaultText: '', ...options }),
  {
    override(implementation: Prompt): void {
      ask = implementation;
    },
  },
);
