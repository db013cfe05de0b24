/*
 * Lays out the basic meshes in three rows: round ones, square ones, and arrows with lines. Each
 * example is a function that returns a new mesh, and takes renderRegion from the kit's tools only
 * where the constructor is given one. Some shapes get their size from the constructor, others from
 * a call or a scale afterwards.
 */
import type { Object3D } from 'three';
import { strokeRect } from '../../2d/create-line';
import { AnimatedQuad, AnimatedQuadFade } from '../../meshes/AnimatedQuad';
import { Arrow2 } from '../../meshes/Arrow';
import { ArrowArc } from '../../meshes/ArrowArc';
import { ArrowLong, ArrowSpread } from '../../meshes/ArrowLong';
import { CaptureBorder } from '../../meshes/CaptureBorder';
import { Dot2 } from '../../meshes/Dot2';
import { ProgressIndicator } from '../../meshes/ProgressIndicator';
import { RectangularBorder } from '../../meshes/RectangularBorder';
import { Ring } from '../../meshes/Ring';
import { RoundedRectangleLine } from '../../meshes/RoundedRectangleLine';
import { DashDotRing } from '../../meshes/waiting/DashDotRing';
import { DualRing } from '../../meshes/waiting/DualRing';
import type { KitPageContent } from '../KitPage';

/**
 * Changes the shape it is given and returns that same object, so a call can wrap a constructor. It
 * replaces an earlier scale instead of multiplying it, and leaves z at 1.
 */
export const scaled = <Shape extends Object3D>(shape: Shape, size: number): Shape => {
  shape.scale.set(size, size, 1);
  return shape;
};

export const shapes: KitPageContent = {
  background: 0x505050,
  rows: [
    {
      title: 'ROUND',
      examples: {
        // The three Ring examples share the radii 20 and 16, so that only maxOpen or dashes makes
        // the difference between them.
        Ring: ({ renderRegion }) => new Ring({ renderRegion, radius: 20, radius2: 16 }),
        'part of a ring': ({ renderRegion }) =>
          new Ring({ renderRegion, radius: 20, radius2: 16, maxOpen: 0.4 }),
        dashes: ({ renderRegion }) => new Ring({ renderRegion, radius: 20, radius2: 16, dashes: 8 }),
        DualRing: ({ renderRegion }) => new DualRing({ renderRegion, radius: 20, radius2: 17 }),
        // The remap halves each share it gets: 0.5 becomes 0.25, and the end of the way, 1,
        // becomes 0.5.
        DashDotRing: ({ renderRegion }) =>
          // Halfway: at the end of their way the rays are gone.
          new DashDotRing({ renderRegion, radius: 30, count: 12, timeRemapEase: (share) => share / 2 }),
        Dot2: ({ renderRegion }) => new Dot2({ renderRegion, radius: 12 }),
        'Dot2, four radii': ({ renderRegion }) =>
          new Dot2({ renderRegion, radius: 16, radius2: 13, radius3: 8, radius4: 4, color2: 0xd84315 }),
      },
    },
    {
      title: 'SQUARE',
      examples: {
        RoundedRectangleLine: ({ renderRegion }) =>
          new RoundedRectangleLine({
            renderRegion,
            width: 40,
            height: 28,
            radius: 8,
            thickness: 3,
            scaleIn: false,
          }),
        // The same class as in the example before; the two cornerify options are what sets it
        // apart, along with a square box and a thicker line.
        cornerify: ({ renderRegion }) =>
          new RoundedRectangleLine({
            renderRegion,
            width: 36,
            height: 36,
            radius: 8,
            thickness: 6,
            cornerifyInner: 0.57,
            cornerifyOuter: 0.8,
            scaleIn: false,
          }),
        AnimatedQuad: () => new AnimatedQuad({ width: 40, height: 20, color: 0xd84315, opacity: 1 }),
        AnimatedQuadFade: () => new AnimatedQuadFade({ width: 40, height: 20, color: 0xffffff }),
        // strokeRect is given only a thickness, so the outline needs updateSize before it is
        // returned.
        strokeRect: () => {
          const outline = strokeRect({ thickness: 1 });
          outline.updateSize(40, 28);
          return outline;
        },
        RectangularBorder: () => new RectangularBorder({ width: 40, height: 28, thickness: 2 }),
        // The constructor takes the spacing alone; the size follows through setSize.
        CaptureBorder: () => {
          const border = new CaptureBorder({ spacing: 5 });
          border.setSize(60, 40, 10);
          return border;
        },
      },
    },
    {
      title: 'ARROWS AND LINES',
      examples: {
        // Arrow2 is given no size, so scaled enlarges it 24 times. The thickness grows along with
        // it: 0.2 becomes 4.8, and the 0.4 of the next example 9.6.
        Arrow2: () => scaled(new Arrow2({ thickness: 0.2 }), 24),
        'sharp edges': () => scaled(new Arrow2({ thickness: 0.4, sharpEdges: true, direction: 'left' }), 24),
        ArrowArc: ({ renderRegion }) =>
          new ArrowArc({ renderRegion, size: 10, radius: 15, thickness: 2, opacity: 1 }),
        ArrowLong: () => new ArrowLong({ opacity: 1 }),
        ArrowSpread: () => new ArrowSpread({ radiusInner: 8, radiusOuter: 24 }),
        ProgressIndicator: ({ renderRegion }) => {
          const line = new ProgressIndicator({
            renderRegion,
            dotMiddleRadius: 3,
            dotEndRadius: 3,
            progress: 0.6,
          });
          // Position and scale together map the line's own x from 0 to 1 onto -30 to 30, which
          // centres that stretch in the example. The progress of 0.6 falls at -30 + 0.6 * 60 = 6.
          line.position.x = -30;
          line.scale.x = 60;
          return line;
        },
      },
    },
  ],
};
