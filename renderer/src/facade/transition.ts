import type { TalvinoCustomizerRenderer } from '../Renderer';

export type Done = () => void;
/** Is told what went wrong; what could be loaded is shown all the same. */
export type Ended = (error?: Error) => void;

/** What changes, in two steps: loading may take a while, showing happens at once. */
export interface Change {
  isLoaded: boolean;
  load(progress: (share: number) => void, done: Done): void;
  show(): void;
}

export interface TransitionOptions {
  withPreloader?: boolean;
  /** Shows what was loaded while the curtain is still opening. */
  quick?: boolean;
  done?: Done;
  covered?: Done;
}

/** Loads and shows, behind the curtain if asked; what is there already needs no curtain. */
export function runChange(
  renderer: TalvinoCustomizerRenderer,
  { isLoaded, load, show }: Change,
  { withPreloader, quick, done, covered }: TransitionOptions,
): void {
  const reveal = () => {
    show();
    covered?.();
  };
  const finish = () => {
    reveal();
    done?.();
  };
  if (isLoaded) {
    finish();
    return;
  }
  if (!withPreloader) {
    load(() => {}, finish);
    return;
  }
  // A load reports its end twice, as progress and by calling back.
  let isFinished = false;
  const start = (setProgress: (share: number) => void) => {
    const end = () => {
      if (isFinished) return;
      isFinished = true;
      setProgress(1);
      if (quick) finish();
    };
    load((share) => (share < 1 ? setProgress(share) : undefined), end);
  };
  if (quick)
    renderer.updatePreloader = renderer.showPreloader(
      start,
      () => {},
      () => {},
    );
  else renderer.updatePreloader = renderer.showPreloader(start, reveal, done);
}
