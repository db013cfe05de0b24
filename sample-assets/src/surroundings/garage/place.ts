/*
 * Works out the light that a ray meets in a round hall. `trace` turns the ray into the frame of
 * one bay, compares how far the wall is with how far the floor or ceiling is, and lets one painter
 * write the nearer surface into the caller's `light`. What the ceiling panels throw is worked out
 * beforehand: `create` fills two tables that the floor and wall painters read at each hit.
 * Distances to the wall count from the hall's axis, so a ray that starts far from it would meet
 * the wall in the wrong place.
 */
import { clamp } from '../../geometry/vector';
import { Light } from '../light/Light';
import { fromNearest, Grid, onLine, smooth } from '../math';
import { fractalNoise, noise } from '../noise';
import type { PlaceSource, Ray } from '../tracing/Place';
import { getPanelLight } from './getPanelLight';
import { albedo, galleryLines, hall, panels } from './settings';

const { wall, back, height, halfOpening, floors, turntable } = hall;
const BAY = (2 * Math.PI) / hall.bays;
/** Joints run round the turntable at these distances. */
const RING_JOINTS = [8.4, 15.6];
/** The tables of light reach a little beyond the walls. */
const TABLE_REACH = 25;
const TABLE_SIZE = 33;

const toLight = ({ r, g, b }: { r: number; g: number; b: number }) => new Light(r, g, b);
const stainsAt = (x: number, z: number) => fractalNoise(x * 0.3, z * 0.3, 5, 21);

