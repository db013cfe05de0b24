/*
 * Wires filters into graphs that make new cube maps on the GPU. The filter nodes listen to their
 * inputs' `updateSignal`, so a change runs from the inputs down to the results by itself. Building
 * a graph draws nothing: textures are filled once an input dispatches. The reflection graph at the
 * end splits a cube map into a smooth base and bright details, lights the details with the lamps,
 * and blurs the sum.
 */
import type { Texture, WebGLRenderer } from 'three';
import { type CubeNode, PassThrough } from './CubeNode';
import { InputEquirectangularTexture, InputFiles } from './inputs';
import { PingPong } from './PingPong';
import { RenderNode } from './RenderNode';

const BLUR_DECAY = 0.666667;

/** Builds graphs of nodes that make cube maps out of cube maps. */
export class CubeMapCompositor {
  constructor(private readonly renderer: WebGLRenderer) {}

  readonly Add = (a: CubeNode, b: CubeNode) => new RenderNode(this.renderer, 'Add', a, b);
  readonly Sub = (a: CubeNode, b: CubeNode) => new RenderNode(this.renderer, 'Sub', a, b);
  /**
   * Gives a * (offset + strength * b), with 2 and 1 unless told others, so a black b leaves a as
   * it is.
   */
  readonly Multiply = (a: CubeNode, b: CubeNode, strength?: number, offset?: number) =>
    new RenderNode(this.renderer, 'Multiply', a, b, { strength, offset });
  readonly MultiplyScalar = (input: CubeNode, scalar?: number) =>
    new RenderNode(this.renderer, 'MultiplyScalar', input, undefined, { scalar });
  readonly Saturation = (input: CubeNode, saturation?: number) =>
    new RenderNode(this.renderer, 'Saturation', input, undefined, { saturation });
  /**
   * Alpha carries the brightness: 255 keeps a colour, 254 doubles it, 253 makes it three times as
   * strong.
   */
  readonly DecodeFakeHdri = (input: CubeNode) => new RenderNode(this.renderer, 'DecodeFakeHdri', input);
  readonly MultisampleBlur = (input: CubeNode, blurStrength?: number) =>
    new RenderNode(this.renderer, 'MultisampleBlur', input, undefined, { blurStrength });

  /**
   * Each iteration is two passes: 0.6 and 3 turn the samples by 0.6, 0.4, 0.27, 0.18, 0.12 and
   * 0.08 radians.
   */
  readonly SuperMultisampleBlur = (input: CubeNode, strength?: number, iterations?: number) =>
    new PingPong(
      this.renderer,
      'MultisampleBlur',
      { strength: strength || 0.6, iterations: iterations || 3, decay: BLUR_DECAY },
      input,
    );
  readonly SuperMultisampleMaximumVariedStrength = (
    a: CubeNode,
    b: CubeNode,
    strength?: number,
    iterations?: number,
  ) => this.spread('MultisampleMaximumVariedStrength', a, b, strength, iterations);
  readonly SuperMultisampleMinimumVariedStrength = (
    a: CubeNode,
    b: CubeNode,
    strength?: number,
    iterations?: number,
  ) => this.spread('MultisampleMinimumVariedStrength', a, b, strength, iterations);
  /** Takes away what is small and bright, and leaves the rest its size. */
  readonly SuperMultisampleMinimaxVariedStrength = (a: CubeNode, b: CubeNode, strength?: number) =>
    new PassThrough(
      this.SuperMultisampleMaximumVariedStrength(
        this.SuperMultisampleMinimumVariedStrength(a, b, strength),
        b,
        strength,
      ),
    );

  readonly InputFiles = (path: string) => new InputFiles(path);
  /**
   * Draws only when its own `update()` is called, also after `setTexture`.
   */
  readonly InputEquirectangularTexture = (texture: Texture, options?: { flipX?: boolean }) =>
    new InputEquirectangularTexture(this.renderer, texture, options);

  /** How far the filter reaches is said by the second cube. */
  private spread(
    operation: 'MultisampleMaximumVariedStrength' | 'MultisampleMinimumVariedStrength',
    a: CubeNode,
    b: CubeNode,
    strength?: number,
    iterations?: number,
  ) {
    // Halved because passes that each reach half as far add up to nearly twice the first: 0.3
    // starts at 0.15, and six passes reach 0.295 radians where b's red is 1.
    const reach = { strength: (strength || 0.3) / 2, iterations: iterations || 3, decay: 0.5 };
    return new PingPong(this.renderer, operation, reach, a, b);
  }
}

export interface ReflectionFiles {
  baseline: string;
  physicalLight: string;
  extraLight: string;
  lightMask: string;
}

/** Lights a place's cube map with the lamps of a studio: a mask, and three reflections of rising blur. */
export class StaticReflectionGraph {
  readonly mask: CubeNode;
  readonly outputs: CubeNode[];

  constructor(renderer: WebGLRenderer, input: CubeNode, files: ReflectionFiles) {
    const make = new CubeMapCompositor(renderer);
    const read = (path: string) => make.DecodeFakeHdri(make.InputFiles(path));
    const baseline = read(files.baseline);
    const physicalLight = read(files.physicalLight);
    const extraLight = read(files.extraLight);
    const lightMask = read(files.lightMask);

    const base = make.Saturation(make.SuperMultisampleMinimaxVariedStrength(input, baseline, 0.5), 0.5);
    // Holds what is brighter in the input than in the base; in byte targets, the default, a
    // negative difference becomes 0.
    const detail = make.Sub(input, base);
    // Lamps at 1 make the details 21 times as strong, lamps at 0 leave them as they are; the base
    // is not lit.
    const lightBy = (lamps: CubeNode) =>
      make.Add(base, make.Saturation(make.Multiply(detail, lamps, 20), 0.5));
    const lit = lightBy(physicalLight);
    const litExtra = lightBy(make.Add(physicalLight, extraLight));
    // Scales by 0.1 where the mask is 0, and by 0.6 where it is 1.
    const masked = make.Multiply(lit, lightMask, 0.5, 0.1);

    this.mask = make.MultiplyScalar(masked, 0.4);
    this.outputs = [
      make.SuperMultisampleBlur(masked, 0.01, 2),
      make.SuperMultisampleBlur(litExtra, 0.5, 4),
      make.SuperMultisampleBlur(litExtra, 0.9, 5),
    ].map((blurred) => make.MultiplyScalar(blurred, 0.4));
  }
}
