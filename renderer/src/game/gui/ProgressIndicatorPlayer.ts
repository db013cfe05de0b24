/*
 * Joins a red progress bar and a label in one object, so that Stage can scale and slide both
 * together; setProgress moves the label along with the bar's tip.
 */
import { AdditiveBlending } from 'three';
import { MultiB3d } from '../../contraptions/MultiB3d';
import { colors } from '../../ui/colors';
import { AnimatedObject3D } from '../../ui/meshes/AnimatedObject3D';
import { around, type InstrumentOptions } from './layers';
import { LENGTH, ProgressIndicator, THICKNESS } from './ProgressIndicator';

/** The player's bar, at whose tip a label rides. */
export class ProgressIndicatorPlayer extends AnimatedObject3D {
  private readonly progressBar: ProgressIndicator;
  private readonly label: MultiB3d;

  constructor(options: InstrumentOptions) {
    super();
    this.progressBar = new ProgressIndicator(options.renderRegion, colors.red);
    // The bar's size lies on the bar and not on this object, whose scale the label shares and
    // Stage overwrites.
    this.progressBar.scale.set(LENGTH, THICKNESS, 1);
    this.label = new MultiB3d({
      ...options,
      layers: around([30, 70], {
        box: { svgFile: 'raceProgressIndicator/box', color: colors.red, renderDepth: 3 },
        you: {
          svgFile: 'raceProgressIndicator/you',
          color: colors.whiter,
          blending: AdditiveBlending,
          position: [0, -1],
          renderDepth: 4,
        },
      }),
    });
    this.add(this.progressBar, this.label);
    this.setAnimationValue(1);
  }

  setProgress(progress: number): void {
    this.progressBar.setProgress(progress);
    // Negative y is up: at 0.5 the label stands 162.5 above the bar's start.
    this.label.position.y = -progress * LENGTH;
  }
}
