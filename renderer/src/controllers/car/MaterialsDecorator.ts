/*
 * Builds the car's material library on the controller and dresses each mesh as the car announces
 * it. A mesh arrives through the car's signal, has its material name settled, gains a reflection
 * twin if that name is a tint, and then goes to the assigner with the library's table of names.
 * Cube maps reach the library by a path of their own, whenever the environment signals a change.
 * The environment, paths and car must be on the controller before the decorator runs, because it
 * reads them at once.
 */
import { registerMesh, setRenderDepth } from '@talvino/engine';
import { statuses } from '@talvino/scene-loader';
import { BufferAttribute, type Material, Mesh } from 'three';
import { CarMaterialLibrary, type NamedMaterials } from '../../materials/CarMaterialLibrary';
import type { RendererInitOptions } from '../../RendererInitOptions';
import { MaterialAssigner } from '../../render/MaterialAssigner';
import { hasUrlParameter } from '../../util/url-parameters';
import type { ViewsAndUI } from '../ViewsAndUI';
import type { CarMesh } from './CarDecorator';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    /** It has every material under its name, too. */
    carMaterials: CarMaterialLibrary & NamedMaterials;
  }
}

/** Coloured glass, and the tint that stands for it. */
const TINTS: Record<string, string> = {
  glassRed: 'glassTintRedMaterial',
  glassOrange: 'glassTintOrangeMaterial',
  glassWindow: 'glassTintGrayMaterial',
};
const isTint = (name: string) => Object.values(TINTS).includes(name);

/** The shine of coloured glass: the same pane again, over the tint. */
function createReflection(glass: CarMesh): CarMesh {
  const copy = new Mesh(glass.geometry);
  const { name, path, geometryName } = glass;
  const reflection = Object.assign(copy, {
    path,
    geometryName,
    materialName: 'glassReflectionMaterial',
    imposter: true,
    loadStatus: statuses.IMPOSTER,
  });
  reflection.name = name;
  // In three.js these three properties cannot be replaced on an object, so their values are copied
  // one by one instead of joining the assignment above.
  reflection.position.copy(glass.position);
  reflection.quaternion.copy(glass.quaternion);
  reflection.scale.copy(glass.scale);
  // It must go when the pane's geometry goes.
  registerMesh(reflection);
  return reflection;
}

/** Gives every mesh of the car its material, and lets the materials reflect the surroundings. */
export function MaterialsDecorator(controller: ViewsAndUI, options: RendererInitOptions): void {
  const { environment, paths, car } = controller;
  const library = new CarMaterialLibrary({
    cubeMaps: environment.cubeMaps,
    texturePath: `${paths.assets}textures/`,
    useNoise: hasUrlParameter('noise') || options.useNoise,
  });
  controller.carMaterials = Object.assign(library, library.byName, library.materials);
  environment.cubeMapsChangedSignal.add(() => library.updateCubeMaps(environment.cubeMaps));

  const assign = (mesh: CarMesh) => MaterialAssigner(mesh, library.byName);

  car.onNewMeshSignal.add((mesh) => {
    const name = mesh.materialName ?? (mesh.material as Material).name;
    // A mesh named 'glassRed' becomes 'glassTintRedMaterial', while a name outside the table stays
    // as it is. The result is written back to the mesh, even where it came from the loaded
    // material.
    mesh.materialName = TINTS[name] ?? name;
    if (isTint(mesh.materialName)) {
      const reflection = createReflection(mesh);
      mesh.parent?.add(reflection);
      // Pane and reflection share geometry and place, so distance cannot order them; the differing
      // depths do.
      setRenderDepth(mesh, 1);
      setRenderDepth(reflection, 0);
      assign(reflection);
    }
    assign(mesh);
    const { attributes } = mesh.geometry;
    // The decal attributes hold one number per vertex: 300 positions without a mask get 300 zeros.
    // Existing attributes are kept, and a geometry without positions is skipped because it gives
    // no count. A reflection uses the same geometry and so gets them too.
    for (const name of ['decalsMask', 'decalsProjector']) {
      if (attributes[name] || !attributes.position) continue;
      mesh.geometry.setAttribute(name, new BufferAttribute(new Float32Array(attributes.position.count), 1));
    }
  });
}
