/*
 * Makes sure that the packages are installed, then builds with Vite.
 */
import { run, setUp } from './setup.mjs';

setUp();
run('npx', ['vite', 'build']);
