/*
 * Adds the ways into street view to the renderer. A place id or an address is geocoded to
 * coordinates and a phone or browser is asked for its own; both then go through the lookup of a
 * panorama by location, whose result is handed to the step that changes the environment and loads
 * the images. Results come back through callbacks, with the error first. The calls share two
 * variables in the closure: the user's position, once known, and a flag that lets one panorama
 * load at a time.
 */
import { host } from '@talvino/host/host';
import { time } from '@talvino/time';
import { hideShadow, showShadow } from '../controllers/car/shadow';
import type { GeocodeRequest, Panorama, PanoramaOptions } from '../controllers/data-provider/maps';
import type { LatitudeLongitude } from '../controllers/street-view/defaultStreetviewLocations';
import type { PanoramaDescriptor } from '../controllers/street-view/StreetViewDecorator';
import type { TalvinoCustomizerRenderer } from '../Renderer';
import { smoothly } from '../util/smoothly';

type Callback = (error?: Error, panorama?: Panorama) => void;
/**
 * The lookup does not get params; showStreetViewByLocation splits them off and passes them on with
 * the panorama.
 */
type ShowOptions = PanoramaOptions & { params?: PanoramaDescriptor['params'] };

/**
 * Declares on the renderer's type what Object.assign puts on the object below, so
 * StreetViewOperations has to run before any of these is called.
 */
declare module '../Renderer' {
  interface TalvinoCustomizerRenderer {
    showStreetViewByCurrentLocation(callback?: Callback): void;
    showStreetViewById(placeId: string, callback: Callback): void;
    showStreetViewByAddress(address: string, callback: Callback): void;
    showStreetViewByLocation(
      location: LatitudeLongitude,
      ...rest: [callback: Callback] | [options: ShowOptions, callback: Callback]
    ): void;
    /** Where the street cannot be had, the app goes back to where it came from. */
    showStreetViewPanorama(request: PanoramaDescriptor, callback?: (error?: Error) => void): void;
  }
}

/** Phones look a little beside the user, where there is more to see than a car park. */
const PHONE_OFFSET = { latitude: -0.00285709, longitude: -0.001019 };
const POSITION_TIMEOUT = 8000;
const SECOND_FRAME_DELAY = 500;
const ENVIRONMENT = 'streetView';

