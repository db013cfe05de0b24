/*
 * Renders small scenes through WebGL and checks the pixels or programs that come out, so the
 * materials are tested together with their shaders. The helpers form a chain: a cube map or
 * picture of known bytes goes into a material, a panel wears it, and one row of the render target
 * is read back. Every test gets a fresh renderer and target from the hooks, while the camera is
 * shared. The last test goes further and lets the car's decorator hand out materials by mesh name.
 */
import { renderTo, usePlainOutput } from '@talvino/engine';
import { Signal } from '@talvino/signal';
import {
  BufferAttribute,
  CubeTexture,
  DataTexture,
  type Material,
  Mesh,
  NearestFilter,
  type Object3D,
  OrthographicCamera,
  PlaneGeometry,
  Scene,
  type ShaderMaterial,
  WebGLRenderer,
  WebGLRenderTarget,
} from 'three';
import { afterEach, beforeEach, expect, test } from 'vitest';
import type { CarMesh } from '../controllers/car/CarDecorator';
import { MaterialsDecorator } from '../controllers/car/MaterialsDecorator';
import type { ViewsAndUI } from '../controllers/ViewsAndUI';
import { type CubeMaps, cubeMapNames } from './CarMaterialLibrary';
import { createCarPaintWithDecals, createChrome2, createGlassTint } from './factory';

type Texel = [r: number, g: number, b: number, a: number];

/**
 * Pixels along each edge of the square target; the panel spans 2 units, so one pixel covers 2 / 16
 * = 0.125 of them.
 */
const SIZE = 16;
let renderer: WebGLRenderer;
let target: WebGLRenderTarget;
/**
 * The view reaches from -1 to 1 both ways, just the size of a panel, so the panel fills the target
 * and no background gets into the pixels read.
 */
const camera = new OrthographicCamera(-1, 1, 1, -1, 0.1, 10);
camera.position.z = 2;

// A new renderer starts with an empty list of programs, which the limit in the last test relies
// on.
beforeEach(() => {
  renderer = new WebGLRenderer();
  usePlainOutput(renderer);
  target = new WebGLRenderTarget(SIZE, SIZE);
});
afterEach(() => renderer.dispose());

/** Six equal faces, with their texels from the left to the right. */
function cube(...texels: Texel[]): CubeTexture {
  // Each face is as high as it is wide, and every row repeats the texels. With two texels, byte 13
  // belongs to pixel 13 >> 2 = 3, which is column 3 % 2 = 1, and 13 % 4 = 1 makes it green.
  const data = new Uint8Array(texels.length ** 2 * 4).map(
    (_, i) => texels[(i >> 2) % texels.length]![i % 4]!,
  );
  const face = () => {
    const texture = new DataTexture(data, texels.length, texels.length);
    texture.needsUpdate = true;
    return texture;
  };
  // three accepts data textures as the faces of a cube, though the declared type asks for images,
  // hence the cast.
  const map = new CubeTexture(Array.from({ length: 6 }, face) as unknown as HTMLImageElement[]);
  // Without filtering or mipmaps a lookup returns the stored bytes unmixed. That matters because
  // alpha scales the colour, and 254 already means twice the value of 255.
  map.magFilter = NearestFilter;
  map.minFilter = NearestFilter;
  map.generateMipmaps = false;
  map.needsUpdate = true;
  return map;
}

/** A panel that faces the eye, in the middle of a decal or beside it. */
function panel(material: Material, decalsMask = 0): Mesh {
  // A plane of one segment has four corners, hence four values per attribute. The projector is the
  // whole number 1, so the decal program's test for a whole projector passes and the mask alone
  // decides.
  const geometry = new PlaneGeometry(2, 2);
  for (const [name, value] of Object.entries({ decalsMask, decalsProjector: 1 }))
    geometry.setAttribute(name, new BufferAttribute(new Float32Array(4).fill(value), 1));
  return new Mesh(geometry, material);
}

function draw(...objects: Object3D[]): (x: number) => number[] {
  // Adding an object to the new scene takes it out of its former parent, so a group can be drawn
  // again by passing it once more.
  renderTo(renderer, new Scene().add(...objects), camera, target, true);
  const bytes = new Uint8Array(SIZE * SIZE * 4);
  renderer.readRenderTargetPixels(target, 0, 0, SIZE, SIZE, bytes);
  // Reads from the middle row and drops alpha: x = 8 starts at byte (16 * 8 + 8) * 4 = 544.
  return (x) => [...bytes.subarray((SIZE * (SIZE / 2) + x) * 4).subarray(0, 3)];
}

const picture = (...texel: Texel) => {
  const texture = new DataTexture(new Uint8Array(texel), 1, 1);
  texture.needsUpdate = true;
  return texture;
};

test.each([
  // The even layer shows 40, the metal one 80 (doubled by its alpha); the coat takes its share, and adds it of 50.
  { name: 'paint', mask: 0, red: 255, expected: [70, 10, 10] },
  { name: 'a decal', mask: 1, red: 255, expected: [5, 5, 77] },
  { name: 'a decal’s empty part', mask: 1, red: 0, expected: [70, 10, 10] },
  { name: 'the edge of a decal', mask: 0.9, red: 255, expected: [70, 10, 10] },
])('$name shows its layers', ({ mask, red, expected }) => {
  const material = createCarPaintWithDecals({
    useFakeHDRI: true,
    cubemapDiffuseEnvMap: cube([40, 40, 40, 255]),
    metalBaseEnvMap: cube([40, 40, 40, 254]),
    topCoatEnvMap: cube([50, 50, 50, 255]),
    decalsMaskTexture: picture(red, 0, 0, 255),
    diffuse: 0xff0000,
    metalBaseColor: 0xff0000,
    cubemapDiffuseMetalBaseMix: 0.875,
    fresnelMin: 0.2,
    fresnelRange: 0,
    diffuse2: 0x0000ff,
    metalBaseColor2: 0x0000ff,
    cubemapDiffuseMetalBaseMix2: 1,
    fresnelMin2: 0.1,
    fresnelRange2: 0,
  });
  // For plain paint the red layers mix to 40 * 0.125 + 80 * 0.875 = 75; the coat leaves 0.8 of
  // that, 60, and adds 50 * 0.2 = 10. In the decal, blue is 80 * 0.9 + 5 = 77.
  expect(draw(panel(material, mask))(SIZE / 2)).toEqual(expected);
});