/** The round hall of the saved cars: two rings of bays behind doors, and a raft of light over the car. */
export const garagePlace: PlaceSource = {
  module: import.meta.url,
  create() {
    // These colours are shared by all rays and must only be read: the painters change nothing but
    // the `light` passed in.
    const panel = toLight(panels.light);
    const line = toLight(galleryLines.light);
    const white = new Light(1, 1, 1);
    const plaster = new Light(0.94, 0.96, 1);
    const sheenTint = new Light(0.3, 0.31, 0.32);
    const bayTint = new Light(1, 0.97, 0.92);
    // One quarter of the floor is enough, as the panels lie mirrored about both axes. Readers must
    // pass absolute coordinates divided by `TABLE_REACH`.
    const floorLight = new Grid(TABLE_SIZE, (x, z) =>
      getPanelLight([x * TABLE_REACH, 0, z * TABLE_REACH], [0, 1, 0]),
    );
    // By a quarter of the way round, and by height.
    const wallLight = new Grid(TABLE_SIZE, (around, up) => {
      const [x, z] = [Math.cos((around * Math.PI) / 2), Math.sin((around * Math.PI) / 2)];
      return getPanelLight([x * wall, up * height * 0.98, z * wall], [-x, 0, -z]);
    });

    const paintCeiling = (x: number, z: number, texel: number, light: Light) => {
      const distance = Math.hypot(x, z);
      let isPanel = 0;
      let isFrame = 0;
      for (const middle of panels.z) {
        // Metres outside the panel's edge, negative within it. The frame is a thin band centred 6
        // cm outside that edge.
        const outside = Math.max(Math.abs(z - middle) - panels.halfWidth, Math.abs(x) - panels.halfLength);
        isPanel = Math.max(isPanel, smooth(texel, -texel, outside));
        isFrame = Math.max(isFrame, smooth(0.1 + texel, 0.06, Math.abs(outside - 0.06)));
      }
      const ribs = 0.9 + 0.1 * smooth(0.02 + texel, 0, Math.abs(fromNearest(distance, 1.8)));
      const lit = albedo.ceiling * (0.55 + 0.45 * smooth(22, 5, distance)) * (1 - 0.5 * isFrame) * ribs;
      const edge = Math.exp(-Math.max(0, wall - distance) / 1.1) * 1.5;
      light
        .copy(plaster, lit * 0.8)
        .add(line, 0.075 * edge)
        .mix(panel, isPanel);
    };

    const paintFloor = (x: number, z: number, texel: number, longTexel: number, light: Light) => {
      const distance = Math.hypot(x, z);
      // An angle times the distance gives metres along the arc, so a radial joint stays equally
      // wide from the turntable to the wall.
      const sector = fromNearest(Math.atan2(z, x), BAY) * distance;
      const fromRing = Math.min(...RING_JOINTS.map((ring) => Math.abs(distance - ring)));
      const joint =
        distance < turntable - 0.02
          ? 0
          : Math.max(
              onLine(sector, 0.006, texel) * smooth(6, 9, distance),
              fromRing < 0.5 ? onLine(fromRing, 0.007, longTexel) : 0,
            );
      const stains = stainsAt(x, z);
      const grain = 0.03 * noise(x * 12, z * 12, 4);
      const thrownBack = albedo.floor * (1 + 0.1 * stains + grain) * (1 - 0.45 * joint);
      const direct = floorLight.read(Math.abs(x) / TABLE_REACH, Math.abs(z) / TABLE_REACH);
      const corner = smooth(-0.6, 2.4, wall - distance) * 0.4 + 0.6;
      // Schlick's formula for reflection, with 1.4 over the distance in place of the cosine: 16 m
      // out it gives about 0.66. The 5.5 keeps the divisor from reaching zero in the middle.
      const fresnel = 0.04 + 0.96 * (1 - 1.4 / Math.hypot(distance, 5.5)) ** 5;
      light
        .copy(panel, thrownBack * corner * direct * 1.15)
        .add(white, thrownBack * corner * 0.09)
        .add(sheenTint, fresnel * (0.34 + 0.08 * stains) * smooth(2, 16, distance))
        .scale(1 - onLine(distance - turntable, 0.02, longTexel) * 0.7);
    };

    /** Shallow and dark, with a line of light under the lintel. `out` and `side` are the ray's directions there. */
    const paintBay = (
      ray: Ray,
      out: number,
      side: number,
      { from, to }: (typeof floors)[number],
      light: Light,
    ) => {
      const toBack = back / out;
      const toJamb = side ? halfOpening / Math.abs(side) : Infinity;
      const toSill = ray.dy < 0 ? (from - ray.y) / ray.dy : Infinity;
      const toLintel = ray.dy > 0 ? (to - ray.y) / ray.dy : Infinity;
      // The nearest of the four planes is what the ray hits. `Math.min` returns one of its
      // arguments unchanged, so the comparisons below can tell by equality which plane it was. A
      // ray parallel to a plane has Infinity there and never picks it.
      const away = Math.min(toBack, toJamb, toSill, toLintel);
      const up = clamp((ray.y + ray.dy * away - from) / (to - from));
      const fromMiddle = Math.abs(side * away) / halfOpening;
      let lit = 0.075 + 0.24 * up ** 2.2;
      // On the sill the light grows with depth: 0.1 at the wall, about 0.15 at the back, 2.05 m
      // further in.
      if (away === toSill) lit = 0.1 + (0.05 * (out * away - wall)) / 2;
      else if (away === toLintel) lit = 0.06;
      else if (away === toJamb) lit *= 0.6;
      light.copy(bayTint, lit * (1 - 0.35 * fromMiddle ** 4));
    };

    /** Pale plaster, a shadow gap round every bay, thin lines of light under both galleries. */
    const paintWall = (
      azimuth: number,
      quarter: number,
      across: number,
      y: number,
      texel: number,
      light: Light,
    ) => {
      // Distance from a line that runs 3 cm outside the opening's edge; the shadow gap is darkest
      // along it.
      const fromOpening = ({ from, to }: (typeof floors)[number]) =>
        Math.abs(Math.max(Math.abs(across) - halfOpening, from - y, y - to) - 0.03);
      const gap = smooth(0.03 + texel, 0.01, Math.min(...floors.map(fromOpening)));
      // Neighbouring bays meet at tan(9°) * 22.7, about 3.6 m from a bay's middle. With openings
      // of 3.31 m to either side, some 0.29 m of wall is left before each seam.
      const seam = onLine(Math.abs(across) - Math.tan(BAY / 2) * wall, 0.012, texel);
      const isPier = y > 2.6 && y < 8.6;
      const stains = 1 + 0.05 * fractalNoise(azimuth * 14, y * 0.8, 4, 9);
      const thrownBack = (isPier ? albedo.pier : albedo.wall) * stains * (1 - 0.5 * gap) * (1 - 0.5 * seam);
      const [lower, upper] = galleryLines.heights as [number, number];
      const isLine = Math.max(
        smooth(0.035 + texel, 0.02, Math.abs(y - lower)),
        smooth(0.035 + texel, 0.02, Math.abs(y - upper)),
      );
      const halo =
        0.1 * Math.exp(-Math.max(0, 2.6 - y) / 0.55) * (y < lower ? 1 : 0.1) +
        0.06 * Math.exp(-Math.abs(y - upper) / 0.5);
      const foot = 0.55 + 0.45 * smooth(0, 0.9, y);
      // The order counts: the lowest 15 cm are darkened to a quarter after all thrown back light
      // is added, and the glowing lines go on last. Their share falls as texels widen, to half at
      // 6 cm, so that a thin line doesn't swell far away.
      light
        .copy(panel, thrownBack * foot * wallLight.read(quarter, y / height) * 1.5)
        .add(white, thrownBack * foot * 0.1)
        .add(line, thrownBack * halo)
        .scale(1 - 0.75 * smooth(0.16, 0.14, y))
        .mix(line, ((isLine * 0.06) / (0.06 + texel)) * 0.85);
    };

    return {
      // Takes the same stains as `paintFloor`, so gloss and colour change in the same spots. It
      // fades out from 16 m and is gone at 22 m, just before the wall.
      getFloorGloss: (x, z) => (0.5 + 0.15 * stainsAt(x, z)) * smooth(22, 16, Math.hypot(x, z)),
      trace(ray, light) {
        const { x, y, z, dx, dy, dz, texel } = ray;
        // All bays are alike: the ray is turned into the one that it points at. It starts on the hall's axis, or near it.
        const azimuth = Math.atan2(dz, dx);
        // Bay middles lie a whole number of bays from -z, as in `makeBay`. The rest is at most 9
        // degrees either way, so `out` stays positive unless the ray is vertical.
        const turned = fromNearest(azimuth + Math.PI / 2, BAY);
        const flat = Math.hypot(dx, dz);
        const out = flat * Math.cos(turned);
        const side = flat * Math.sin(turned);
        const toWall = wall / Math.max(1e-6, out);
        // From 2.2 m up, a ray with `dy` -0.1 reaches the floor after 22 m, before the wall. A
        // level ray never does, hence Infinity.
        const toLevel = dy ? (dy > 0 ? height - y : -y) / dy : Infinity;
        const wide = Math.max(0.004, Math.min(toWall, toLevel) * texel * 0.6);
        if (toLevel < toWall) {
          const hitX = x + dx * toLevel;
          const hitZ = z + dz * toLevel;
          // At flat angles a texel covers a longer stretch of floor, so its length is divided by
          // the slope. The 0.01 caps that near the horizon.
          const long = Math.max(wide, ((toLevel * texel) / Math.max(0.01, -dy)) * 0.6);
          if (dy > 0) paintCeiling(hitX, hitZ, wide, light);
          else paintFloor(hitX, hitZ, wide, long, light);
          return;
        }
        const wallY = y + dy * toWall;
        const across = side * toWall;
        const opening = floors.find(
          ({ from, to }) => wallY > from && wallY < to && Math.abs(across) < halfOpening,
        );
        if (opening) paintBay(ray, out, side, opening, light);
        else {
          // 0 along the x axis and 1 along z, the same measure by which `wallLight` was filled.
          const quarter = Math.atan2(Math.abs(dz), Math.abs(dx)) / (Math.PI / 2);
          paintWall(azimuth, quarter, across, wallY, wide, light);
        }
      },
    };
  },
};
