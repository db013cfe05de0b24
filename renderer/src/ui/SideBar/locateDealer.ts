import { host } from '@talvino/host/host';
import { time } from '@talvino/time';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { smoothly } from '../../util/smoothly';

type Dealers = Awaited<ReturnType<ViewsAndUI['VoskApi']>>;

/** Milliseconds after which the user is let go on. */
const PATIENCE = 8000;
const nothing = () => {};

/** Looks around the user's place for dealers who have cars like the current one, and shows them. */
export function locateDealer(controller: ViewsAndUI): void {
  const { pleaseWait, userData, alert } = controller;
  let isWaiting = true;
  const stopWaiting = (next: () => void = nothing) => {
    time.clearTimeout(timer);
    if (isWaiting) pleaseWait.hide(next);
    else next();
    isWaiting = false;
  };
  const giveUp = () => {
    if (isWaiting) alert("Couldn't get current location!");
    stopWaiting();
  };
  const timer = time.setTimeout(giveUp, PATIENCE);

  pleaseWait.show(() =>
    host.geolocation.getCurrentPosition(({ coords: { latitude, longitude, accuracy = 0 } }) => {
      userData.changeCurrentLocation({
        location: [latitude, longitude],
        latitude,
        longitude,
        radius: accuracy,
      });
      time.clearTimeout(timer);
      void findDealers(controller).then((dealers) => stopWaiting(() => showDealers(controller, dealers)));
    }, giveUp),
  );
}

/** Nothing when the dealers' service does not answer. */
async function findDealers({ VoskApi, dataProvider, userData }: ViewsAndUI): Promise<Dealers | undefined> {
  const car = dataProvider.getCurrentCar();
  const { colors, body } = car?.parts?.current ?? {};
  const { latitude, longitude } = userData.data.currentLocation;
  const color = (colors?.customData as { diffuse?: string } | undefined)?.diffuse ?? '';
  try {
    // It also throws at once, for a car without paint for instance.
    return await VoskApi({ latitude, longitude, color, model: car?.model ?? '', body: body?.slug ?? '' });
  } catch {
    return undefined;
  }
}

function showDealers(controller: ViewsAndUI, dealers: Dealers | undefined): void {
  const { VoskApi, dataProvider, alert, navigation } = controller;
  // The user may have gone elsewhere meanwhile.
  if (navigation.getCurrentSectionName() !== 'carSummary') return;
  if (!dealers) {
    alert('The dealers could not be reached. Please try again.');
  } else if (!dealers.length) {
    alert('No dealers found near you.');
  } else {
    dataProvider.setDataDealershipSummary(VoskApi.formatDealershipObject(dealers));
    navigation.go('dealershipSummary', smoothly);
  }
}
