/** Answers each file with its picture, upside down as textures are. */
addEventListener('message', async ({ data: { id, file } }: MessageEvent<{ id: number; file: Blob }>) => {
  try {
    const picture = await createImageBitmap(file, {
      imageOrientation: 'flipY',
      premultiplyAlpha: 'none',
      colorSpaceConversion: 'none',
    });
    postMessage({ id, picture }, { transfer: [picture] });
  } catch {
    postMessage({ id });
  }
});
