import { loadCubeTexture } from '@talvino/engine';
import { CubeTexture, NearestFilter, WebGLCubeRenderTarget } from 'three';
import { type CubeMapName, type CubeMaps, cubeMapNames } from '../materials/CarMaterialLibrary';

const FACES = ['PX', 'NX', 'PY', 'NY', 'PZ', 'NZ'];
const PLACEHOLDER_SIZE = 16;

/** Surroundings that look like others to the car. */
const sharedBase = (base: string) => {
  if (base === 'streetView' || base === 'uvTest') return 'tarmac';
  return base.includes('rezezi') ? 'rezezi1' : base;
};

/** The four cube maps that the car reflects; those that the next surroundings share stay. */
export class ReflectionMaps {
  readonly maps: CubeMaps;
  private readonly addresses: Partial<Record<CubeMapName, string>> = {};
  /** What each was asked for last: one that comes later shows surroundings that the car has left. */
  private readonly wanted: Partial<Record<CubeMapName, string>> = {};
  private readonly retired: CubeTexture[] = [];

  constructor(private readonly folder: string) {
    const placeholder = () => new WebGLCubeRenderTarget(PLACEHOLDER_SIZE).texture;
    this.maps = Object.fromEntries(cubeMapNames.map((name) => [name, placeholder()])) as CubeMaps;
  }

  /** Calls back when all four are in, or turned out to be missing. */
  load(
    base: string,
    onMap: (name: CubeMapName, map: CubeTexture) => void,
    done: (areWhole: boolean) => void,
  ): void {
    let pending = 1;
    let areWhole = true;
    const arrive = () => {
      pending--;
      if (!pending) done(areWhole);
    };
    for (const name of cubeMapNames) {
      const address = `${this.folder}${sharedBase(base)}-${name}`;
      this.wanted[name] = address;
      if (this.addresses[name] === address) continue;
      pending++;
      loadCubeTexture(
        FACES.map((face) => `${address}.${face}.png`),
        (error, map) => {
          if (error) {
            console.error(error.message);
            areWhole = false;
          }
          if (this.wanted[name] !== address) {
            map?.dispose();
          } else if (map) {
            const before = this.maps[name];
            // Alpha multiplies: texels must be decoded before anything is blended.
            map.magFilter = NearestFilter;
            map.minFilter = NearestFilter;
            this.maps[name] = map;
            this.addresses[name] = address;
            onMap(name, map);
            if (before instanceof CubeTexture) this.retired.push(before);
          }
          arrive();
        },
      );
    }
    arrive();
  }

  /** Lets go of what was replaced, once no material shows it any more. */
  disposeRetired(): void {
    for (const map of this.retired.splice(0)) map.dispose();
  }

  getName(map: CubeTexture): CubeMapName | undefined {
    return cubeMapNames.toReversed().find((name) => this.maps[name] === map);
  }
}
