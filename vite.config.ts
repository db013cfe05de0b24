import { fileURLToPath } from 'node:url';
import { defineConfig, type Plugin } from 'vite';
import { FIRST_FILES, preload } from './pages/preloads.ts';

const page = (name: string) => fileURLToPath(new URL(`pages/${name}`, import.meta.url));

const preloadFirstFiles: Plugin = {
  name: 'preload-first-files',
  transformIndexHtml: (_html, { path }) =>
    path !== '/index.html'
      ? []
      : FIRST_FILES.map((file) => ({ tag: 'link', injectTo: 'head', attrs: preload(file) })),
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
