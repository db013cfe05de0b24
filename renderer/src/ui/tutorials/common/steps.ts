/*
 * Builds the hints that the tutorials show from little more than a gesture, two texts or a
 * dashboard mode. Two functions return subclasses of the shared templates, so that a hint can be
 * constructed from the step options alone. Layout, timing and the ending by a tap stay with the
 * templates; only the hint for the picture grid changes what ends it.
 */
import type { DashboardMode } from '../../../game/gui/modes';
import type { InteractiveRenderRegion } from '../../../region/InteractiveRenderRegion';
import * as diagrams from '../../meshes/gesture-diagrams';
import { type StepContent, type StepOptions, Template, TemplateGame } from './Template';

type Describe = (options: { mobile: boolean; renderRegion: InteractiveRenderRegion }) => StepContent;

/**
 * The description runs anew for each instance, before the template's constructor, so every step
 * gets a diagram of its own and the wording that fits the device.
 */
const step = (describe: Describe) =>
  class extends Template {
    constructor(options: StepOptions) {
      const { mobile, renderRegionRight: renderRegion } = options.controller;
      super(options, describe({ mobile, renderRegion }));
    }
  };

/**
 * Passes on only the texts, so the game template's layout holds: in a region 800 high the first
 * line stands at 800 * 0.25 = 200, the second at 235.
 */
const gameStep = (dashboardMode: DashboardMode, text1: string, text2: string) =>
  class extends TemplateGame {
    constructor(options: StepOptions) {
      super(options, dashboardMode, { text1, text2 });
    }
  };

export const Zoom = step(({ mobile, renderRegion }) => ({
  interactionDiagram: new diagrams.Zoom({ renderRegion }),
  text1: mobile ? 'PINCH OUT' : 'SCROLL',
  text2: 'TO ZOOM',
}));

export const Rotate = step(({ mobile, renderRegion }) => ({
  interactionDiagram: new diagrams.Rotate({ renderRegion }),
  text1: mobile ? 'TAP + DRAG' : ' CLICK + DRAG',
  text2: 'TO ROTATE',
}));

export const RotateCar = step(({ renderRegion }) => ({
  interactionDiagram: new diagrams.RotateNoArrows({ renderRegion }),
  text1: 'TAP ON THE CAR',
  text2: 'TO ROTATE IT',
}));

export const PositionCar = step(({ renderRegion }) => ({
  interactionDiagram: new diagrams.Rotate({ renderRegion }),
  text1: 'HOLD AND DRAG THE CAR',
  text2: 'TO POSITION IT',
}));

export const RotateCamera = step(({ renderRegion }) => ({
  interactionDiagram: new diagrams.RotateX({ renderRegion }),
  text1: 'DRAG ANYWHERE OUTSIDE THE CAR',
  text2: 'TO ROTATE THE ENVIRONMENT',
}));

export class GifMakerTapGrid extends Template {
  constructor(options: StepOptions) {
    const { grid, mobile, renderRegionRight: renderRegion } = options.controller;
    super(options, {
      interactionDiagram: diagrams.createPress(mobile, { renderRegion }),
      text1: 'TO PREVIEW THE ANIMATION',
      text2: mobile ? 'TAP A PICTURE' : 'CLICK A PICTURE',
    });
    // The tap belongs to the picture.
    this.interactiveHitTester.remove(this.fullScreenButton);
    // Picking a picture runs the button's handler, which stops the timer and hides the step. After
    // a timeout it does nothing more, since the template ends a step only once.
    grid.onCellSelectSignal.addOnce(() => this.fullScreenButton.onSelect());
  }
}

export const GameStart = gameStep('startingTutorial', 'Tap the gas pedal', 'TO START THE CHALLENGE');
export const GameRev = gameStep('revvingTutorial', 'Hold the gas pedal', 'TO REV YOUR ENGINE');
export const GameShift = gameStep(
  'shiftingTutorial',
  'Tap the paddle shifters at the right time',
  'TO SHIFT UP OR DOWN',
);
export const GameBrake = gameStep(
  'brakingTutorial',
  'Tap the brake close to the 100m sign',
  'TO BRAKE NEAR THE FINISH LINE',
);
