import { deployment } from '@talvino/deployment/services';
import { DEPLOY_VERSION_STRING } from '@talvino/deployment/version';
import { getUrlParameter, hasUrlParameter } from '@talvino/renderer/util/url-parameters';

/** The three pictures that the server keeps of a saved car. */
export const IMAGE_SIZES = { small: '200x108', medium: '600x325', large: '1200x600' } as const;

interface Environment {
  /** Root of the app server's API. */
  DB_URL: string;
  /** Root of the store of pictures and files. */
  CLOUD_URL?: string;
  ASSETS_URL: string;
  /** Public page of the customiser, which shared links lead to. */
  BASE_URL: string;
  FACEBOOK_ID: string;
}

export interface Settings extends Environment {
  ENV: string;
  ALL_DATA_URL: string;
  IMAGE_SIZES: typeof IMAGE_SIZES;
  /** Milliseconds between two looks for notifications. */
  notificationIntervalDuration: number;
  /** Take the test position for the device's. */
  spoofLocation: boolean;
  GOOGLE_MAP_APIKEY: string;
  isAndroid?: boolean;
  androidLocationPermissionDenied?: boolean;
  locationServicesErroredBecauseMaybeTheyLackPermission?: boolean;
}

const BUILT_FOR = 'ENV_MOBILE_PROD';
const NOTIFICATION_INTERVAL = 180_000;

const { apiServers, stores, assetStores, publicPages, socialAppIds } = deployment;
const versioned = (store: string) => `${store}/v/${DEPLOY_VERSION_STRING}/`;
const developmentPage = `${publicPages.development}app/`;

const base: Environment = {
  DB_URL: apiServers.qa,
  ASSETS_URL: '/assets/',
  BASE_URL: publicPages.development,
  FACEBOOK_ID: socialAppIds.development,
};

/** What an environment does not name comes from the base. */
const environments: Record<string, Partial<Environment>> = {
  ENV_LOCAL: { CLOUD_URL: stores.qa, BASE_URL: developmentPage },
  ENV_STAGING: { DB_URL: apiServers.development, CLOUD_URL: stores.qa, BASE_URL: developmentPage },
  ENV_STAGING_FALLBACK: { CLOUD_URL: stores.qa, ASSETS_URL: '/assets-fallback/' },
  ENV_QA: {
    CLOUD_URL: stores.qa,
    ASSETS_URL: versioned(assetStores.qa),
    BASE_URL: publicPages.production,
  },
  ENV_PROD: {
    DB_URL: apiServers.production,
    CLOUD_URL: stores.production,
    ASSETS_URL: versioned(assetStores.production),
    BASE_URL: publicPages.production,
    FACEBOOK_ID: socialAppIds.production,
  },
  ENV_MOBILE: { CLOUD_URL: stores.qa, ASSETS_URL: versioned(assetStores.qa), BASE_URL: publicPages.qa },
  ENV_MOBILE_WEBAPP: { DB_URL: apiServers.development, BASE_URL: developmentPage },
  ENV_MOBILE_PROD: {
    DB_URL: apiServers.production,
    CLOUD_URL: stores.production,
    ASSETS_URL: versioned(assetStores.production),
    BASE_URL: publicPages.production,
    FACEBOOK_ID: socialAppIds.production,
  },
  ENV_EDIT_PARTS: {
    DB_URL: apiServers.development,
    ASSETS_URL: '/app/assets/',
    BASE_URL: developmentPage,
  },
};

export function createSettings(name: string): Settings {
  const named = Object.hasOwn(environments, name) ? environments[name] : undefined;
  const environment = { ...base, ...named };
  return {
    ...environment,
    ENV: name,
    ALL_DATA_URL: `${environment.ASSETS_URL}data/all-data.json`,
    notificationIntervalDuration: NOTIFICATION_INTERVAL,
    spoofLocation: hasUrlParameter('spoofLocation'),
    IMAGE_SIZES,
    GOOGLE_MAP_APIKEY: deployment.mapsKey,
  };
}

/** Where everything comes from and goes to; a few members are learned while the app runs. */
export const settings = createSettings(getUrlParameter('ENV_LOCAL') ?? BUILT_FOR);

console.log('ENV is', settings.ENV);
console.log('assets from', settings.ASSETS_URL);
