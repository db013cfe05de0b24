/*
 * Builds a header of two lines of text and a fading sprite, all as children of one animated
 * object. The constructor does everything: it merges the shared TEXT settings with each title's
 * own size, colour and weight, then adds the three parts. It assigns no positions to them; they
 * are reached through the public fields.
 */
import type { ViewsAndUI } from '../../../controllers/ViewsAndUI';
import { colors } from '../../colors';
import type { WidgetOptions } from '../../controllers/visibility';
import { AnimatedObject3D } from '../../meshes/AnimatedObject3D';
import { AnimatedTextFade } from '../../meshes/AnimatedTextFade';
import type { Sprite } from '../../meshes/Sprite';
import type { TextOptions } from '../../meshes/Text';

export interface FancyHeaderMeshOptions extends WidgetOptions {
  controller: ViewsAndUI;
  title1Size?: number;
  title2Size?: number;
  imageScale?: number;
  titlePivot1?: TextOptions['pivot'];
  titlePivot2?: TextOptions['pivot'];
}

const TEXT: TextOptions = { align: 'left', letterSpacing: 1, lineHeight: 15 };
/**
 * Used for both titles when no pivot is given, so the one object is shared between them.
 */
const CORNER = { x: 0, y: 0 };

/** The emblem, and the app's name beside it. */
export class FancyHeader extends AnimatedObject3D {
  readonly title1: AnimatedTextFade;
  readonly title2: AnimatedTextFade;
  readonly image: Sprite;

  constructor(options: FancyHeaderMeshOptions) {
    super(options);
    const { controller, title1Size = 12, title2Size = 18, imageScale = 2 } = options;
    this.title1 = new AnimatedTextFade({
      ...TEXT,
      text: '2015 TALVINO',
      size: title1Size,
      color: colors.gray,
      weight: 'regular',
      pivot: options.titlePivot1 ?? CORNER,
    });
    this.title2 = new AnimatedTextFade({
      ...TEXT,
      text: 'CUSTOMIZER',
      size: title2Size,
      color: 0xffffff,
      weight: 'semibold',
      pivot: options.titlePivot2 ?? CORNER,
    });
    this.image = controller.createSpriteFading('splash-talvino-icon.png', { sizeMultiplier: imageScale });
    this.add(this.title1, this.title2, this.image);
  }
}
