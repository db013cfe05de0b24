/*
 * After set-up, tsx runs the start script with the caller's arguments.
 */
import { run, setUp } from './setup.mjs';

setUp();
run('npx', ['tsx', 'stand-ins/src/start.ts', ...process.argv.slice(2)]);
