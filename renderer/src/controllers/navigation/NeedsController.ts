import { host } from '@talvino/host/host';
import { NO_CONNECTION } from '../../util/checkConnectivity';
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
  /** What the caller is told when it does not hold. */
  reason: string;
  /** A need that this one rests on. */
  restsOn?: Need;
  holds(controller: ViewsAndUI): boolean;
  /** The server may know better than the app: it is asked before the need fails. */
  ask?: 'findUser' | 'renewGarage';
  /** Leads the user to what is missing. */
  action?(controller: ViewsAndUI): void;
}

/** In the order in which they are checked. */
const NEEDS: Record<Need, NeedDefinition> = {
  internet: {
    label: 'be online',
    reason: NO_CONNECTION,
    holds: () => hasUrlParameter('fakeInternet') || host.isOnline(),
  },
  loggedIn: {
    label: 'be logged in',
    reason: 'You must be logged in.',
    restsOn: 'internet',
    holds: ({ dataProvider }) => hasUrlParameter('fakeLoggedIn') || dataProvider.getCurrentUser().id !== '',
    ask: 'findUser',
    action: ({ mobile, navigation }) => navigation.go(mobile ? 'loginOptions' : 'back', smoothly),
  },
  carSaved: {
    label: 'save your car',
    reason: 'You must save your car.',
    restsOn: 'loggedIn',
    holds: ({ Renderer }) => hasUrlParameter('fakeCarSaved') || Number(Renderer.currentCar?.id) > 0,
    action: ({ navigation }) => navigation.go('saveCarSpecial', smoothly),
  },
  hasCarsInGarage: {
    label: 'have cars in garage',
    reason: 'You must save a car to view garage.',
    restsOn: 'loggedIn',
    holds: ({ dataProvider }) => Boolean(dataProvider.getCarsInGarage()?.length),
    ask: 'renewGarage',
    action: () => console.log('No action'),
  },
  loadedCar: {
    label: 'select a car',
    reason: 'You must select a car.',
    restsOn: 'hasCarsInGarage',
    holds: ({ Renderer }) => Boolean(Renderer.currentCar?.id),
  },
};

const ORDER = Object.keys(NEEDS) as Need[];

/** With all that they rest on, in the order in which they are checked. */
function complete(needs: Need | Need[]): Need[] {
  const wanted = new Set([needs].flat());
  for (const need of wanted) {
    const definition = NEEDS[need];
    if (!definition) throw new Error(`Unknown need: ${need}`);
    if (definition.restsOn) wanted.add(definition.restsOn);
  }
  return ORDER.filter((need) => wanted.has(need));
}

/** Checks what a screen or an operation takes for granted, and leads the user to what is missing. */
export class NeedsController {
  constructor(private readonly controller: ViewsAndUI) {}

  /** As far as the app itself knows; the user is told nothing. */
  areMet(needs: Need | Need[]): boolean {
    return complete(needs).every((need) => NEEDS[need].holds(this.controller));
  }

  /** `purpose` ends the sentence that tells the user what is missing, after "to". */
  check(needs: Need | Need[], purpose: string, callback: (error?: string) => void): void {
    const { controller } = this;
    const open = complete(needs);
    const checkNext = () => {
      const need = open.shift();
      if (!need) {
        callback();
        return;
      }
      const { holds, ask, label, reason, action } = NEEDS[need];
      const decide = () => {
        if (holds(controller)) {
          checkNext();
          return;
        }
        controller.alert(`You must ${label} to ${purpose}.`);
        action?.(controller);
        callback(reason);
      };
      if (ask && !holds(controller)) controller.dataProvider[ask](decide);
      else decide();
    };
    checkNext();
  }
}
