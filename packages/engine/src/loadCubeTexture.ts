import { withPatience } from '@talvino/time';
import { CubeTexture, ImageLoader, LinearFilter, NoColorSpace } from 'three';

/**
 * Loads six faces as they stand in their files: colour and alpha are independent numbers, not a picture with
 * holes. Calls back once, with the texture when all faces have come.
 */
export function loadCubeTexture(
  faces: string[],
  callback: (error?: Error, texture?: CubeTexture) => void,
): void {
  const done = withPatience(faces[0]!, callback);
  const loader = new ImageLoader();
  const images: HTMLImageElement[] = new Array(faces.length);
  let waiting = faces.length;
  faces.forEach((url, i) => {
    loader.load(
      url,
      (image) => {
        images[i] = image;
        waiting--;
        if (waiting) return;
        const texture = new CubeTexture(images);
        texture.colorSpace = NoColorSpace;
        texture.generateMipmaps = false;
        texture.minFilter = LinearFilter;
        texture.flipY = false;
        texture.needsUpdate = true;
        done(undefined, texture);
      },
      undefined,
      () => done(new Error(`error loading ${url}`)),
    );
  });
}
