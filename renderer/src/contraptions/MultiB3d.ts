import { BOTH_SIDES, disposeTree, makeMaterial, setRenderDepth, useMultiplyBlending } from '@talvino/engine';
import { JitGeometrySvgLoader } from '@talvino/flat-layer-loader';
import {
  type Blending,
  BufferGeometry,
  type Color,
  Mesh,
  MeshBasicMaterial,
  MultiplyBlending,
  NormalBlending,
  Object3D,
} from 'three';

export interface MultiB3dLayer {
  /** Below the folder of the instruments, without its ending. */
  svgFile: string;
  /** The layer shows this very object's colour, also when it changes. */
  color: Color;
  blending?: Blending;
  opacity?: number;
  /** Layers of greater depth are drawn earlier. */
  renderDepth: number;
  /** To the right, and both upwards and towards the front. */
  position?: [x: number, yAndZ: number];
  scale?: [x: number, z: number, y: number];
  /** The point of the shape that lies at the layer's place. */
  pivot?: [x: number, y: number];
}

export interface MultiB3dOptions {
  layers: Record<string, MultiB3dLayer>;
  scale?: number;
  flipY?: boolean;
  /** Between one layer and the next. */
  zSpacing?: number;
  /** Its owner shows the shapes by their names. */
  startsHidden?: boolean;
  onReady?: () => void;
  assetsPath?: string;
}

const FOLDER = 'game/gui/dashboard-instruments/';

/**
 * Flat, coloured shapes stacked on each other. Each shape's mesh is a member under its layer's name, once all have
 * loaded. Order alone decides what lies over what: a shape that is drawn early hides nothing.
 */
export class MultiB3d extends Object3D {
  /** Some shapes could not be had. */
  isIncomplete = false;
  private readonly surfaces: { material: MeshBasicMaterial; opacity: number }[] = [];

  constructor(options: MultiB3dOptions) {
    super();
    const {
      layers,
      scale = 1,
      flipY = true,
      zSpacing = 0.01,
      startsHidden = false,
      onReady = () => console.log('multiSvg ready'),
      assetsPath = 'assets2/',
    } = options;
    if (!layers) throw new Error('You must provide layers');
    const entries = Object.entries(layers);
    if (!entries.length) throw new Error('You must have atleast one layer.');
    this.scale.set(scale, scale, flipY ? -scale : scale);

    let waiting = entries.length;
    entries.forEach(([name, layer], i) => {
      const path = `${assetsPath}${FOLDER}${layer.svgFile}.b3d.dflr`;
      const material = createMaterial(layer);
      this.surfaces.push({ material, opacity: material.opacity });
      new JitGeometrySvgLoader({
        path,
        material,
        callback: (error, mesh) => {
          // An instrument without one of its shapes is better than none: it gets an empty one.
          if (!mesh) {
            this.isIncomplete = true;
            console.warn(`The shape ${path} could not be loaded:`, error?.message);
          }
          const shape = mesh ?? new Mesh(new BufferGeometry(), material);
          shape.visible = !startsHidden;
          this.addLayer(name, layer, shape, -i * zSpacing);
          waiting--;
          if (!waiting) onReady();
        },
      });
    });
  }

  /** Takes so much off the opacity of every shape. */
  fade(loss: number): void {
    for (const { material, opacity } of this.surfaces) material.opacity = Math.max(0, opacity - loss);
  }

  override dispose(): void {
    disposeTree(this);
    for (const { material } of this.surfaces) material.dispose();
  }

  private addLayer(name: string, layer: MultiB3dLayer, mesh: Mesh, z: number): void {
    const { position: [x, yAndZ] = [0, 0], scale = [1, 1, 1], pivot = [0, 0], renderDepth } = layer;
    const holder = new Object3D();
    holder.position.set(x, yAndZ, yAndZ);
    holder.scale.set(scale[0], scale[2], scale[1]);
    mesh.name = name;
    mesh.position.set(-pivot[0], -pivot[1], z);
    setRenderDepth(mesh, renderDepth);
    holder.add(mesh);
    this.add(holder);
    Object.assign(this, { [name]: mesh });
  }
}

function createMaterial({ color, blending = NormalBlending, opacity = 1 }: MultiB3dLayer): MeshBasicMaterial {
  const material = makeMaterial(MeshBasicMaterial, {
    ...BOTH_SIDES,
    color,
    opacity,
    transparent: true,
    depthTest: false,
    depthWrite: false,
  });
  if (blending === MultiplyBlending) return useMultiplyBlending(material);
  material.blending = blending;
  return material;
}
