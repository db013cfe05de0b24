import type { ViewsAndUI } from '../../../controllers/ViewsAndUI';
import type { DashboardMode } from '../../../game/gui/modes';
import { autoTimedButtonSelectDecorator } from '../../../util/autoTimedButtonSelectDecorator';
import { DEFAULT_PRIORITY, OVERLAY_PRIORITY } from '../../controllers/hit-testing';
import type { WidgetOptions } from '../../controllers/visibility';
import { AnimatedHitTestingObject3D } from '../../meshes/AnimatedHitTestingObject3D';
import type { AnimatedObject3D } from '../../meshes/AnimatedObject3D';
import { AnimatedTextFade } from '../../meshes/AnimatedTextFade';
import { FullRegionInvisibleButton } from '../../meshes/FullRegionInvisibleButton';

/** What every step is made of. */
export interface StepOptions extends WidgetOptions {
  controller: ViewsAndUI;
  priority?: number;
}

export interface StepContent {
  text1?: string;
  text2?: string;
  text1Size?: number;
  text2Size?: number;
  /** Of the first line, below the diagram's middle. */
  textOffset?: number;
  /** Of the second line, below the first. */
  text2Offset?: number;
  /** Where the first line would stand without an offset, as a share of the region's height. */
  textCenterRatio?: number;
  interactionDiagram?: AnimatedObject3D;
}

/** One hint: a gesture and two lines of text. A tap anywhere ends it, or a few seconds. */
export class Template extends AnimatedHitTestingObject3D {
  /** Set by the sequence that shows the step. */
  onComplete = (): void => {};
  readonly text1: AnimatedTextFade;
  readonly text2: AnimatedTextFade;
  readonly fullScreenButton = new FullRegionInvisibleButton();
  readonly interactionDiagram?: AnimatedObject3D;
  private readonly content: Required<Pick<StepContent, 'textOffset' | 'text2Offset' | 'textCenterRatio'>>;

  constructor(options: StepOptions, content: StepContent = {}) {
    const { controller } = options;
    super(
      {
        priority: OVERLAY_PRIORITY,
        ...options,
        renderRegion: controller.renderRegionRight,
        camera: controller.tutorials.camera,
      },
      { animationDurationIn: 0.5, animationDurationOut: 0.25, detachedAnimation: true },
    );
    const { text1 = 'DO THIS', text2 = 'TO DO THAT', text1Size = 10, text2Size = 12 } = content;
    const { textOffset = 60, text2Offset = 15, textCenterRatio = 0.5, interactionDiagram } = content;
    this.content = { textOffset, text2Offset, textCenterRatio };
    this.text1 = new AnimatedTextFade({ text: text1, size: text1Size, weight: 'light' });
    this.text2 = new AnimatedTextFade({ text: text2, size: text2Size, weight: 'bold' });
    this.interactionDiagram = interactionDiagram;
    if (interactionDiagram) this.add(interactionDiagram);
    this.add(this.text1, this.text2, this.fullScreenButton);

    let isOver = false;
    autoTimedButtonSelectDecorator(this.fullScreenButton, () => {
      // Taps may come faster than the step goes.
      if (isOver) return;
      isOver = true;
      this.hide(() => this.onComplete());
    });
  }

  onResize(_x: number, _y: number, width: number, height: number): void {
    const { textOffset, text2Offset, textCenterRatio } = this.content;
    const y = height * textCenterRatio + textOffset;
    this.interactionDiagram?.position.set(width / 2, height / 2, 0);
    this.text1.position.set(width / 2, y, 0);
    this.text2.position.set(width / 2, y + text2Offset, 0);
    this.fullScreenButton.onResize(width, height);
    this._changed = true;
  }
}

/** A hint over the race's dashboard, which shows the control that the hint names. */
export class TemplateGame extends Template {
  constructor(options: StepOptions, dashboardMode: DashboardMode, content: StepContent) {
    // The dashboard hears first: using the control ends the hint, too.
    super(
      { ...options, priority: DEFAULT_PRIORITY },
      {
        textOffset: 0,
        text2Offset: 35,
        text1Size: 14,
        text2Size: 18,
        textCenterRatio: 0.25,
        ...content,
      },
    );
    options.controller.game.gameplayModel?.carRaceController.gui?.changeMode(dashboardMode);
  }
}