test('reflections are decoded before they are blended, so that bright edges stay smooth', () => {
  const material = createChrome2({
    useFakeHDRI: true,
    topCoatEnvMap: cube([10, 10, 10, 255], [10, 10, 10, 245]),
  });
  // An orthographic view shows the panel at the same size from any distance, so moving the eye can
  // change only what the shader works out from its place.
  const eye = new OrthographicCamera(-1, 1, 1, -1, 0.1, 10);
  eye.position.z = 1.2;
  renderTo(renderer, new Scene().add(panel(material)), eye, target, true);
  const row = new Uint8Array(SIZE * 4);
  renderer.readRenderTargetPixels(target, 0, SIZE / 2, SIZE, 1, row);
  const reds = [...row].filter((_, i) => i % 4 === 0);
  // After the slice, index i points at the pixel to the left in the full list, so 16 reds give 15
  // steps.
  const steps = reds.slice(1).map((red, i) => Math.abs(red - reds[i]!));
  // From 10 to 110: a single texel a pixel would jump the whole way.
  expect(Math.max(...reds) - Math.min(...reds)).toBeGreaterThan(50);
  // The check on the spread has to stand beside this one, since a flat row without any edge would
  // pass here.
  expect(Math.max(...steps)).toBeLessThan(20);
});

test('a tint colours what lies behind it', () => {
  const back = panel(createChrome2({ topCoatEnvMap: cube([200, 200, 200, 255]) }));
  const glass = panel(createGlassTint({ emissive: 0x800000 }));
  // Puts the pane between the back panel and the camera at z = 2. Red comes out as 200 * 128 /
  // 255, about 100, and the other channels are multiplied by 0.
  glass.position.z = 0.5;
  expect(draw(back, glass)(3)).toEqual([100, 0, 0]);
});

test('the car needs few programs, and none for new colours, decals or surroundings', () => {
  const surroundings = (value: number) =>
    Object.fromEntries(cubeMapNames.map((name) => [name, cube([value, value, value, 255])])) as CubeMaps;
  const controller = {
    paths: { assets: '/' },
    environment: { cubeMaps: surroundings(50), cubeMapsChangedSignal: new Signal() },
    car: { onNewMeshSignal: new Signal() },
  } as unknown as ViewsAndUI;
  // Has to run before carMaterials is taken from the controller and before any mesh is announced,
  // as the object above has no such member.
  MaterialsDecorator(controller, {});
  const { car, carMaterials, environment } = controller;
  const parent = new Scene();
  const names = `carPaint CarPaint glassRed glassWindow Chrome BrushedMetal laquerBlack wheels black light
    crystalMaterial fabricBlack licensePlate shadowPlane plasticMatteBlack
    rubberTireFL rubberTireFR rubberTireBL rubberTireBR`.split(/\s+/);
  // Every mesh gets its own geometry, by which a second pane can be told later, and is in the
  // parent before the signal goes out.
  const meshes = names.map((materialName) => {
    const mesh: CarMesh = Object.assign(new Mesh(new PlaneGeometry(2, 2)), { materialName });
    parent.add(mesh);
    car.onNewMeshSignal.dispatch(mesh);
    return mesh;
  });

  // Coloured glass has a second pane that shines over it.
  const [red] = meshes.filter(({ materialName }) => materialName === 'glassTintRedMaterial');
  const [shine] = parent.children.filter(
    (child) => child !== red && (child as Mesh).geometry === red!.geometry,
  );
  expect((shine as Mesh).material).toBe(carMaterials.glassMaterial);
  expect(shine!.renderOrder).toBeGreaterThan(red!.renderOrder);

  // Programs are built on drawing, so the list can be counted only after this. The 19 names must
  // get by with 12.
  draw(parent);
  const { programs } = renderer.info;
  expect(programs!.length).toBeLessThanOrEqual(12);

  const { uniforms } = carMaterials.carPaint;
  uniforms.diffuse!.value.set(0x123456);
  uniforms.decalsMaskTexture!.value = picture(255, 0, 0, 255);
  // The list is the renderer's own and keeps growing, so the number is kept, not the list.
  const count = programs!.length;
  const next = surroundings(100);
  // The maps are replaced inside the same object and before the signal, so that listeners find the
  // new ones there.
  Object.assign(environment.cubeMaps, next);
  environment.cubeMapsChangedSignal.dispatch();
  draw(parent);
  expect(programs!.length).toBe(count);
  // The last four names are the tyres, which reflect the metal layer's map and not the coat's.
  const reflected = meshes
    .slice(-4)
    .map(({ material }) => (material as ShaderMaterial).uniforms.topCoatEnvMap!.value);
  expect(reflected).toEqual([next.metalBase, next.metalBase, next.metalBase, next.metalBase]);
  expect(carMaterials.crystalMaterial.uniforms.cubemapDiffuseEnvMap!.value).toBe(next.topCoat);
});
