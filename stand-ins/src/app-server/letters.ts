export interface Letter {
  to: string;
  subject: string;
  title: string;
  text: string;
  picture?: { address: string; description: string };
  button: { text: string; address: string };
  /** In small print. */
  note: string;
}

export interface SentLetter extends Letter {
  number: number;
  time: Date;
}

const KEPT = 100;
/** The newest first; they live as long as the server. */
export const letters: SentLetter[] = [];

/** Nothing is mailed: letters are read on a page of their own. Their links are not for the terminal's log. */
export function sendLetter(letter: Letter): void {
  letters.unshift({ ...letter, number: (letters[0]?.number ?? 0) + 1, time: new Date() });
  letters.length = Math.min(letters.length, KEPT);
  console.log('A new letter is among those at /letters/');
}
