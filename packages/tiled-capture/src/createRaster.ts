/** A picture in memory that takes blocks of pixels. */
export function createRaster(width: number, height: number): CanvasRenderingContext2D {
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  const raster = canvas.getContext('2d', { willReadFrequently: true });
  if (!raster) throw new Error(`There is no room for a picture of ${width} × ${height} pixels.`);
  return raster;
}