/** Puts the car into the panorama of a real place. */
export function StreetViewOperations(renderer: TalvinoCustomizerRenderer): void {
  /** False once the device has failed to say where it is; it is not asked twice. */
  let userPosition: LatitudeLongitude | false | undefined;
  // Set from the start of a showing until its preloader has ended, whether that went well or not.
  let isShowing = false;

  /** Tells whether a place is still wanted: where the user has gone meanwhile, the car stands somewhere else. */
  const staysWanted = () => {
    // The menu's state is read now and again when the answer arrives. A request made while the
    // menu was already left stays wanted; one made from the menu is dropped once the user has left
    // it.
    const { streetViewUI } = renderer.controller;
    const isFromMenu = !streetViewUI.isLeft();
    return () => !isFromMenu || !streetViewUI.isLeft();
  };

  // Only the first hit counts, and an empty list is a failure just like an error.
  const showFirstResult = (request: GeocodeRequest, callback: Callback) => {
    renderer.requireController().dataProvider.cachedGeocode(request, (error, results) => {
      const place = results?.[0];
      if (error || !place) callback(error ?? new Error('could not geocode by data'));
      else renderer.showStreetViewByLocation([place.latitude, place.longitude], callback);
    });
  };

  // Answers exactly once, with a position or an error, whichever of device and timer comes first;
  // the later one is ignored.
  const askDevice = (answer: (position?: LatitudeLongitude, error?: Error) => void) => {
    let isAnswered = false;
    const once = (position?: LatitudeLongitude, error?: Error) => {
      if (isAnswered) return;
      isAnswered = true;
      time.clearTimeout(timer);
      answer(position, error);
    };
    // The timer is set before the device is asked, because once() reads it and would fail on an
    // uninitialised constant if the device answered at once.
    const timer = time.setTimeout(
      () => once(undefined, new Error('geolocation.getCurrentPosition timed out')),
      POSITION_TIMEOUT,
    );
    host.geolocation.getCurrentPosition(
      ({ coords: { latitude, longitude } }) => {
        if (latitude && longitude) once([latitude, longitude]);
        else once(undefined, new Error('could not get current position'));
      },
      (error) => once(undefined, error),
    );
  };

  const loadPanorama = (request: PanoramaDescriptor, setProgress: (share: number) => void) => {
    const { environment, streetView } = renderer.controller;
    environment.hotSpotsProhibited = true;
    environment.setCleanup(streetView.cleanUp);
    const loading = streetView.load(request, () => setProgress(1));
    // Counted progress stops at 0.99, so that 1 is left to the callback of load: 3 of 4 give
    // 0.7425, 4 of 4 give 0.99.
    loading.onProgressSignal.add(({ count, total }) => setProgress((count / total) * 0.99));
  };

  Object.assign(renderer, {
    showStreetViewByCurrentLocation(callback = () => {}) {
      if (userPosition) {
        renderer.showStreetViewByLocation(userPosition, callback);
        return;
      }
      if (userPosition === false) {
        // Answers a turn later, so the caller has returned before its callback runs.
        time.setTimeout(() => callback(new Error('could not get current position')), 0);
        return;
      }
      const isWanted = staysWanted();
      renderer.showPreloader((setProgress) =>
        askDevice((position, error) => {
          if (position) {
            const offset = renderer.controller.mobile ? PHONE_OFFSET : { latitude: 0, longitude: 0 };
            // Kept with the offset already in it, so a second call does not shift it again. On a
            // phone, [52, 13] becomes [51.99714291, 12.998981].
            userPosition = [position[0] + offset.latitude, position[1] + offset.longitude];
            if (isWanted()) renderer.showStreetViewByLocation(userPosition, callback);
            setProgress(1);
          } else {
            // A timeout counts as a refusal too: later calls fail without another wait of eight
            // seconds.
            userPosition = false;
            setProgress(1);
            callback(error);
          }
        }),
      );
    },

    showStreetViewById: (placeId, callback) => showFirstResult({ placeId }, callback),
    showStreetViewByAddress: (address, callback) => showFirstResult({ address }, callback),

    showStreetViewByLocation(location, ...rest) {
      // One remaining argument is the callback, two are options and callback.
      const [{ params, ...options }, callback]: [ShowOptions, Callback] =
        rest.length === 1 ? [{}, rest[0]] : rest;
      const { dataProvider } = renderer.controller;
      const isWanted = staysWanted();
      renderer.showPreloader((setProgress) =>
        dataProvider.cachedPanoramaByLocation(location, options, (error, panorama) => {
          if (error || !panorama) {
            callback(error);
          } else if (isWanted()) {
            const { id, tiles } = panorama;
            // The panorama is reported once it has been shown, not when it has been found.
            renderer.showStreetViewPanorama({ params, location, id, tiles }, (failure) => {
              if (failure) {
                callback(failure);
                return;
              }
              callback(undefined, panorama);
              renderer.renderOneFrame();
              time.setTimeout(() => renderer.renderOneFrame(), SECOND_FRAME_DELAY);
            });
          }
          setProgress(1);
        }),
      );
    },

    showStreetViewPanorama(request, callback = () => {}) {
      // A request during another showing is not queued: its panorama is not loaded, and its
      // callback runs without an error.
      if (isShowing) {
        time.setTimeout(() => callback(), 0);
        return;
      }
      isShowing = true;
      // Written while the environment changes and read in the last step, which decides whether to
      // go back.
      let failure: Error | undefined;
      const { controller } = renderer;
      const region = controller.renderRegionRightFramedSquare;
      renderer.showPreloader(
        (setProgress) => {
          const load = () => loadPanorama(request, setProgress);
          // If street view is already there, only the panorama is loaded; otherwise loading waits
          // until the environment has changed.
          if (controller.environment.getCurrentEnvironmentName() === ENVIRONMENT) time.setTimeout(load, 0);
          else
            renderer.changeEnvironment(ENVIRONMENT, false, (error) => {
              failure = error;
              // Without this the preloader would get no end from here, as nothing is loaded after
              // a failure.
              if (error) setProgress(1);
              else load();
            });
        },
        () => {
          showShadow(controller);
          region.bump();
        },
        () => {
          renderer.setInteractive(true);
          // Cleared before the callback, which may therefore ask for the next panorama itself.
          isShowing = false;
          region.bump();
          callback(failure);
          if (!failure) return;
          // Takes back the shadow that the step before has shown.
          hideShadow(controller);
          controller.navigation.go('back', smoothly);
        },
      );
    },
  } satisfies Partial<TalvinoCustomizerRenderer>);
}
