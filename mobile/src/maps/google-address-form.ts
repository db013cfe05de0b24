/*
 * Builds an address input and reports the chosen place through onSelectSignal. The input is
 * returned at once, while completion is attached later, when the maps services have loaded. If
 * they bring no Autocomplete, it stays a plain text field and nothing is dispatched from here.
 */
import { cocoonCheck } from '@talvino/customizer/util/cocoon-check';
import { host } from '@talvino/host/host';
import type { AddressForm } from '@talvino/renderer/controllers/street-view/StreetViewController';
import { Signal } from '@talvino/signal';
import { getBounds } from './lookups';
import { getServices } from './services';

/** A field of the page that completes addresses. Phones have none: there the app's own field asks. */
export function createAddressForm(): AddressForm {
  const onSelectSignal: AddressForm['onSelectSignal'] = new Signal();
  if (cocoonCheck()) return { onSelectSignal };

  const element = document.createElement('input');
  element.type = 'text';
  element.placeholder = 'Enter your address';
  element.addEventListener('keydown', (event) => {
    // Enter would otherwise submit a form around the field.
    if (event.key === 'Enter') event.preventDefault();
  });
  void getServices().then(({ createAutocomplete }) => {
    const autocomplete = createAutocomplete?.(element);
    if (!autocomplete) return;
    autocomplete.addListener('place_changed', () => onSelectSignal.dispatch(autocomplete.getPlace()));
    // The accuracy serves as the radius in metres; without one it is 0 and the bounds shrink to a
    // point.
    const preferNearby = () =>
      host.geolocation.getCurrentPosition(
        ({ coords: { latitude, longitude, accuracy = 0 } }) =>
          autocomplete.setBounds(getBounds({ location: [latitude, longitude], radius: accuracy })),
        // Then all places are equally near.
        () => {},
      );
    // The position is asked for once, at the first focus after the services have come.
    element.addEventListener('focus', preferNearby, { once: true });
  });
  return { element, onSelectSignal };
}
