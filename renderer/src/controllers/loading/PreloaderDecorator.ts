import { Signal } from '@talvino/signal';
import { time } from '@talvino/time';
import { Scene } from 'three';
import { transitionAudio } from '../../audio/transitionAudio';
import { RenderPass } from '../../render/RenderPass';
import { Preloader } from '../../ui/meshes/waiting/Preloader';
import { getStackTrace } from '../../util/getStackTrace';
import { onEnterFrameVisibleAndChangedMixin } from '../../util/onEnterFrameVisibleAndChangedMixin';
import type { ViewsAndUI } from '../ViewsAndUI';

type Stage = () => void;
type SetProgress = (progress: number) => void;

/** One load that the curtain waits for. */
export interface LoadBlock {
  progress: number;
  /** False while it is only reserved for a load that is still to come. */
  redeemed: boolean;
  onStart?: (setProgress: SetProgress) => void;
  onCover?: Stage;
  onComplete?: Stage;
}

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    preloader: Preloader;
    /** From the first load of a run until the curtain covers the screen. */
    preloading: boolean;
    /** The car's picture stands still: what changes under the curtain is not shown yet. */
    holdCarRender: boolean;
    onPreloaderCompleteSignal: Signal;
    /**
     * Starts a run of the curtain, or joins the one under way. `onStart` begins the load; it and the caller get
     * the function that reports the load's progress, which ends with exactly 1.
     */
    showPreloader(
      onStart?: (setProgress: SetProgress) => void,
      onCover?: Stage,
      onComplete?: Stage,
    ): SetProgress;
    reserveLoadBlock(): LoadBlock;
    reserveLoader(redeemed?: boolean): SetProgress;
    redeemLoadBlock(): LoadBlock;
    /** Gives back a reserved block that no load has taken, so that the curtain does not wait for it. */
    releaseLoadBlock(block: LoadBlock): void;
    setPreloaderProgress(block: LoadBlock, progress: number): void;
    preloaderVisible(): boolean;
    whenPreloaderCovered(then: Stage): void;
    whenPreloaderHidden(then: Stage): void;
  }
}

const DEPTH = 150;

const requireFunction = (value: unknown, name: string) => {
  if (value !== undefined && typeof value !== 'function') throw new Error(`${name} must be a function`);
};

