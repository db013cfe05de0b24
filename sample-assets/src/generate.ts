// Makes the asset tree, or only the kinds that are named: npm run assets [kind ...]
import { makeOnly, startGenerator } from './generator';

const names = process.argv.slice(2);
if (names.length) await makeOnly(names);
else if ((await startGenerator().finished).length) process.exitCode = 1;
