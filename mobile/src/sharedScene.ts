import type { LatitudeLongitude } from '@talvino/renderer/controllers/street-view/defaultStreetviewLocations';
import {
  readNumbers,
  type StreetViewShareQuery,
} from '@talvino/renderer/controllers/street-view/share-query';
import type { TalvinoCustomizerRenderer } from '@talvino/renderer/Renderer';
import { getUrlParameter } from '@talvino/renderer/util/url-parameters';

interface SharedScene {
  carId: string;
  location: LatitudeLongitude;
  params: Partial<StreetViewShareQuery>;
}

/** The car in its place that a shared link leads to, when the app was opened by one. */
export function readSharedScene(): SharedScene | undefined {
  const carId = getUrlParameter('id');
  const [latitude, longitude] = readNumbers(getUrlParameter('location'));
  if (!carId || latitude === undefined || longitude === undefined) return undefined;
  const params = {
    position: getUrlParameter('position'),
    rotationY: getUrlParameter('rotationY'),
    workingViewData: getUrlParameter('workingViewData'),
  };
  return { carId, location: [latitude, longitude], params };
}

/** Brings the scene back, behind one curtain. */
export function showSharedScene(
  renderer: TalvinoCustomizerRenderer,
  { carId, location, params }: SharedScene,
): void {
  const { alert, dataProvider } = renderer.controller;
  renderer.showPreloader((setProgress) =>
    dataProvider.loadCarById(carId, (noCar, car) => {
      if (!car) alert(noCar ?? 'Failed to load car data.');
      // The place is worth seeing also when the car is gone, but not with its shadow alone.
      const shown = car ?? dataProvider.getDefaultCar();
      if (shown) renderer.changeCar(shown, true);
      renderer.showStreetViewByLocation(location, { anySource: true, params }, (error) => {
        if (error) alert(error.message);
      });
      setProgress(1);
    }),
  );
}
