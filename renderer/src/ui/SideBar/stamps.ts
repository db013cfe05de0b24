/*
 * Holds a block of widgets that a page can add with one call. The widgets are made from the
 * controller, camera and region passed in, and join the target in a fixed order: names, space,
 * points. Nothing is returned or remembered, so a second call adds a second set.
 */
import type { Camera, Object3D } from 'three';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import type { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import { colors } from '../colors';
import { PageBreak } from './common/PageBreak';
import { createAnalysisHeader } from './factory/widgetBar/createAnalysisHeader';
import { createVsRaceAnalysis } from './factory/widgetBar/createVsRaceAnalysis';

interface StampOptions {
  /** The page that gets the widgets. */
  target: { add(item: Object3D): unknown };
  controller: ViewsAndUI;
  camera: Camera;
  renderRegion: InteractiveRenderRegion;
  pointsHeightPriority?: number;
  spacePriority?: number;
  pageBreakThickness?: number;
}

/**
 * Names and points go without margins, which leaves the gap between them to the page break.
 */
const FLAT = { marginTop: 0, marginBottom: 0 };

/** What several pages show alike. */
export const stamps = {
  /** Two drivers' names, and their points below. */
  stampComparativeAnalysisWidget({
    target,
    pointsHeightPriority = 6,
    spacePriority = 4,
    pageBreakThickness = 0,
    ...tools
  }: StampOptions): void {
    target.add(
      createAnalysisHeader({ ...tools, ...FLAT, height: 18, timeRemapDelay: 0.4, timeRemapDuration: 0.3 }),
    );
    target.add(
      new PageBreak({ thickness: pageBreakThickness, heightPriority: spacePriority, color: colors.white }),
    );
    // Starts at 0.6 while the header runs from 0.4 to 0.7, so the two overlap by 0.1.
    target.add(
      createVsRaceAnalysis({
        ...tools,
        ...FLAT,
        childSpacing: 0,
        heightMin: 72,
        heightPriority: pointsHeightPriority,
        timeRemapDelay: 0.6,
        timeRemapDuration: 0.3,
      }),
    );
  },
};
