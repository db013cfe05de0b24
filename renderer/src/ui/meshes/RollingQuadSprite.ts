/*
 * Draws a sprite in a frame and lets it scroll out of one side and back in at the other. Three
 * values meet in animationUpdate: one shows the whole, one rolls the picture and one mixes its
 * colour towards grey. The last two call it on their own updates, and it writes the results into
 * uniforms. While the whole is hidden it stops early, so colour, fade and roll are brought up to
 * date by the next update that finds it visible.
 */
import { BOTH_SIDES, PICTURE_VERTEX_SHADER } from '@talvino/engine';
import { Color, ShaderMaterial, Vector2 } from 'three';
import type { SpriteData } from '../2d/quad';
import { GsapValue } from '../controllers/GsapValue';
import {
  animatedMeshVisibilityStateCallbacksMixin2,
  type Widget,
  type WidgetOptions,
} from '../controllers/visibility';
import { Quad } from './Quad';

export interface RollingQuadSpriteOptions extends WidgetOptions {
  spriteData: SpriteData;
  /** The frame that the icon rolls in. */
  outerWidth?: number;
  outerHeight?: number;
  /** Of the icon in its frame. */
  scale?: number;
  /** Of the whole. */
  postScale?: number;
  rollOffsetX?: number;
  rollAxis?: 'x' | 'y';
  /** The icon is gone around the middle of a roll. */
  rollFade?: boolean;
  uvPaddingScale?: Vector2;
  color?: Color | number;
}

const GRAY = new Color(0x9d9d9a);

const vertexShader = PICTURE_VERTEX_SHADER;

/**
 * One unit of turned is one round of the drum, and fract wraps it. With a frame of 40, a picture
 * of 20 and the default padding of 1.25, uvPaddingScale is 2.5: the picture fills the first 0.4 of
 * the round and the rest is discarded. The frame shows 1 / 1.25 = 0.8 of a round, and a roll of 1
 * ends where it began.
 */
const fragmentShader = /* glsl */ `
  uniform vec2 uvOffset;
  uniform vec2 uvScale;
  uniform vec2 uvRoll;
  uniform vec2 uvPaddingScale;
  uniform vec2 uvPaddingScale2;
  uniform vec3 color;
  uniform float opacity;
  uniform sampler2D texture1;
  varying vec2 vUv;

  void main() {
    vec2 turned = vUv / uvPaddingScale2 + uvRoll;
    vec2 place = clamp(fract(turned) * uvPaddingScale, 0.0, 1.0);
    // Where the drum closes, the place jumps: left to itself the look-up would take the smallest mipmap there.
    vec2 steady = turned * uvPaddingScale * uvScale;
    vec4 texel = texture2DGradEXT(texture1, uvOffset + place * uvScale, dFdx(steady), dFdy(steady));
    // Beside the picture its edge would go on, as smeared as a small mipmap has it.
    if (texel.a < 0.01 || max(place.x, place.y) >= 1.0) discard;
    // Most pictures come with their colours whole: at their soft edges the division overshoots.
    gl_FragColor = vec4(min(texel.rgb / texel.a, 1.0) * color, texel.a * opacity);
  }
`;

/** An icon on a turning drum: it leaves its frame on one side and comes back on the other. */
export class RollingQuadSprite extends Quad<ShaderMaterial> {
  readonly uniforms: ShaderMaterial['uniforms'];
  readonly rollValue: GsapValue;
  /** Greys the icon out. */
  readonly toggleValue: GsapValue;
  readonly currentColor: Color;
  /**
   * One Color object shared by all these sprites: changing it in place would change the grey of
   * each.
   */
  readonly colorGray = GRAY;
  readonly width: number;
  readonly height: number;
  readonly rollOffsetX: number;
  readonly budgeIconToCenterX: number;
  readonly budgeIconToCenterY: number;
  private readonly rollAxis: 'x' | 'y';
  private readonly rollFade: boolean;
  private ownOpacity = 1;

