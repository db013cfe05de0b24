export { type BitmapFont, type GlyphRecord, readBitmapFont } from './BitmapFont';
export { PackedFontReader } from './PackedFontReader';
export { TextGeometry, type TextGeometryOptions } from './TextGeometry';
export { type PlacedGlyph, TextLayout, type TextLayoutOptions } from './TextLayout';
