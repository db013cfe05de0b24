/**
 * Makes the wording of a notification from its type and its data. The three getters differ only in
 * which of the texts they ask for; fill finds the type's entry, checks that the data has a value
 * for each name in brackets, and only then puts the values in. Nothing is returned with a gap in
 * it: an unknown type, an empty text or a missing value throws, so callers have to expect an
 * error.
 */
interface Texts {
  title: string;
  /**
   * Empty where a type has no short text; asking for it then throws, as with
   * dealershipLocationServices.
   */
  short: string;
  long: string;
}

/**
 * Listed below under two keys, carCopied and car-copied, so a change of wording here reaches both.
 */
const carCopied: Texts = {
  title: 'Car Downloaded',
  short: '<span>[userName]</span> downloaded your <span>[carName]</span>',
  long: 'You and a certain someone have similar tastes. See which of your cars was just downloaded.',
};
const carCopiedTop15: Texts = {
  title: 'Car is in the Top 5% Downloaded',
  short: '[carName] is in the top 5% most downloaded cars!',
  long: 'Your car <span>[carName]</span> is one of the top 5% most downloaded cars.',
};
const dealershipMatchOne: Texts = {
  title: 'Car Matched at Nearby Dealership',
  short: 'A local talvino matches [carName]',
  long: 'There is a Talvino in your area with some of the same specs as your <span>[carName]</span> Talvino. View now.',
};

/** Names in square brackets stand for the notification's data. */
const texts = new Map<string, Texts>(
  Object.entries({
    dealershipLocationServices: {
      title: 'Location Services Reminder',
      short: '',
      long: 'Want to know when a nearby dealer has a similar Talvino?<br>Enable Location Services in device settings.',
    },
    dealershipMatchOne,
    dealershipMatchMany: {
      title: 'Cars Matched at Nearby Dealership',
      short: 'Local talvinos match [carName]',
      long: 'There are [totalCars] Talvinos in your area with some of the same specs as your <span>[carName]</span> Talvino. View now.',
    },
    carCopied,
    carCopiedTop15,
    challengeReceived: {
      title: 'Challenge Received',
      short: '[userName] challenges you.',
      long: "Look out, you've received a challenge from [userName].",
    },
    sentChallengeRejected: {
      title: 'Challenge Rejected',
      short: '[userName] turned down you challenge.',
      long: 'Your friend, [userName], has turned down your challenge.',
    },
    sentChallengeExpired: {
      title: 'Challenge Expired',
      short: '[userName] has not responded to your challenge.',
      long: 'Your friend, [userName], has not responded to your challenge.',
    },
    sentChallengeDefeat: {
      title: 'Challenge Failure',
      short: '[userName] defeated your challenge.',
      long: 'Rats! You lost the challenge to [userName].',
    },
    sentChallengeVictory: {
      title: 'Challenge Success',
      short: 'you defeated [userName]',
      long: 'Nice! You left [userName] in the dust!',
    },
    // The app server's names of what it reports.
    'car-copied': carCopied,
    'car-top15': carCopiedTop15,
    'car-dealership-nearby': dealershipMatchOne,
  }),
);

function fill(type: string, kind: keyof Texts, data: object): string {
  // A Map knows only its own entries, so a type such as "toString" finds nothing here, where a
  // plain object would give an inherited method.
  const entry = texts.get(type);
  if (!entry) throw new Error('Unsupported type.');
  if (!entry[kind]) throw new Error('Unsupported subtype.');
  const values = data as Record<string, unknown>;
  // From the end, so that of several missing values the last one is named.
  const names = [...entry[kind].matchAll(/\[([^[\]]*)\]/g)].map(([, name = '']) => name).reverse();
  // Only undefined and null count as missing. A totalCars of 0 is a value and gives "There are 0
  // Talvinos".
  const missing = names.find((name) => values[name] === undefined || values[name] === null);
  if (missing !== undefined) throw new Error(`You must provide ${missing} in the data.`);
  // The replacement is a function, so "$&" in a value stays as it is instead of standing for the
  // match. All names are replaced in one pass, so brackets inside a value are not filled in turn.
  return entry[kind].replace(/\[([^[\]]*)\]/g, (_, name: string) => String(values[name]));
}

/** What the app says about a notification. */
export const notificationCopy = {
  // No title has a name in brackets at present, so a title comes back even when the data is
  // incomplete.
  getTitle: (type: string, data: object) => fill(type, 'title', data),
  getMessage: (type: string, data: object) => fill(type, 'long', data),
  getMessageShort: (type: string, data: object) => fill(type, 'short', data),
};