/** The curtain behind which everything loads that the user has to wait for. */
export function PreloaderDecorator(controller: ViewsAndUI): void {
  const widget = new Preloader({ renderRegion: controller.renderRegionRight, controller });
  const scene = onEnterFrameVisibleAndChangedMixin(new Scene());
  scene.add(widget);
  controller.onEnterFrameSignal.add(scene.onEnterFrame, scene);
  controller.renderRegionRight.listenForChange((_x, _y, width, height) => {
    widget.position.set(width / 2, height / 2, DEPTH);
    widget.setSize(width, height);
  });
  controller.setPreloaderRenderPass(
    new RenderPass({ scene, region: controller.renderRegionRight, clearColor: false }),
  );

  /** The loads of the run under way, or of the next one while there is none. */
  let blocks: LoadBlock[] = [];
  /** Loads that came when the curtain was already opening: they get a run of their own. */
  let lateBlocks: LoadBlock[] = [];
  let isClosed = false;
  let isEnding = false;
  let interactiveBefore: boolean | undefined;
  let whenCovered: Stage[] = [];
  let whenHidden: Stage[] = [];
  let lastWipe = 0;

  const log = (stage: string) => console.log(`PRELOADER ${stage}`, getStackTrace());
  /** A load that fails must not keep the others, nor the user, behind the curtain. */
  const attempt = (stage: Stage, onFailure?: Stage) => {
    try {
      stage();
    } catch (error) {
      console.error(error);
      onFailure?.();
    }
  };
  const runAll = (stages: Stage[]) => {
    for (const stage of stages) attempt(stage);
  };
  const progressOf =
    (block: LoadBlock): SetProgress =>
    (progress) =>
      controller.setPreloaderProgress(block, progress);
  const begin = (block: LoadBlock, onStart?: LoadBlock['onStart']) => {
    const setProgress = progressOf(block);
    attempt(
      () => onStart?.(setProgress),
      () => setProgress(1),
    );
  };

  const tellWidget = () => {
    const overall = blocks.reduce((sum, { progress }) => sum + progress, 0) / blocks.length;
    if (overall < 1) {
      // Until something has come, the outline draws itself with the curtain.
      if (overall > 0) widget.setProgress2(overall);
    } else if (isClosed && !isEnding) {
      // A whole that is reached before the curtain has closed must wait, or it would never open again.
      isEnding = true;
      widget.setProgress2(1);
    }
  };

  const start = () => {
    log('START');
    isClosed = true;
    controller.holdCarRender = true;
    for (const block of [...blocks]) {
      const { onStart } = block;
      block.onStart = undefined;
      begin(block, onStart);
    }
    tellWidget();
  };

  const cover = () => {
    log('COVER');
    controller.preloading = false;
    for (const block of blocks) {
      const { onCover } = block;
      block.onCover = undefined;
      if (onCover) attempt(onCover);
    }
    transitionAudio.play('transition1');
    const waiting = whenCovered;
    whenCovered = [];
    runAll(waiting);
    controller.holdCarRender = false;
  };

  const complete = () => {
    log('COMPLETE');
    const ends = blocks.map(({ onComplete }) => onComplete).filter((stage) => stage !== undefined);
    blocks = lateBlocks;
    lateBlocks = [];
    isClosed = false;
    isEnding = false;
    controller.changeInteractivity(interactiveBefore ?? false);
    controller.onPreloaderCompleteSignal.dispatch();
    interactiveBefore = undefined;
    const waiting = whenHidden;
    whenHidden = [];
    runAll(waiting);
    runAll(ends);
    if (!controller.preloading && blocks.some(({ redeemed }) => redeemed)) open();
  };

  const open = () => {
    interactiveBefore ??= controller.interactive;
    controller.changeInteractivity(false);
    controller.preloading = true;
    // On the next turn, so that every load that begins in this one joins.
    time.setTimeout(() => widget.open(start, cover, complete), 0);
  };

  Object.assign(controller, {
    preloader: widget,
    preloading: false,
    holdCarRender: false,
    onPreloaderCompleteSignal: new Signal(),

    showPreloader(onStart, onCover, onComplete) {
      log('SHOW');
      requireFunction(onStart, '_onStartOptional');
      requireFunction(onCover, '_onCoverOptional');
      requireFunction(onComplete, '_onCompleteOptional');
      const block = controller.redeemLoadBlock();
      const joins = controller.preloading && !isEnding;
      Object.assign(block, { onCover, onComplete, onStart: joins ? undefined : onStart });
      if (joins) begin(block, onStart);
      else if (!isEnding) open();
      return progressOf(block);
    },

    reserveLoadBlock() {
      const block: LoadBlock = { progress: 0, redeemed: false };
      (isEnding ? lateBlocks : blocks).push(block);
      return block;
    },
    reserveLoader(redeemed = false) {
      const block = controller.reserveLoadBlock();
      block.redeemed = redeemed;
      return progressOf(block);
    },
    redeemLoadBlock() {
      const reserved = (isEnding ? lateBlocks : blocks).find(({ redeemed }) => !redeemed);
      const block = reserved ?? controller.reserveLoadBlock();
      block.redeemed = true;
      return block;
    },
    releaseLoadBlock(block) {
      if (block.redeemed) return;
      block.redeemed = true;
      controller.setPreloaderProgress(block, 1);
    },

    setPreloaderProgress(block, progress) {
      if (lateBlocks.includes(block)) block.progress = progress;
      if (!blocks.includes(block)) return;
      block.progress = progress;
      tellWidget();
      // The last load ends with the curtain; the others need not wait for it.
      for (const done of blocks.slice(0, -1)) {
        const { onComplete } = done;
        if (done.progress !== 1 || !onComplete) continue;
        done.onComplete = undefined;
        attempt(onComplete);
      }
    },

    preloaderVisible() {
      const { value } = widget.curtainWipe.animationValue;
      const isFalling = value < lastWipe;
      lastWipe = value;
      return widget.visible && !isFalling;
    },
    // The widget still stands while those are called who waited for its end: they must not wait for another run.
    whenPreloaderCovered(then) {
      if (isClosed && controller.preloading) whenCovered.push(then);
      else then();
    },
    whenPreloaderHidden(then) {
      if (isClosed) whenHidden.push(then);
      else then();
    },
  } satisfies Partial<ViewsAndUI>);
}
