import type { UnifiedPointers } from '@talvino/input';
import type { ViewsAndUI } from '../controllers/ViewsAndUI';
import { InteractiveRenderRegion } from './InteractiveRenderRegion';

/** How the car's picture is cut out of the right region: for films, for prints, or not at all. */
export type SquareMode = 'gif' | 'rezezi' | false;

declare module '../controllers/ViewsAndUI' {
  interface ViewsAndUI {
    renderRegionLeft: InteractiveRenderRegion;
    renderRegionRight: InteractiveRenderRegion;
    renderRegionRightFramedSquare: InteractiveRenderRegion;
    renderRegionFull: InteractiveRenderRegion;
    /** The whole canvas, too, for what lies over everything else: it hears of pointers first. */
    renderRegionTop: InteractiveRenderRegion;
    onSideBarWidthChangeUpdateRegions(width: number): void;
    setRenderRegionRightSquare(mode: SquareMode): void;
    getRenderRegionRightSquare(): SquareMode;
    /** True once after each change of the side bar's width. */
    renderRegionChanged(): boolean;
    setRenderRegionPointers(pointers: UnifiedPointers): void;
  }
}

const FRAMES = {
  /** `aspect` is height / width; `align` is the place between the left edge (0) and the right one (1). */
  gif: { scale: 0.9, aspect: 1, align: 0.5 },
  rezezi: { scale: 1, aspect: 12 / 14, align: 0 },
};

/** Who hears of a pointer first. */
const PRIORITIES = { top: 12, right: 11, left: 10, square: 9, full: 8 };

function frameIn(width: number, height: number, mode: SquareMode) {
  const frame = mode && FRAMES[mode];
  if (!frame) return { x: 0, y: 0, width, height };
  const ratio = height / width / frame.aspect;
  const framedWidth = width * Math.min(1, ratio) * frame.scale;
  const framedHeight = (height / Math.max(1, ratio)) * frame.scale;
  return {
    x: (width - framedWidth) * frame.align,
    y: (height - framedHeight) / 2,
    width: framedWidth,
    height: framedHeight,
  };
}

/** Cuts the canvas into the side bar and what lies right of it. */
export function RenderRegionDecorator(controller: ViewsAndUI): void {
  let { x: fullWidth, y: fullHeight } = controller.view.domSize;
  let sideBarWidth = 0;
  let mode: SquareMode = false;
  let hasChanged = false;

  const left = new InteractiveRenderRegion(fullWidth, fullHeight);
  const right = new InteractiveRenderRegion(fullWidth, fullHeight);
  const square = new InteractiveRenderRegion(fullWidth, fullHeight);
  const full = new InteractiveRenderRegion(fullWidth, fullHeight);
  const top = new InteractiveRenderRegion(fullWidth, fullHeight);

  const layOut = () => {
    const rightWidth = fullWidth - sideBarWidth;
    const frame = frameIn(rightWidth, fullHeight, mode);
    left.setFullSizeAndRegion(fullWidth, fullHeight, 0, 0, sideBarWidth, fullHeight);
    right.setFullSizeAndRegion(fullWidth, fullHeight, sideBarWidth, 0, rightWidth, fullHeight);
    square.setFullSizeAndRegion(
      fullWidth,
      fullHeight,
      sideBarWidth + frame.x,
      frame.y,
      frame.width,
      frame.height,
    );
    full.setFullSizeAndRegion(fullWidth, fullHeight, 0, 0, fullWidth, fullHeight);
    top.setFullSizeAndRegion(fullWidth, fullHeight, 0, 0, fullWidth, fullHeight);
  };

  Object.assign(controller, {
    renderRegionLeft: left,
    renderRegionRight: right,
    renderRegionRightFramedSquare: square,
    renderRegionFull: full,
    renderRegionTop: top,
    onSideBarWidthChangeUpdateRegions(width) {
      // Both sides would lose a part of the pixel that they share.
      sideBarWidth = Math.round(width);
      hasChanged = true;
      layOut();
    },
    setRenderRegionRightSquare(wanted) {
      mode = wanted;
      layOut();
    },
    getRenderRegionRightSquare: () => mode,
    renderRegionChanged() {
      const result = hasChanged;
      hasChanged = false;
      return result;
    },
    setRenderRegionPointers(pointers) {
      left.addPointers(pointers, PRIORITIES.left);
      right.addPointers(pointers, PRIORITIES.right);
      square.addPointers(pointers, PRIORITIES.square);
      full.addPointers(pointers, PRIORITIES.full);
      top.addPointers(pointers, PRIORITIES.top);
      for (const region of [left, right, square, full, top]) {
        region.onCursorStateSignal.add((state) => {
          document.body.style.cursor = state || 'auto';
        });
      }
    },
  } satisfies Partial<ViewsAndUI>);

  layOut();
  controller.onResizeSignal.add((width, height) => {
    if (width === fullWidth && height === fullHeight) return;
    fullWidth = width;
    fullHeight = height;
    layOut();
  });
}
