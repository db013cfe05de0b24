const origin = globalThis.location?.origin ?? '';

/**
 * Where this deployment's services live, and its accounts with them. Change nothing else to move the app
 * to other servers. As it stands, `npm start` serves everything at the page's own address.
 */
export const deployment = {
  /** Roots of the app server's API. */
  apiServers: { production: '', qa: '', development: '' },
  /** Roots of the stores of pictures and files: whole addresses, because the app hands their pictures to others. */
  stores: { production: `${origin}/cloud`, qa: `${origin}/cloud` },
  /** Roots of the stores' copies of the asset tree; the build's version follows. */
  assetStores: { production: '/assets', qa: '/assets' },
  /** Pages that shared links lead to. */
  publicPages: {
    production: `${origin}/`,
    qa: `${origin}/`,
    development: `${origin}/`,
  },
  /** What the user agrees to on the first visit. */
  termsPage: `${origin}/terms.html`,
  /** The app's ids at the social network. */
  socialAppIds: { production: '', development: '' },
  /** Where the social network is, keeps its members, and has its script for pages outside a phone's container. */
  socialNetwork: { site: '/social', graph: '/social/graph', script: '/social/sdk.js' },

  /** The race's backend, seen from the app server. */
  gameBackend: {
    address: '/game',
    /** Users of the social network play under an address here; their friends find them by it. */
    socialMailDomain: 'facebook.example',
  },

  /** The carmaker's dealer and inventory services. */
  dealerServices: '/dealers/',
  /** The maps vendor: finding a device by its network, and the public map site. */
  geolocationService: '/geolocation/',
  mapSite: 'https://www.openstreetmap.org/search',
  /** The key for the maps vendor's services comes from the build's environment, never from the code. */
  mapsKey: (import.meta.env?.VITE_MAPS_KEY as string | undefined) ?? '',
  /** The maps vendor's script, which finds places, and where its pictures of them come from. */
  mapsScript: '/maps/services.js',
  panoramaHosts: {
    tiles: `${globalThis.location?.host ?? ''}/maps/tiles`,
    photos: `${globalThis.location?.host ?? ''}/maps/photos`,
  },

  /** The shop that prints pictures of the car on things. */
  merchandise: {
    baseAddress: '/merchandise',
    storePage: '/merchandise/store',
    associateId: '100',
    accountId: '100',
    categoryId: '100',
  },

  /** The networks' pages for a new post, and what street views are shared with. */
  sharing: {
    microBlog: '/linelet',
    blog: '/scrivel',
    pinBoard: '/corkle',
    streetViewPicture: `${origin}/cloud/car/Pinterest_1.jpg`,
    /** Stands in links for a car that was never saved. */
    unsavedCar: 768,
  },

  /** What measures how the carmaker's sites and the app are used. */
  analytics: {
    /** Takes the hits. */
    trackingServer: '/analytics',
    account: {
      currencyCode: 'USD',
      visitorNamespace: 'vosk',
      dataCenter: 'local',
      visitorMigrationKey: '100',
    },
    /** Tells who wrote the post that led to a page. */
    authorService: '/analytics/author',
    vehicleSite: {
      domain: 'vosk.example',
      reportSuites: 'voskvehicles,voskglobal',
      internalFilters: 'javascript:,vosk.example',
    },
    supportSite: {
      domain: 'support.vosk.example',
      /** An address that contains it belongs to the support site. */
      host: 'support.vosk.example',
      reportSuites: { production: 'vosksupport', development: 'vosksupportdev' },
      internalFilters: 'javascript:,support.vosk',
    },
    /** Only the Spanish site reports to it. */
    spanishSuite: 'voskvehicleses',
    /** The advertisers' accounts, and where they count. */
    adNetwork: {
      host: `${globalThis.location?.host ?? ''}/analytics`,
      advertiser: '100',
      activityType: 'talvino',
    },
    searchAds: { pixelHost: `${globalThis.location?.host ?? ''}/analytics`, userId: '100' },
    /** The service that finds audiences, and whose visitors it knows by their ids here. */
    audience: { partner: 'vosk', server: '/analytics/signals', visitorProvider: '100', cksProvider: '101' },
  },

  /** Domain of the app server's cookies. */
  cookieDomain: globalThis.location?.hostname ?? '',
  /** Where `spoofLocation` puts the device. */
  testPosition: { latitude: 48.1374, longitude: 11.5755, name: 'Munich' },
  /** The parts editor's own server, on the developer's machine. */
  dataServer: 'http://127.0.0.1:8095',
};
