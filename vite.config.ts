import { fileURLToPath } from 'node:url';
import { defineConfig, type Plugin } from 'vite';
import { DEPLOY_VERSION_STRING } from './customizer/src/deploy-version.ts';
import { deployment } from './customizer/src/deployment.ts';

const page = (name: string) => fileURLToPath(new URL(`pages/${name}`, import.meta.url));

/** What the first screen waits for. The page asks for it at once, not only when its script has come and run. */
const FIRST_FILES = [
  'mobile/preloader-background.jpg',
  'cars/talvino2015/parts.hierarchy.json',
  'data/viewsAndUISettings.json',
  'mobile/fonts.bin',
  'mobile/fonts.png',
  'ui/fonts/sdf-fonts.bin',
  'ui/fonts/DINCondensedBold.png',
];

const preloadFirstFiles: Plugin = {
  name: 'preload-first-files',
  transformIndexHtml: (_html, { path }) =>
    path !== '/index.html'
      ? []
      : FIRST_FILES.map((file) => ({
          tag: 'link',
          injectTo: 'head',
          attrs: {
            rel: 'preload',
            as: /\.(jpg|png)$/.test(file) ? 'image' : 'fetch',
            crossorigin: true,
            href: `${deployment.assetStores.production}/v/${DEPLOY_VERSION_STRING}/${file}`,
          },
        })),
};

export default defineConfig({
  root: page(''),
  plugins: [preloadFirstFiles],
  // Assets come from their own tree beside the app, never from the bundle.
  publicDir: page('public'),
  build: {
    outDir: fileURLToPath(new URL('dist', import.meta.url)),
    emptyOutDir: true,
    // The deployed server keeps the asset tree below /assets/.
    assetsDir: 'scripts',
    // One page has one script: it is needed whole before the first picture.
    chunkSizeWarningLimit: 2000,
    rollupOptions: { input: [page('index.html'), page('indexBackgroundThread.html')] },
  },
  // Named here, so that the first visit is not interrupted by finding them.
  optimizeDeps: {
    include: [
      'three',
      'three/examples/jsm/utils/BufferGeometryUtils.js',
      'howler',
      'fflate',
      '@noble/hashes/legacy.js',
      '@noble/hashes/utils.js',
    ],
  },
  server: {
    fs: {
      allow: [fileURLToPath(new URL('.', import.meta.url))],
      // The accounts of the local app server lie beside the sources.
      deny: ['**/.data/**', '**/.git/**', '.env', '.env.*'],
    },
  },
});
