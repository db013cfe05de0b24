import { host } from '@talvino/host/host';
import { time } from '@talvino/time';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';

/** Milliseconds after which the user is let go on. */
const PATIENCE = 8000;
const nothing = () => {};

/** Looks around the user's place for dealers who have cars like the current one, and shows them. */
export function locateDealer(controller: ViewsAndUI): void {
  const { pleaseWait, userData, alert, navigation } = controller;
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
      stopWaiting(() => {
        // Whoever has gone elsewhere meanwhile is not called back.
        const isStillHere = () => navigation.getCurrentSectionName() === 'carSummary';
        if (isStillHere()) showDealers(controller, isStillHere);
      });
    }, giveUp),
  );
}

async function showDealers(controller: ViewsAndUI, isStillHere: () => boolean): Promise<void> {
  const { VoskApi, dataProvider, userData, alert, navigation } = controller;
  const car = dataProvider.getCurrentCar();
  const { colors, body } = car?.parts?.current ?? {};
  const { latitude, longitude } = userData.data.currentLocation;
  const color = (colors?.customData as { diffuse?: string } | undefined)?.diffuse ?? '';
  const search = { latitude, longitude, color, model: car?.model ?? '', body: body?.slug ?? '' };
  // It also throws at once, for a car without paint for instance.
  const find = async () => VoskApi(search);
  const dealers = await find().catch(() => []);
  if (!isStillHere()) return;
  if (!dealers.length) {
    alert('No dealers found near you.');
    return;
  }
  dataProvider.setDataDealershipSummary(VoskApi.formatDealershipObject(dealers));
  navigation.go('dealershipSummary', nothing);
}
