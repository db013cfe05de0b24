import { checkConnectivity } from '../../util/checkConnectivity';
import { smoothly } from '../../util/smoothly';
import { hasUrlParameter } from '../../util/url-parameters';
import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    needs: NeedsController;
  }
}

export type Need = 'internet' | 'loggedIn' | 'carSaved' | 'hasCarsInGarage' | 'loadedCar';

interface NeedDefinition {
  /** What follows "You must". */
  label: string;
  /** A need that this one rests on. */
  restsOn?: Need;
  /** Calls back with the reason when the need does not hold. */
  check(controller: ViewsAndUI, callback: (error?: string) => void): void;
  /** Leads the user to what is missing. */
  action?(controller: ViewsAndUI): void;
}

const holds =
  (test: (controller: ViewsAndUI) => boolean, reason: string): NeedDefinition['check'] =>
  (controller, callback) =>
    callback(test(controller) ? undefined : reason);

/** The server may know better than the app: it is asked before the need fails. */
const holdsAtServer =
  (ask: 'findUser' | 'renewGarage', ...[test, reason]: Parameters<typeof holds>): NeedDefinition['check'] =>
  (controller, callback) => {
    if (test(controller)) callback();
    else controller.dataProvider[ask](() => holds(test, reason)(controller, callback));
  };

/** In the order in which they are checked. */
const NEEDS: Record<Need, NeedDefinition> = {
  internet: {
    label: 'be online',
    check: (_controller, callback) => {
      if (hasUrlParameter('fakeInternet')) callback();
      else checkConnectivity(callback);
    },
  },
  loggedIn: {
    label: 'be logged in',
    restsOn: 'internet',
    check: holdsAtServer(
      'findUser',
      ({ dataProvider }) => hasUrlParameter('fakeLoggedIn') || dataProvider.getCurrentUser().id !== '',
      'You must be logged in.',
    ),
    action: ({ mobile, navigation }) => navigation.go(mobile ? 'loginOptions' : 'back', smoothly),
  },
  carSaved: {
    label: 'save your car',
    restsOn: 'loggedIn',
    check: holds(
      ({ Renderer }) => hasUrlParameter('fakeCarSaved') || Number(Renderer.currentCar?.id) > 0,
      'You must save your car.',
    ),
    action: ({ navigation }) => navigation.go('saveCarSpecial', smoothly),
  },
  hasCarsInGarage: {
    label: 'have cars in garage',
    restsOn: 'loggedIn',
    check: holdsAtServer(
      'renewGarage',
      ({ dataProvider }) => Boolean(dataProvider.getCarsInGarage()?.length),
      'You must save a car to view garage.',
    ),
    action: () => console.log('No action'),
  },
  loadedCar: {
    label: 'select a car',
    restsOn: 'hasCarsInGarage',
    check: holds(({ Renderer }) => Boolean(Renderer.currentCar?.id), 'You must select a car.'),
  },
};

const ORDER = Object.keys(NEEDS) as Need[];

/** Checks what a screen or an operation takes for granted, and leads the user to what is missing. */
export class NeedsController {
  constructor(private readonly controller: ViewsAndUI) {}

  /** `purpose` ends the sentence that tells the user what is missing, after "to". */
  check(needs: Need | Need[], purpose: string, callback: (error?: string) => void): void {
    const wanted = new Set([needs].flat());
    for (const need of wanted) {
      const definition = NEEDS[need];
      if (!definition) throw new Error(`Unknown need: ${need}`);
      if (definition.restsOn) wanted.add(definition.restsOn);
    }
    const open = ORDER.filter((need) => wanted.has(need));
    const checkNext = () => {
      const need = open.shift();
      if (!need) {
        callback();
        return;
      }
      const { check, label, action } = NEEDS[need];
      check(this.controller, (error) => {
        if (!error) {
          checkNext();
          return;
        }
        this.controller.alert(`You must ${label} to ${purpose}.`);
        action?.(this.controller);
        callback(error);
      });
    };
    checkNext();
  }
}
