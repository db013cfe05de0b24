import type { ShiftGrade, StartGrade } from './types';

/** Up to this many revolutions above the ideal ones (negative: below). */
interface Band<Grade> {
  upTo: number;
  grade: Grade;
}

export const START_GRADES: readonly Band<StartGrade>[] = [
  { upTo: -500, grade: 'slow' },
  { upTo: -250, grade: 'okay' },
  { upTo: -100, grade: 'good' },
  { upTo: 100, grade: 'perfect' },
  { upTo: 250, grade: 'good' },
  { upTo: 500, grade: 'okay' },
  { upTo: 15000, grade: 'spinout' },
];

export const SHIFT_GRADES: readonly Band<ShiftGrade>[] = [
  { upTo: -250, grade: 'early' },
  { upTo: -150, grade: 'okay' },
  { upTo: -50, grade: 'good' },
  { upTo: 50, grade: 'perfect' },
  { upTo: 150, grade: 'good' },
  { upTo: 250, grade: 'okay' },
  { upTo: 15000, grade: 'late' },
];

/** On the border of two bands the better grade counts, which is the one nearer to the ideal. */
export function findGrade<Grade>(bands: readonly Band<Grade>[], delta: number): Grade {
  const band = bands.find(({ upTo }) => delta < upTo || (delta === upTo && upTo > 0));
  if (!band) throw new Error('Unkown delta');
  return band.grade;
}
