/*
 * Draws a roller door as one flat mesh whose shaders lift the lower edge. `open` and `close` pass
 * to the widget's `show` and `hide`, and `animationUpdate` turns the animation's progress into the
 * `open` uniform. The door's number holds that same uniform object, so both rise together. The
 * light runs on a value of its own, independent of the door's movement. Geometry and texture are
 * made once for all doors, materials for each door.
 */
import type { RawTweener } from '@talvino/tweener';
import {
  BufferAttribute,
  type IUniform,
  LinearFilter,
  LinearMipmapLinearFilter,
  Mesh,
  PlaneGeometry,
  ShaderMaterial,
  type Texture,
} from 'three';
import type { CarRecord } from '../car-types';
import type { HitArea } from '../ui/controllers/button-protocol';
import { eases } from '../ui/controllers/eases';
import { GsapValue } from '../ui/controllers/GsapValue';
import { animatedMeshVisibilityStateCallbacksMixin2, type Widget } from '../ui/controllers/visibility';
import { threeLoadTexture } from '../util/three-load-texture';
import { CubbyDoorNumber } from './CubbyDoorNumber';

type Done = () => void;

interface CubbyDoorOptions {
  texturePath: string;
  doorNumber: number;
  tweener?: RawTweener;
}

/**
 * The shading is cut off from below as the door shortens, so it stays in place, while the detail
 * travels up with the lower edge. At `open` 0.5 that edge is at y 0, the shading runs from 0.875
 * to 1 and the detail from 0.5 to 0.625.
 */
const vertexShader = /* glsl */ `
  attribute float offsetDirection;
  uniform float open;
  varying vec2 vShading;
  varying vec2 vDetail;

  void main() {
    vShading = vec2(uv.x, uv.y * 0.25 + offsetDirection * open * 0.25 + 0.75);
    vDetail = vec2(uv.x + 0.5, uv.y * 0.25 - (1.0 - offsetDirection) * open * 0.25 + 0.5);
    // The lower edge rises to the upper one.
    vec3 place = position + vec3(0.0, offsetDirection * open, 0.0);
    gl_Position = projectionMatrix * modelViewMatrix * vec4(place, 1.0);
  }
`;

/**
 * Red is the shading with the light on, green with it off; `light` at 0.25 mixes a quarter of red
 * with three quarters of green.
 */
const fragmentShader = /* glsl */ `
  uniform sampler2D map;
  uniform float light;
  varying vec2 vShading;
  varying vec2 vDetail;

  void main() {
    vec2 shading = texture2D(map, vShading).rg;
    gl_FragColor = vec4((shading.r * light + shading.g * (1.0 - light)) * texture2D(map, vDetail).rgb, 1.0);
  }
`;

const LIGHT_DURATION = 1;

/** What all doors share, made with the first. */
let shared: { geometry: PlaneGeometry; texture: Texture } | undefined;

function share(texturePath: string) {
  const geometry = new PlaneGeometry(1, 1);
  // PlaneGeometry lists its two upper corners first, so the last two values mark the lower ones,
  // which move.
  const isLower = Float32Array.from([0, 0, 1, 1]);
  geometry.setAttribute('offsetDirection', new BufferAttribute(isLower, 1));
  return {
    geometry,
    texture: threeLoadTexture(texturePath, {
      filter: [LinearMipmapLinearFilter, LinearFilter],
      isLasting: true,
    }),
  };
}

/** A roller door in front of a car's picture. Shown means rolled up. */
export class CubbyDoor extends Mesh<PlaneGeometry, ShaderMaterial> {
  car?: CarRecord;
  readonly hitArea: HitArea = this;
  readonly button = this;
  onOver?: Done;
  onOut?: Done;
  onPress?: Done;
  onSelect?: Done;
  private readonly light: GsapValue;
  private readonly number: CubbyDoorNumber;

  constructor({ texturePath, doorNumber, tweener }: CubbyDoorOptions) {
    // The first door's `texturePath` decides the picture for all later doors too.
    shared ??= share(texturePath);
    const open: IUniform<number> = { value: 0 };
    super(
      shared.geometry,
      new ShaderMaterial({
        uniforms: { light: { value: 0 }, open, map: { value: shared.texture } },
        vertexShader,
        fragmentShader,
      }),
    );
    animatedMeshVisibilityStateCallbacksMixin2(
      this,
      { tweener },
      {
        animationDurationIn: 1.5,
        animationDurationOut: 1.2,
        ease: 'linear',
      },
    );
    this.light = new GsapValue({
      tweener,
      durationIn: LIGHT_DURATION,
      durationOut: LIGHT_DURATION,
      easeIn: 'linear',
      easeOut: 'linear',
      onUpdate: (value) => {
        this.material.uniforms.light!.value = value;
        this._changed = true;
      },
    });
    this.number = new CubbyDoorNumber({ texture: shared.texture, animUniform: open, doorNumber });
    this.add(this.number);
  }

  override dispose(): void {
    super.dispose();
    // Only the materials are this door's own; other doors still draw with the shared geometry and
    // texture.
    this.material.dispose();
    this.number.material.dispose();
  }

  animationUpdate(): void {
    // The animation itself runs linearly, so the curve is applied here and nowhere else.
    this.material.uniforms.open!.value = eases.QUINT_IN_OUT(this.animationValue.value);
    this._changed = true;
  }

  open(done?: Done): void {
    this.show(done);
  }

  close(done?: Done): void {
    this.hide(done);
  }

  /** Without a callback the light is there at once. */
  changeLight(isOn: boolean, done?: Done): void {
    if (isOn) this.light.show(done);
    else this.light.hide(done);
  }
}

export interface CubbyDoor extends Widget {}
