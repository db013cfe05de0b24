// The maps vendor's script: looks everything up at the address that it came from.
const root = new URL('.', document.currentScript.src);

/** Answers like the vendor: with the result, and a status that is "OK" unless something went wrong. */
async function ask(service, query, answer) {
  try {
    const address = new URL(service, root);
    // An undefined value is skipped, because `searchParams.set` would send it as the word
    // "undefined".
    for (const [key, value] of Object.entries(query))
      if (value !== undefined) address.searchParams.set(key, value);
    const response = await fetch(address);
    const { status, result } = await response.json();
    // `fetch` does not reject on an error status, so `response.ok` is checked here. The body must
    // be JSON even then, or the catch below answers.
    answer(result ?? null, response.ok ? status : 'INVALID_REQUEST');
  } catch {
    // A failed connection or an unreadable body reaches the caller through the same callback, with
    // null as the result.
    answer(null, 'UNKNOWN_ERROR');
  }
}

globalThis.mapServices = {
  StreetViewService: class {
    getPanorama({ location: { lat, lng }, radius, source }, answer) {
      void ask('panorama', { lat, lng, radius, source }, answer);
    }
  },
  Geocoder: class {
    geocode(request, answer) {
      // The request's fields become the query as they are.
      void ask('geocode', request, answer);
    }
  },
  /** Offers places in the browser's own list. */
  Autocomplete: class {
    listeners = [];
    place = {};

    constructor(input) {
      const list = document.createElement('datalist');
      list.id = 'map-places';
      input.setAttribute('list', list.id);
      document.body.append(list);
      // The latest predictions, kept to recognise a choice among them.
      let places = [];
      input.addEventListener('input', () => {
        // Picking from a datalist fires the same input event as typing, so a choice is told by its
        // text being equal to a description.
        const chosen = places.find(({ description }) => description === input.value);
        if (chosen) {
          this.place = chosen;
          for (const listener of this.listeners) listener();
          return;
        }
        // After a failure `found` is null, which empties the list.
        void ask('predictions', { input: input.value }, (found) => {
          places = found ?? [];
          list.replaceChildren(...places.map(({ description }) => new Option(description, description)));
        });
      });
    }

    /**
     * The event's name is ignored: listeners run when a place is chosen.
     */
    addListener(_event, listener) {
      this.listeners.push(listener);
    }

    getPlace() {
      return this.place;
    }

    /**
     * Has no effect here: predictions depend on the typed text alone.
     */
    setBounds() {}
  },
  AutocompleteService: class {
    getPlacePredictions({ input }, answer) {
      void ask('predictions', { input }, answer);
    }
  },
};
