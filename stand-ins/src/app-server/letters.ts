/** There is no mail here: letters are printed in the terminal, without characters that could steer it. */
export function sendLetter(to: string, text: string): void {
  console.log(`A letter for ${to.replace(/\p{Cc}/gu, '')}: ${text}`);
}
