import type { MultiB3dLayer } from '../../contraptions/MultiB3d';
import type { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import type { Palette } from './palette';

/** What every instrument is made with. */
export interface InstrumentOptions {
  colors: Palette;
  renderRegion: InteractiveRenderRegion;
  assetsPath: string;
  /** All its shapes have loaded. */
  onReady: () => void;
}

type Layers = Record<string, MultiB3dLayer>;
type LayersWithoutPivot = Record<string, Omit<MultiB3dLayer, 'pivot'>>;

/** Places all layers by the same point of their drawings. */
export const around = (pivot: [x: number, y: number], layers: LayersWithoutPivot): Layers =>
  Object.fromEntries(Object.entries(layers).map(([name, layer]) => [name, { ...layer, pivot }]));

/** One layer for each name, all alike but for their shapes. */
export const alike = (shapes: Record<string, string>, settings: Omit<MultiB3dLayer, 'svgFile'>): Layers =>
  Object.fromEntries(Object.entries(shapes).map(([name, svgFile]) => [name, { ...settings, svgFile }]));
