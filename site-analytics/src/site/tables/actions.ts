import type { AnalyticsObject } from '../../measurement/AnalyticsObject';

interface Action {
  /** The event that tells of it … */
  event?: string;
  /** … or whatever else does. */
  isAlso?(s: AnalyticsObject): boolean;
  label?: string;
  detail?: string;
  /** Details by what `eVar28` says; when it says something else the action counts for nothing. */
  details?: Record<string, string>;
  value: number;
}

const DEALER_FUND_BANNER = 'dealer fund banner';

/** Steps towards a purchase. Of several in one hit only the first in this list counts. */
export const actions: readonly Action[] = [
  {
    event: 'event5',
    isAlso: (s) => s.eVar28 === 'brochure: identified: usps',
    label: 'event: mail brochure',
    detail: 'mail',
    value: 26.91,
  },
  {
    event: 'event15',
    isAlso: (s) => s.eVar28 === 'brochure: anonymous: pdf',
    label: 'event: pdf brochure',
    detail: 'pdf',
    value: 9.45,
  },
  { event: 'event12', label: 'event: competitive compare', value: 3.72 },
  { event: 'event1', label: 'event: find dealer', value: 1.17 },
  {
    event: 'event3',
    label: 'event: vehicle quote',
    details: {
      'vrfq: bp: as-built': 'bp: as-built',
      'vrfq: si: as-built': 'si: as-built',
      'vrfq: si: vin': 'si: vin',
      'vrfq: vls: vin': 'vls: vin',
      'vrfq: vls: as-built': 'vls: as-built',
    },
    value: 38.23,
  },
  { event: 'event9', label: 'event: incentive views', value: 3.58 },
  {
    event: 'event19',
    label: 'event: search inventory',
    details: { 'si: b&p': 'bp', 'si: bp': 'bp', 'si: vls': 'vls' },
    value: 7.58,
  },
  { event: 'event8', label: 'event: trade ins', value: 56.89 },
  { event: 'event21', isAlso: (s) => s.prop48 === 'payment estimator', value: 5.12 },
  {
    isAlso: (s) => s.prop5 === 'si: window sticker' || s.prop11 === 'zq: si: vls: window sticker',
    label: 'event: window sticker',
    detail: 'view',
    value: 7.43,
  },
  {
    event: 'event18',
    label: 'event: quick quote',
    details: {
      'qrfq: gip': 'gip',
      'qrfq: gip: incentives': 'gip: incentives',
      'qrfq: bp: let us find it': 'bp: find it',
      'qrfq: si: let us find it': 'si: find it',
      [`qrfq: ${DEALER_FUND_BANNER}`]: DEALER_FUND_BANNER,
      'qrfq: bp: fast track': 'bp: fast',
    },
    value: 44.69,
  },
];

/** Ways to ask for news, by what `prop20` says. */
export const optIns: Partial<Record<string, string>> = {
  'email only opt-in': 'email only',
  'email opt-in full': 'full',
  'email direct opt-in': 'direct only',
};

/** What a purchase of each of the maker's models brings, against the average. */
export const modelFactors: Partial<Record<string, number>> = {
  'vosk fenlaro': 0.51,
  'vosk brenvik': 0.58,
  'vosk nolvera': 0.63,
  'vosk quendalo': 0.69,
  'vosk talvino': 0.76,
  'vosk estravio': 0.82,
  'vosk solvenne': 0.87,
  'vosk jorvalen': 0.93,
  'vosk rastivo': 0.98,
  'vosk kelmaro': 1.04,
  'vosk dorvanto': 1.11,
  'vosk hestrin': 1.17,
  'vosk calderu': 1.24,
  'vosk lundravo': 1.31,
  'vosk orbrantis': 1.38,
  'vosk garvexo': 1.46,
  'vosk arbelline': 1.55,
  'vosk marvesko': 1.64,
  'vosk trevaskon': 1.76,
};
