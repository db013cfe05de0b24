/*
 * Runs one kind's work in a worker thread and tracks which files it has written. The constructor
 * compares the note of the last good run with the present fingerprint and files; if all agree, the
 * job is over at once. Otherwise `run` starts the worker, each message from it releases those who
 * wait for that file, and its exit ends the job. A new note is taken only after success.
 */
import { existsSync, readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { Worker } from 'node:worker_threads';
import type { AssetKind } from '../AssetKind';
import { fingerprint } from './fingerprint';
import { isPromised, makesPath, notesFolder, pathInTrees, treesFolder, writeWhole } from './folders';

/** What a kind has written, and from which sources. */
interface Note {
  fingerprint: string;
  files: string[];
}

/** Makes the files of one kind, in a thread of its own. Nothing is left to do when they are there and up to date. */
export class Job {
  isOver = false;
  readonly over: Promise<void>;
  private readonly written = new Set<string>();
  /**
   * Callbacks of those who wait, by file; several may wait for the same one.
   */
  private readonly waiting = new Map<string, (() => void)[]>();
  private readonly fingerprint: string;
  private readonly note: Note | undefined;
  private end!: () => void;

  /** @param others - may have taken over files that this kind once wrote. */
  constructor(
    readonly kind: AssetKind,
    private readonly others: AssetKind[],
  ) {
    // The promise calls this function at once, so `end` is set before the constructor may need it
    // below.
    this.over = new Promise((resolve) => {
      this.end = () => {
        // Set before anyone is released: nobody would wake a caller that began to wait after the
        // end.
        this.isOver = true;
        for (const go of [...this.waiting.values()].flat()) go();
        resolve();
      };
    });
    this.fingerprint = fingerprint(kind);
    if (existsSync(this.noteFile)) this.note = JSON.parse(readFileSync(this.noteFile, 'utf8'));
    // A missing note also fails this comparison, as its fingerprint is undefined.
    if (
      this.note?.fingerprint !== this.fingerprint ||
      !this.note.files.every((file) => existsSync(this.find(file)))
    )
      return;
    for (const file of this.note.files) this.written.add(file);
    this.end();
  }

  private get noteFile(): string {
    return join(notesFolder, `${this.kind.name}.json`);
  }

  private find(file: string): string {
    return join(treesFolder, pathInTrees(this.kind, file));
  }

  /** Waits for a promised file; false when it could not be made. */
  async whenWritten(file: string): Promise<boolean> {
    // Once the job is over there is no waiting, and a file that was not written gives false.
    if (!this.isOver && !this.written.has(file))
      await new Promise<void>((resolve) => {
        this.waiting.set(file, [...(this.waiting.get(file) ?? []), resolve]);
      });
    return this.written.has(file);
  }

  /** Resolves with what went wrong, if anything did. */
  run(): Promise<string | undefined> {
    const { name, module } = this.kind;
    const worker = new Worker(new URL('./worker.mjs', import.meta.url), { workerData: { name, module } });
    worker.on('message', (file: string) => {
      this.written.add(file);
      for (const go of this.waiting.get(file) ?? []) go();
      this.waiting.delete(file);
    });
    return new Promise((resolve) => {
      let problem: string | undefined;
      // An error is only kept here, because the worker's exit still follows and settles the
      // promise.
      worker.on('error', (error) => {
        problem = (error instanceof Error && error.stack) || String(error);
      });
      worker.on('exit', () => {
        // A worker that ends without an error may still have left out a file, which counts as a
        // problem too.
        problem ??= this.findMissing();
        // After a failure the old note stays, so its list of files is still there for a later
        // clean-up.
        if (!problem) this.takeNote();
        this.end();
        resolve(problem);
      });
    });
  }

  private findMissing(): string | undefined {
    const written = [...this.written];
    const missing = this.kind
      .files()
      .filter((promise) => !written.some((file) => isPromised(file, [promise])));
    return missing.length ? `promised, but not written: ${missing.join(', ')}` : undefined;
  }

  private isTakenOver(file: string): boolean {
    const path = pathInTrees(this.kind, file);
    // `others` may hold this kind as well, which must not count as taking over its own file.
    return this.others.some((kind) => kind.name !== this.kind.name && makesPath(kind, path));
  }

  private takeNote(): void {
    // Removes what the last run wrote and this one did not, unless another kind now makes the same
    // path. `force` accepts files that are already gone.
    for (const old of this.note?.files ?? [])
      if (!this.written.has(old) && !this.isTakenOver(old)) rmSync(this.find(old), { force: true });
    // Sorted, so that the note does not depend on the order of writing.
    const note: Note = { fingerprint: this.fingerprint, files: [...this.written].sort() };
    writeWhole(this.noteFile, JSON.stringify(note));
  }
}
