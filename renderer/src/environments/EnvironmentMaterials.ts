import { BOTH_SIDES, makeMaterial } from '@talvino/engine';
import {
  type CubeTexture,
  type Material,
  MeshBasicMaterial,
  type MeshPhongMaterial,
  type Texture,
} from 'three';
import type { CarMaterialLibrary } from '../materials/CarMaterialLibrary';
import { createReflectiveFloorEnvironment } from '../materials/factory';
import type { GroundMaterial } from './GroundMaterial';

/** The pictures of one environment; all but the first may be missing. */
export interface EnvironmentTextures {
  diffuse: Texture;
  specular: Texture | null;
  alpha: Texture | null;
  normals: Texture | null;
}

interface FloorReflection {
  map?: CubeTexture;
  strength?: number;
}

/** What the meshes of an environment are drawn with, by the names that they carry. Materials stay, pictures change. */
export class EnvironmentMaterials {
  readonly table: Record<string, Material | undefined> = {};
  private readonly sky = makeMaterial(MeshBasicMaterial, { ...BOTH_SIDES });
  /** Writes no depth: lights that shine through each other would cut corners out of one another. */
  private readonly seeThrough = makeMaterial(MeshBasicMaterial, {
    ...BOTH_SIDES,
    transparent: true,
    depthWrite: false,
  });
  private floor?: MeshPhongMaterial;
  private textures?: EnvironmentTextures;

  /** Phones draw no reflections on the floor, but what it is made of. */
  constructor(
    private readonly hasReflections: boolean,
    private readonly ground: GroundMaterial,
  ) {}

  get diffuse(): Texture | undefined {
    return this.textures?.diffuse;
  }

  update(
    textures: EnvironmentTextures,
    { map, strength = 1 }: FloorReflection,
    library?: CarMaterialLibrary,
  ): void {
    const before = this.textures;
    const { diffuse, specular, alpha, normals } = textures;
    this.textures = textures;
    this.setMap(this.sky, diffuse);
    this.setMap(this.seeThrough, diffuse);
    this.seeThrough.alphaMap = alpha;
    const isReflective = this.hasReflections && specular !== null;
    if (isReflective) {
      this.floor ??= createReflectiveFloorEnvironment({ map: diffuse });
      Object.assign(this.floor, {
        emissiveMap: diffuse,
        specularMap: specular,
        normalMap: normals,
        reflectivity: strength,
        envMap: map ?? this.floor.envMap,
        needsUpdate: true,
      });
    }
    const ground = isReflective ? this.floor : this.ground.material;
    Object.assign(this.table, {
      sky: this.sky,
      environmentMaterial: this.sky,
      floor: ground,
      lightMaterial: ground,
      floorAlpha: alpha ? this.seeThrough : this.sky,
      platform: library?.materials.platformMaterial,
      shadowPlane: library?.materials.shadowPlaneMaterial,
      ghostCar: library?.materials.crystalMaterial,
    });
    for (const texture of before ? Object.values(before) : []) texture?.dispose();
  }

  reflect(map: CubeTexture): void {
    if (!this.floor) return;
    this.floor.envMap = map;
    this.floor.needsUpdate = true;
  }

  private setMap(material: MeshBasicMaterial, map: Texture): void {
    if (!material.map) material.needsUpdate = true;
    material.map = map;
  }
}
