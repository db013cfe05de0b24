import { deployment } from '../deployment/src/services.ts';
import { DEPLOY_VERSION_STRING } from '../deployment/src/version.ts';

/** What the first picture waits for. The page asks for it at once, not only when its script has come and run. */
export const FIRST_FILES = ['mobile/preloader-background.jpg', 'cars/talvino2015/parts.hierarchy.json'];

/** What comes while the curtain closes. Asked for with the script, it would hold that up: a megabyte of fonts. */
export const NEXT_FILES = [
  'data/viewsAndUISettings.json',
  'mobile/fonts.bin',
  'mobile/fonts.png',
  'ui/fonts/sdf-fonts.bin',
  'ui/fonts/DINCondensedBold.png',
  'mobile/background.jpg',
];

/** The attributes of a link that asks for a file. */
export const preload = (file: string) => ({
  rel: 'preload',
  as: /\.(jpg|png)$/.test(file) ? 'image' : 'fetch',
  crossorigin: '',
  href: `${deployment.assetStores.production}/v/${DEPLOY_VERSION_STRING}/${file}`,
});