  constructor(options: RollingQuadSpriteOptions) {
    const { spriteData, scale = 1, postScale = 1, rollOffsetX = 0, color = 0xffffff } = options;
    const { width, height, texture } = spriteData;
    const { outerWidth = width, outerHeight = height, uvPaddingScale = new Vector2(1.25, 1.25) } = options;
    // The texture's own offset and repeat vectors serve as uniform values, so later changes to
    // them show. The padding is multiplied into a new vector, because the caller's one is used
    // unmultiplied as uvPaddingScale2.
    super(
      new ShaderMaterial({
        ...BOTH_SIDES,
        transparent: true,
        uniforms: {
          uvOffset: { value: texture.offset },
          uvScale: { value: texture.repeat },
          uvRoll: { value: new Vector2() },
          uvPaddingScale: {
            value: new Vector2(outerWidth / (width * scale), outerHeight / (height * scale)).multiply(
              uvPaddingScale,
            ),
          },
          uvPaddingScale2: { value: uvPaddingScale },
          color: { value: new Color(color) },
          opacity: { value: 1 },
          texture1: { value: texture },
        },
        vertexShader,
        fragmentShader,
      }),
    );
    this.uniforms = this.material.uniforms;
    // Kept apart from the uniform's colour, which is overwritten by each mix. With one object for
    // both, the starting colour would drift to grey.
    this.currentColor = new Color(color);
    this.width = width;
    this.height = height;
    this.rollOffsetX = rollOffsetX;
    // Counted in rounds of the drum, as is rollOffsetX. A picture of 20 in a frame of 40 gives
    // -0.25, which moves it 0.25 * 1.25 = 0.3125 of the frame along.
    this.budgeIconToCenterX = -0.5 * (1 - width / outerWidth) + rollOffsetX;
    this.budgeIconToCenterY = -0.5 * (1 - height / outerHeight);
    this.rollAxis = options.rollAxis ?? 'x';
    this.rollFade = options.rollFade ?? false;
    // The negative height mirrors the quad from top to bottom.
    this.scale.set(outerWidth * postScale, -outerHeight * postScale, 1);
    const onUpdate = () => this.animationUpdate();
    this.rollValue = new GsapValue({
      durationIn: 0.5,
      easeIn: 'easeOutExpo',
      durationOut: 0.25,
      easeOut: 'easeInExpo',
      onUpdate,
    });
    this.toggleValue = new GsapValue({
      durationIn: 0.25,
      easeIn: 'easeOutExpo',
      durationOut: 0.2,
      easeOut: 'easeInExpo',
      onUpdate,
    });
    animatedMeshVisibilityStateCallbacksMixin2(this, options);
    // Comes last, since it reads the animation value, the roll and the toggle.
    this.animationUpdate();
  }

  get opacity(): number {
    return this.ownOpacity;
  }

  set opacity(opacity: number) {
    this.ownOpacity = opacity;
    this.updateFade();
  }

  animationUpdate(): void {
    this.visible = this.animationValue.value !== 0;
    this._changed = true;
    if (!this.visible) return;
    this.uniforms.color!.value.lerpColors(this.currentColor, GRAY, this.toggleValue.value);
    this.updateFade();
    const { value: roll } = this.rollValue;
    // Just the rolling axis is shifted; the other part of uvRoll stays 0.
    if (this.rollAxis === 'y') this.uniforms.uvRoll!.value.y = roll + this.budgeIconToCenterY;
    else this.uniforms.uvRoll!.value.x = roll + this.budgeIconToCenterX;
  }

  private updateFade(): void {
    const { value } = this.animationValue;
    // With the other factors at 1, the fade is 1.5 at the start of a roll, 0 at 0.6 and 1 at the
    // end. Without rollFade the animation value stands alone.
    this.uniforms.opacity!.value = this.rollFade
      ? this.ownOpacity * value * 2.5 * Math.abs(this.rollValue.value - 0.6)
      : value;
  }
}

export interface RollingQuadSprite extends Widget {}
