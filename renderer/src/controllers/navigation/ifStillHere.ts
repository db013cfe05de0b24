import type { ViewsAndUI } from '../ViewsAndUI';

/** For what takes long: `next` is called only if the user is still in the section of now. */
export function ifStillHere<Answer extends unknown[]>(
  { navigation }: Pick<ViewsAndUI, 'navigation'>,
  next: (...answer: Answer) => void,
): (...answer: Answer) => void {
  const section = navigation.getCurrentSectionName();
  return (...answer) => {
    if (navigation.getCurrentSectionName() === section) next(...answer);
  };
}
