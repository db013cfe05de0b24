// The maps vendor's script: looks everything up at the address that it came from.
const root = new URL('.', document.currentScript.src);

/** Answers like the vendor: with the result, and a status that is "OK" unless something went wrong. */
async function ask(service, query, answer) {
  try {
    const address = new URL(service, root);
    for (const [key, value] of Object.entries(query))
      if (value !== undefined) address.searchParams.set(key, value);
    const response = await fetch(address);
    const { status, result } = await response.json();
    answer(result ?? null, response.ok ? status : 'INVALID_REQUEST');
  } catch {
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
      void ask('geocode', request, answer);
    }
  },
  AutocompleteService: class {
    getPlacePredictions({ input }, answer) {
      void ask('predictions', { input }, answer);
    }
  },
};
