/*
 * Turns material designs into complete records for shading and gives them numbers in the order in
 * which a part asks for them. A name is looked up among the part's own and the shared designs,
 * read for the tier, filled up from the design it is like, and completed with defaults. Lettering
 * is drawn once at that moment into a mask of cover values, which later lookups only read.
 */
import { createRequire } from 'node:module';
import { createCanvas, GlobalFonts } from '@napi-rs/canvas';
import type { Vec3 } from '../../geometry/vector';
import { design, findPart, forTier, type MaterialDesign, type Print } from '../design';

const FONT = 'Print';
const font = '@fontsource/barlow-condensed/files/barlow-condensed-latin-700-normal.woff2';
// Runs when the module loads, since the font has to be known before `drawPrint` measures any text.
GlobalFonts.registerFromPath(createRequire(import.meta.url).resolve(font), FONT);

/** Lettering that lies on a surface. */
export interface PrintMask extends Pick<Print, 'at' | 'height' | 'every'> {
  /**
   * Of the whole mask with its padding, in the same unit as `height`.
   */
  width: number;
  cos: number;
  sin: number;
  columns: number;
  rows: number;
  /** How much of each of its pixels is printed. */
  cover: Float32Array;
  colour: Vec3;
}

/** All have the same fields, so that reading them stays fast. */
export interface Material {
  colour: Vec3;
  metal: number;
  rough: number;
  shine: number;
  grain: number;
  weave: number;
  glow: number;
  line: number;
  heat?: [from: number, to: number];
  prints?: PrintMask[];
}

/**
 * The power between a shown value and light: 80 in hex is 128 / 255 = 0.502, which becomes about
 * 0.22. Colours have to be written as # and six digits.
 */
const GAMMA = 2.2;
const LETTER_SIZE = 96;
/**
 * Free columns on both sides, for strokes that reach beyond the measured width.
 */
const PADDING = 4;

/** From a colour as shown to light. */
const toLight = (colour: string): Vec3 =>
  [1, 3, 5].map((at) => (Number.parseInt(colour.slice(at, at + 2), 16) / 255) ** GAMMA) as Vec3;

function drawPrint({ text, at, height, colour, turn = 0, space = 0, every }: Print): PrintMask {
  const setType = (columns: number, rows: number) => {
    const context = createCanvas(columns, rows).getContext('2d');
    context.font = `${LETTER_SIZE}px ${FONT}`;
    context.letterSpacing = `${space * LETTER_SIZE}px`;
    return context;
  };
  // The canvas needs its width before it exists, so a tiny one measures the text first. Both get
  // the same font and spacing, or the text would not fit.
  const columns = Math.ceil(setType(8, 8).measureText(text).width) + 2 * PADDING;
  const rows = Math.round(LETTER_SIZE * 0.76);
  const context = setType(columns, rows);
  context.fillText(text, PADDING, rows - 3);
  // The canvas starts transparent, so the alpha of each pixel is how much the letters cover it;
  // the colour they are drawn in does not matter.
  const { data } = context.getImageData(0, 0, columns, rows);
  return {
    at,
    height,
    every,
    width: (height * columns) / rows,
    cos: Math.cos((turn * Math.PI) / 180),
    sin: Math.sin((turn * Math.PI) / 180),
    columns,
    rows,
    cover: Float32Array.from({ length: columns * rows }, (_, i) => data[i * 4 + 3]! / 255),
    colour: toLight(colour),
  };
}

/**
 * Names each field even where it is undefined, which gives all records the same shape, and leaves
 * out `like`.
 */
const complete = ({ colour, prints, heat, ...more }: MaterialDesign): Material => ({
  colour: toLight(colour),
  metal: more.metal ?? 0,
  rough: more.rough ?? 0.5,
  shine: more.shine ?? 0.04,
  grain: more.grain ?? 0,
  weave: more.weave ?? 0,
  glow: more.glow ?? 0,
  line: more.line ?? 1,
  heat,
  prints: prints?.map(drawPrint),
});

/** The materials that a part turns out to need, by their numbers. A plain part has one only. */
export class MaterialTable {
  /**
   * A name and its material stand at the same place in the two lists, so both have to grow
   * together. A plain table holds one material and no names.
   */
  readonly materials: Material[] = [];
  private readonly names: string[] = [];
  private readonly designs: Record<string, unknown>;

  constructor(
    part: string,
    private readonly tier: number,
    private readonly isPlain: boolean,
  ) {
    // The part's own materials replace shared ones of the same name.
    this.designs = { ...design.materials, ...findPart(part).materials };
    if (isPlain) this.materials.push(complete(design.plain));
  }

  /**
   * An arrow function, because it is handed on without its table and still needs `this`.
   */
  readonly numberOf = (name: string): number => {
    if (this.isPlain) return 0;
    const known = this.names.indexOf(name);
    if (known >= 0) return known;
    this.materials.push(complete(this.read(name)));
    return this.names.push(name) - 1;
  };

  private read(name: string): MaterialDesign {
    if (!this.designs[name]) throw new Error(`no material ${name}`);
    // What a design says itself wins over what it is like, field by field; a list of prints
    // replaces the other as a whole. The chain of `like` must not lead back to itself, or the
    // reading would not end.
    const own = forTier<MaterialDesign>(this.designs[name], this.tier);
    return own.like ? { ...this.read(own.like), ...own } : own;
  }
}
