import { availableParallelism } from 'node:os';
import { join } from 'node:path';
import type { AssetKind } from './AssetKind';
import { makesPath, treesFolder } from './frame/folders';
import { Job } from './frame/Job';
import { kinds } from './kinds';

export interface Generator {
  /** Holds the asset trees, `assets` and `assets2`. */
  folder: string;
  /** Waits for a file that is still being made; false for one that nobody promises. Paths begin with their tree. */
  whenReady(path: string): Promise<boolean>;
  /** From here on the app can be opened. */
  firstStageDone: Promise<void>;
  /** The names of the kinds that could not be made. */
  finished: Promise<string[]>;
}

/** Makes what is missing or older than its sources, many kinds side by side. */
export function startGenerator(wanted: AssetKind[] = kinds): Generator {
  for (const { name, stage, needs = [] } of wanted) {
    const late = stage === 'first' && needs.find((other) => other.stage === 'later');
    if (late)
      throw new Error(`${name} belongs to the first stage, but needs ${late.name}, which is made later`);
  }
  const jobs = wanted.map((kind) => new Job(kind, kinds));
  const ofStage = (stage: AssetKind['stage']) => jobs.filter(({ kind }) => kind.stage === stage);
  const queue = [...ofStage('first'), ...ofStage('later')].filter(({ isOver }) => !isOver);
  const total = queue.length;
  const failed: string[] = [];
  let running = 0;
  let over = 0;

  const isStartable = ({ kind }: Job) => {
    // A later kind would still hold its worker when the last of the first ones can begin.
    if (kind.stage === 'later' && queue.some((job) => job.kind.stage === 'first')) return false;
    return (kind.needs ?? []).every((other) => jobs.find((job) => job.kind.name === other.name)!.isOver);
  };

  const run = async (job: Job) => {
    const start = performance.now();
    const problem = await job.run();
    const seconds = ((performance.now() - start) / 1000).toFixed(1);
    over += 1;
    if (problem) failed.push(job.kind.name);
    console.log(
      `assets ${over}/${total}: ${job.kind.name} ${problem ? `FAILED, ${problem}` : `${seconds} s`}`,
    );
  };

  const startWorkers = () => {
    while (running < availableParallelism()) {
      const next = queue.findIndex(isStartable);
      if (next < 0) return;
      running += 1;
      void run(queue.splice(next, 1)[0]!).then(() => {
        running -= 1;
        startWorkers();
      });
    }
  };
  startWorkers();

  return {
    folder: treesFolder,
    async whenReady(path) {
      const job = jobs.find(({ kind }) => makesPath(kind, path));
      return job ? job.whenWritten(path.slice(path.indexOf('/') + 1)) : false;
    },
    firstStageDone: Promise.all(ofStage('first').map((job) => job.over)).then(() => {}),
    finished: Promise.all(jobs.map((job) => job.over)).then(() => failed),
  };
}

/** For tests: makes some kinds with all that they need, and returns the folder of the asset tree. */
export async function makeOnly(names: string[]): Promise<string> {
  const wanted = new Set<AssetKind>();
  const want = (kind: AssetKind) => {
    kind.needs?.forEach(want);
    wanted.add(kind);
  };
  for (const name of names) {
    const kind = kinds.find((candidate) => candidate.name === name);
    if (!kind) throw new Error(`no kind of asset is called "${name}"`);
    want(kind);
  }
  const failed = await startGenerator([...wanted]).finished;
  if (failed.length) throw new Error(`these assets could not be made: ${failed.join(', ')}`);
  return join(treesFolder, 'assets');
}
