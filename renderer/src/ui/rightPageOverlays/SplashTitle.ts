import type { Color } from 'three';
import { MultiB3d } from '../../contraptions/MultiB3d';
import { AnimatedObject3D } from '../meshes/AnimatedObject3D';

export interface SplashTitleOptions {
  svgFile: string;
  svgColor: Color;
  /** The upper left corner of the drawing, which lies at the title's place. */
  svgPivot: [x: number, y: number];
  assetsPath: string;
  onReady: () => void;
}

/** From where it slides in. */
const SLIDE = 50;

/** A large word that was drawn, not set. */
export class SplashTitle extends AnimatedObject3D {
  private readonly shape: MultiB3d;

  constructor({ svgFile, svgColor, svgPivot, assetsPath, onReady }: SplashTitleOptions) {
    super({ timeRemapDelay: 0.4, timeRemapDuration: 0.25 });
    this.shape = new MultiB3d({
      assetsPath,
      onReady,
      // Depth 0 comes after the cover behind the page.
      layers: { splashMessage: { svgFile, color: svgColor, pivot: svgPivot, renderDepth: 0 } },
    });
    this.add(this.shape);
    this.animationUpdate();
  }

  override animationUpdate(): void {
    const { value } = this.animationValue;
    this.visible = value > 0;
    this.shape.position.x = SLIDE * (1 - value);
    this.shape.fade(1 - value);
    this._changed = true;
  }
}
