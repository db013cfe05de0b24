import type { Object3D } from 'three';
import type { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import type { ButtonOwner } from '../../ui/controllers/button-protocol';
import type { GsapValue } from '../../ui/controllers/GsapValue';
import type { Widget } from '../../ui/controllers/visibility';
import { DecalIcon } from '../../ui/icons/DecalIcon';
import { EnvironmentHotSpotIcon, LicensePlateIcon } from '../../ui/icons/HotSpotIcon';
import { TouchyDiamond } from '../../ui/meshes/TouchyDiamond';
import { TouchyDot, type TouchyDotOptions } from '../../ui/meshes/TouchyDot';
import { smoothly } from '../../util/smoothly';
import type { ViewsAndUI } from '../ViewsAndUI';

/** Where a hot spot stands, and from where it is seen. */
export interface HotSpotData {
  x: number;
  y: number;
  z: number;
  /** Scale. */
  s: number;
  /** Place on the camera's rail from which the spot faces the viewer. */
  vu: number;
  /** How far from there it still shows. */
  vur: number;
  /** Whether it is there at all. */
  a: boolean;
}

type Marker = Object3D & Widget & ButtonOwner & { readonly rollValue: GsapValue };
export type HotSpot = Marker & { active: boolean; data: HotSpotData };

interface HotSpotOptions {
  data: HotSpotData;
  name: string;
  controller: ViewsAndUI;
  renderRegion: InteractiveRenderRegion;
  active: boolean;
  /** Without an icon, for the overview of customised parts; filled where a part is customised. */
  plain?: 'filled' | 'hollow';
  options?: Partial<TouchyDotOptions>;
}

const WHITE = 0xffffff;

/** Icons get their growth and place from the marker, which works in pixels of the region. */
function createMarker({ name, controller, renderRegion, plain, options }: HotSpotOptions): Marker {
  const { mobile } = controller;
  const pick = <T>(phone: T, other: T) => (mobile ? phone : other);
  const common = {
    alwaysOnTop: true,
    idealScreenHeight: 600,
    maxPrescalingScreenHeight: 400,
    opacity: 0.5,
    animationDurationIn: 0.5,
    animationDurationOut: 0.2,
    renderRegion,
    ...options,
  };
  const size = pick(16.5, 16.72);
  const icon = <Params extends object>(geometryParams: Params) => ({
    geometryParams,
    materialParams: { renderRegion, opacity: 0.5 },
  });
  const dot = { radius: pick(7, 6.5), radius2: pick(5, 4.5), radiusGrowth: pick(0.6, 0.4), ...common };
  if (plain) {
    const hole = plain === 'filled' ? { radius3: 5 } : { radius3: 4, radius4: 3 };
    return new TouchyDot({ ...dot, radius: 10, radius2: 8, ...hole, color: WHITE, color2: WHITE });
  }
  const ring = (outer: number, scale: number) => ({
    ...dot,
    radius: outer * scale,
    radius2: (outer - 2) * scale,
    radiusGrowth: pick(0.3, 0.25),
  });
  switch (name) {
    case 'colors':
      // The very colour of the paint, so that the disc follows it.
      return new TouchyDot({
        ...dot,
        radius: 10,
        radius2: 8,
        radius3: 5,
        color2: controller.carPaintSwatchColor,
      });
    case 'decals':
      return new TouchyDiamond({
        ...common,
        width: size,
        height: size,
        thickness: pick(1.25, 1.4),
        sizeGrowth: pick(0.3, 0.25),
        iconClass: DecalIcon,
        iconParams: icon({
          width: 0.8 * size,
          height: 0.8 * size,
          padding: pick(3, 2),
          barThickness: pick(3, 4),
          spacing: pick(1, 1.5),
        }),
      });
    case 'license-plates':
      return new TouchyDot({
        ...ring(14, pick(1.2, 1.3)),
        iconClass: LicensePlateIcon,
        iconParams: icon({ size: 5 }),
      });
    case 'environment':
      return new TouchyDot({
        ...ring(14, pick(1.09, 1.3)),
        iconClass: EnvironmentHotSpotIcon,
        iconParams: icon({ size: pick(7.5 * 0.85, 7.5) }),
      });
    case 'rev-engine':
      return new TouchyDot({
        ...dot,
        radius: pick(15, 15.4),
        radius2: pick(13, 13.2),
        radiusGrowth: pick(0.3, 0.25),
        iconClass: DecalIcon,
        iconParams: icon({
          width: 0.7 * size,
          height: 0.8 * size,
          padding: 1,
          barsTotal: 5,
          barThickness: 1.5,
          spacing: 1,
          ease: (x: number) => 0.7 * (1 - Math.cos((x * Math.PI) / 2)) + 0.3,
        }),
      });
    default:
      return new TouchyDot(dot);
  }
}

/** Makes the marker of a hot spot; choosing it tells of the spot's name. */
export function createHotSpotMesh(options: HotSpotOptions): HotSpot {
  const { data, name, controller, active } = options;
  if (!name) console.error('no hotspot by name', name);
  const marker: HotSpot = Object.assign(createMarker(options), { active, data });
  marker.name = name;
  marker.position.set(data.x, data.y, data.z);
  marker.scale.setScalar(data.s);
  marker.onSelect = () => {
    if (marker.active) controller.onHotSpotSelectSignal.dispatch(name, smoothly);
  };
  return marker;
}
