import { BOTH_SIDES, makeMaterial } from '@talvino/engine';
import {
  DataTexture,
  LinearFilter,
  LinearMipmapLinearFilter,
  MeshBasicMaterial,
  RepeatWrapping,
  type Texture,
} from 'three';
import { askAgainLater } from '../util/askAgainLater';
import { threeLoadTexture } from '../util/three-load-texture';

/** What the ground of an environment is made of; asphalt, unless named here. */
const GROUNDS: Record<string, 'sand' | 'concrete' | undefined> = {
  desert: 'sand',
  city: 'concrete',
  garage: 'concrete',
  night12: 'concrete',
};

/**
 * Repeats a metre, so that the second layer hides where the first one repeats; how strongly both show; and between
 * which distances, in metres, they fade into the panorama, which is all that can be seen of the ground further away.
 */
const GRAIN = `
  float distanceToEye = distance(cameraPosition, groundPosition);
  float grain = texture2D(grainMap, groundPosition.xz * 1.1).r + texture2D(grainMap, groundPosition.xz * 0.27).r;
  diffuseColor.rgb *= 1.0 + 0.55 * (1.0 - smoothstep(4.0, 30.0, distanceToEye)) * (grain - 1.0);
`;

/** The ground around the car: a panorama is stretched there, so its material is laid over it from close by. */
export class GroundMaterial {
  readonly material = makeMaterial(MeshBasicMaterial, { ...BOTH_SIDES });
  private readonly plain = new DataTexture(new Uint8Array([128, 128, 128, 255]), 1, 1);
  private readonly grain: { value: Texture } = { value: this.plain };
  private name?: string;

  constructor(private readonly path: string) {
    const { material, grain, plain } = this;
    plain.needsUpdate = true;
    material.onBeforeCompile = (shader) => {
      shader.uniforms.grainMap = grain;
      shader.vertexShader = shader.vertexShader
        .replace('void main() {', 'varying vec3 groundPosition;\nvoid main() {')
        .replace(
          '#include <project_vertex>',
          '#include <project_vertex>\n  groundPosition = (modelMatrix * vec4(transformed, 1.0)).xyz;',
        );
      shader.fragmentShader = shader.fragmentShader
        .replace('void main() {', 'uniform sampler2D grainMap;\nvarying vec3 groundPosition;\nvoid main() {')
        .replace('#include <map_fragment>', `#include <map_fragment>\n${GRAIN}`);
    };
  }

  /** Without an environment's name the ground stays plain. Calls back when there is something new to be seen. */
  update(environment: string | undefined, map: Texture, changed: () => void): void {
    if (!this.material.map) this.material.needsUpdate = true;
    this.material.map = map;
    const name = environment && (GROUNDS[environment] ?? 'asphalt');
    if (name === this.name) return;
    this.name = name;
    this.setGrain(this.plain);
    if (name) this.loadGrain(name, changed);
  }

  private loadGrain(name: string, changed: () => void): void {
    const options = {
      wrap: RepeatWrapping,
      filter: [LinearMipmapLinearFilter, LinearFilter] as [
        typeof LinearMipmapLinearFilter,
        typeof LinearFilter,
      ],
    };
    threeLoadTexture(`${this.path}grain/${name}.png`, options, (_error, texture) => {
      if (name !== this.name) return;
      if (!texture) {
        askAgainLater(() => {
          if (name === this.name) this.loadGrain(name, changed);
        });
        return;
      }
      this.setGrain(texture);
      changed();
    });
  }

  private setGrain(texture: Texture): void {
    if (this.grain.value !== this.plain) this.grain.value.dispose();
    this.grain.value = texture;
  }
}
