/*
 * Keeps the two dealer lists and the car picture between the code that sets them and the code that
 * shows them. Lists are padded with blank rows when set, so before the first call the getters
 * return an empty list.
 */
import type { DealerCell } from '../../grid/types';

/** The dealer grids always show this many rows at least. */
const MIN_ROWS = 3;

function padRows(rows: DealerCell[] | undefined): DealerCell[] {
  // Thrown before anything is assigned, so the previous list survives.
  if (!rows?.length) throw new Error('Cannot set empty dealerships, must be an array of dealerships');
  const blank = (): DealerCell => ({ labels: ['', '', '', '', false, false, false], phone: '', url: '' });
  // One row gets two blanks; three or more get none. The caller's array is left as it is.
  return [...rows, ...Array.from({ length: Math.max(0, MIN_ROWS - rows.length) }, blank)];
}

/** Rows of the dealer lists, and the picture beside them. */
export function rowMembers() {
  let dealerships: DealerCell[] = [];
  let summary: DealerCell[] = [];
  let carImage = '';

  return {
    setDataDealerships(rows: DealerCell[]): void {
      dealerships = padRows(rows);
    },
    getDataDealerships: (): DealerCell[] => dealerships,
    setDataDealershipSummary(rows: DealerCell[]): void {
      summary = padRows(rows);
    },
    getDataDealershipSummary: (): DealerCell[] => summary,
    setNotificationCarImage(url: string): void {
      carImage = url;
    },
    getNotificationCarImage: (): string => carImage,
  };
}
