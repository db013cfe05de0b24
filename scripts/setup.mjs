// Installs the packages when they are missing or older than the lock file. Runs with nothing but Node, and says so
// where that is too old: what stands here must be understood by any.
import { spawnSync } from 'node:child_process';
import { existsSync, readFileSync, statSync } from 'node:fs';
import { fileURLToPath } from 'node:url';

export const ROOT = fileURLToPath(new URL('..', import.meta.url));

/** The project names the versions that it runs with, such as "^20.19.0 || >=22.12.0". */
function requireNode() {
  const { engines } = JSON.parse(readFileSync(`${ROOT}package.json`, 'utf8'));
  const ranges = engines.node.split(' || ');
  const { node } = process.versions;
  const numbers = (text) => text.match(/\d+/g).map(Number);
  const [major, minor] = numbers(node);
  const suits = (range) => {
    const [leastMajor, leastMinor] = numbers(range);
    return major === leastMajor ? minor >= leastMinor : range.startsWith('>=') && major > leastMajor;
  };
  if (ranges.some(suits)) return;
  const least = ranges.map((range) => numbers(range).slice(0, 2).join('.')).join(' or ');
  console.error(`The app needs at least Node ${least}, and this is Node ${node}.`);
  process.exit(1);
}

function isInstalled() {
  const stamp = `${ROOT}node_modules/.package-lock.json`;
  return existsSync(stamp) && statSync(stamp).mtimeMs >= statSync(`${ROOT}package-lock.json`).mtimeMs;
}

export function setUp() {
  requireNode();
  if (isInstalled()) return;
  console.log('Installing packages, which may take some minutes …');
  run('npm', ['ci', '--no-audit', '--no-fund']);
  console.log('Packages are installed.');
}

/** Runs a command in the project's root and ends with its exit code when it fails. */
export function run(command, args, env = {}) {
  const result = spawnSync(command, args, { cwd: ROOT, stdio: 'inherit', env: { ...process.env, ...env } });
  if (result.status !== 0) process.exit(result.status || 1);
}

// Ctrl+C reaches the command, too: it clears up first, and `run` ends with it.
process.on('SIGINT', () => {});
