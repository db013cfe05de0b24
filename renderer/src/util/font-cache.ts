import type { BitmapFont } from '@talvino/bmfont';

export interface FontChoice {
  weight?: string;
  size?: number;
  sdf?: boolean;
  /** Takes the size as it is, whatever the screen's pixel ratio. */
  noScale?: boolean;
}

const DEFAULT_SIZE = 32;

/** Takes the place of a font that could not be had: texts are not seen until it comes, but everything works. */
const withoutLetters = (face: string, sdf?: boolean): BitmapFont => ({
  info: { face, size: DEFAULT_SIZE, rim: 0 },
  common: { lineHeight: DEFAULT_SIZE, base: DEFAULT_SIZE, scaleW: 1, scaleH: 1, pages: 1 },
  pages: [],
  glyphs: new Map(),
  kernings: new Map(),
  sdf,
});

const escapePattern = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');

/** All fonts of the app, and the pages that they are drawn from. Filled at start-up. */
class FontCache {
  fonts: BitmapFont[] = [];
  /** A file of fonts could not be had. */
  isIncomplete = false;
  images = { normal: [] as string[], script: [] as string[], sdf: [] as string[] };

  setAssetUrlBase(base: string): void {
    this.images = {
      normal: [`${base}mobile/fonts.png`],
      script: [`${base}mobile/VellisScript.png`],
      sdf: [`${base}ui/fonts/VoskSemiBold.png`, `${base}ui/fonts/DINCondensedBold.png`],
    };
  }

  /** The font of this weight whose size is nearest, and how much its letters must be scaled. */
  choose({ weight = 'semibold', size = Number.NaN, sdf, noScale }: FontChoice): {
    font: BitmapFont;
    scale: number;
  } {
    if (!this.fonts.length && !this.isIncomplete)
      throw new Error('trying to create a font before Renderer.init callback');
    const wanted = (sdf || noScale ? size : size * window.devicePixelRatio) || DEFAULT_SIZE;
    let nearest: BitmapFont | undefined;
    const distance = (font: BitmapFont) => Math.abs(font.info.size - wanted);
    for (const font of this.filterWeight(weight, sdf)) {
      if (!nearest || distance(font) < distance(nearest)) nearest = font;
    }
    if (!nearest && this.isIncomplete) nearest = withoutLetters(weight, sdf);
    if (!nearest) throw new Error(`no font or weight by name: ${weight}`);
    return { font: nearest, scale: size / nearest.info.size };
  }

  /** Fonts whose face has this name, or the name as a whole word. */
  filterWeight(weight: string, sdf = false): BitmapFont[] {
    const hasSdf = sdf && this.fonts.some((font) => font.sdf);
    const word = new RegExp(`\\b${escapePattern(weight)}\\b`, 'i');
    return this.fonts.filter((font) => {
      if (hasSdf && !font.sdf) return false;
      const { face } = font.info;
      if (face.toLowerCase() === weight.toLowerCase()) return true;
      return !(font.sdf && !sdf) && word.test(face);
    });
  }

  /** Where a font's letters are drawn. */
  pageOf({ info: { face }, sdf }: BitmapFont): string {
    const { normal, script, sdf: distanceFields } = this.images;
    if (!sdf) return /vellis/i.test(face) ? script[0]! : normal[0]!;
    return (/condensed/i.test(face) ? distanceFields.at(-1) : distanceFields[0])!;
  }
}

export const fontCache = new FontCache();
