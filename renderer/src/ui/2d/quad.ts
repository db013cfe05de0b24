/*
 * Provides the flat rectangles from which 2D layers are built. A `PivotedQuad` is an outer object
 * holding one mesh: the outer object is what callers place, while the size setters scale the mesh
 * and shift it by the pivot. Unless told otherwise it also carries pointer signals, and
 * `buttonize` can turn its mesh into a button. `quad` and `quadSprite` are the short ways to make
 * one.
 */
import {
  BOTH_SIDES,
  getMaterialOpacity,
  InterfaceObject3D,
  makeMaterial,
  setMaterialOpacity,
} from '@talvino/engine';
import { Signal } from '@talvino/signal';
import {
  type BufferGeometry,
  type Color,
  type Material,
  Mesh,
  MeshBasicMaterial,
  ShaderMaterial,
  type Side,
  type Texture,
  Vector3,
} from 'three';
import { planeGeometry } from '../../util/plane-geometry';
import type { ButtonOwner, HitArea } from '../controllers/button-protocol';

export interface QuadOptions {
  geometry?: BufferGeometry;
  material?: Material;
  /** Of the engine, or of our shaders, which take the options themselves. */
  materialClass?: new (
    options?: QuadOptions,
  ) => Material;
  name?: string;
  /** (0.5, 0.5) puts the origin into the upper left corner, (0, 0) into the middle. */
  pivot?: Vector3;
  width?: number;
  height?: number;
  interactive?: boolean;
  side?: Side;
  transparent?: boolean;
  color?: Color | number;
  map?: Texture;
  opacity?: number;
}

export function makeQuadMaterial({ materialClass = MeshBasicMaterial, ...options }: QuadOptions): Material {
  // Options override the defaults, except for `name`, which belongs to the mesh and is blanked for
  // the material.
  const settings = { ...BOTH_SIDES, transparent: true, ...options, name: undefined };
  // The prototype test holds for subclasses of `ShaderMaterial` but not for `ShaderMaterial`
  // itself, which goes through `makeMaterial` like the engine's materials.
  return materialClass.prototype instanceof ShaderMaterial
    ? new materialClass(settings)
    : makeMaterial(materialClass, settings);
}

type PointerSignal = Signal<[x: number, y: number, id: number]>;

/** A still rectangle of the 2D layers, placed by its pivot. */
export class PivotedQuad extends InterfaceObject3D {
  readonly mesh: Mesh<BufferGeometry, Material>;
  readonly material: Material;
  readonly interactive?: true;
  readonly onPointerSelectSignal?: PointerSignal;
  readonly onPointerDownSignal?: PointerSignal;
  readonly onPointerUpSignal?: PointerSignal;
  button?: HitArea & ButtonOwner;
  /**
   * Only declares the type: a normal field could be defined anew after `super()` and wipe out what
   * the base class had set.
   */
  declare pivot: Vector3;

  constructor(options: QuadOptions = {}) {
    super();
    const { name = 'quad' } = options;
    // A given material is used as it is; `color`, `map` and `opacity` among the options then have
    // no effect, and setting `opacity` later reaches every object that shares the material.
    this.material = options.material ?? makeQuadMaterial(options);
    this.mesh = new Mesh(options.geometry ?? planeGeometry(), this.material);
    this.mesh.name = name;
    this.name = `${name}-pivot`;
    this.pivot = options.pivot ?? new Vector3(0.5, 0.5, 0);
    this.add(this.mesh);
    // Mesh and pivot must exist by now, because the size setters use both.
    this.width = options.width ?? 0;
    this.height = options.height ?? 0;
    // Quads are interactive by default. With `false` the signals stay undefined, so listeners must
    // allow for their absence.
    if (options.interactive === false) return;
    this.interactive = true;
    this.onPointerSelectSignal = new Signal();
    this.onPointerDownSignal = new Signal();
    this.onPointerUpSignal = new Signal();
  }

  get width(): number {
    return this.mesh.scale.x;
  }

  set width(width: number) {
    this.mesh.scale.x = width;
    // A width of 200 with a pivot of 0.5 moves the mesh to 100, so a centred plane of size 1
    // reaches from 0 to 200. The pivot is read here, so changing it takes effect at the next
    // change of size.
    this.mesh.position.x = this.pivot.x * width;
  }

  get height(): number {
    // The scale is stored negative, so the sign is turned back: a height of 50 is kept as -50 and
    // read as 50.
    return -this.mesh.scale.y;
  }

  /** Flipped, so that pictures stand upright where y grows downwards. */
  set height(height: number) {
    this.mesh.scale.y = -height;
    this.mesh.position.y = this.pivot.y * height;
  }

  get opacity(): number {
    return getMaterialOpacity(this.material);
  }

  set opacity(opacity: number) {
    setMaterialOpacity(this.material, opacity);
  }
}

const nothing = () => {};

/** Makes a quad's mesh a button of its own. */
function buttonize(
  target: PivotedQuad,
  handlers: Pick<ButtonOwner, 'onPress' | 'onOut' | 'onOver'> = {},
): void {
  const mesh = target.mesh as HitArea & ButtonOwner;
  // The mesh is its own hit area and its own button, and the quad points to it as well, so a
  // lookup from either finds the same handlers.
  mesh.hitArea = mesh;
  mesh.button = mesh;
  target.button = mesh;
  // Missing handlers become empty functions, so they can be called without a check.
  mesh.onPress = handlers.onPress ?? nothing;
  mesh.onOut = handlers.onOut ?? nothing;
  mesh.onOver = handlers.onOver ?? nothing;
}

export const quad = Object.assign((options?: QuadOptions) => new PivotedQuad(options), { buttonize });

/** How a sprite is drawn: its size on screen and its picture. */
export interface SpriteData {
  width: number;
  height: number;
  texture: Texture;
}

/**
 * Options come last and can replace the sprite's size, picture or name.
 */
export const quadSprite = ({ width, height, texture }: SpriteData, options: QuadOptions = {}): PivotedQuad =>
  quad({ width, height, map: texture, transparent: true, name: 'quad-sprite', ...options });
