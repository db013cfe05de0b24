/*
 * Tests the loading, wearing and forgetting of decal pictures on a fake car, with a texture loader
 * that answers at once, fails, or holds its answers back. Tests read the outcome from the mask
 * uniform of the paint, the list of requested addresses and a count of part changes. The
 * projection itself is real and is read from the mask values of a panel with a single vertex.
 */
import { Signal } from '@talvino/signal';
import { BufferAttribute, BufferGeometry, Mesh, Object3D, Texture } from 'three';
import { beforeEach, expect, test, vi } from 'vitest';
import type { ViewsAndUI } from '../ViewsAndUI';
import type { CarMesh } from './CarDecorator';
import { DecalDecorator } from './DecalDecorator';

/**
 * Addresses requested so far; requests that are held back are not listed.
 */
const asked: string[] = [];
/**
 * While true, requests fail at once.
 */
let isAway = false;
/** Answers that are still to come, while they are held back. */
let late: (() => void)[] | undefined;
vi.mock('../../util/three-load-texture', () => ({
  threeLoadTexture(address: string, done: (error?: Error, texture?: Texture) => void) {
    if (late) {
      late.push(() => done(undefined, new Texture()));
      return;
    }
    asked.push(address);
    if (isAway) done(new Error('missing'));
    else done(undefined, new Texture({ width: 2, height: 1 } as HTMLImageElement));
  },
}));

/** A point on the car's side. */
function createPanel(): CarMesh {
  // One vertex is enough: mask[0] then tells whether the projector reaches it.
  const geometry = new BufferGeometry();
  geometry.setAttribute('position', new BufferAttribute(new Float32Array([0.2, 0.45, 0.7]), 3));
  return Object.assign(new Mesh(geometry), { materialName: 'carPaint' });
}

let controller: ViewsAndUI;
let uniform: { value: Texture | null };
let told: number;

beforeEach(() => {
  asked.length = 0;
  uniform = { value: null };
  told = 0;
  const fake = {
    paths: { assets: '/' },
    Renderer: {},
    car: { root: new Object3D(), onNewMeshSignal: new Signal(), onMeshDestroySignal: new Signal() },
    carMaterials: { carPaintWithDecalsMaterial: { uniforms: { decalsMaskTexture: uniform } } },
    dataProvider: { getPartIndexInCategory: () => 0 },
    onPartChangedSignal: new Signal(),
  };
  controller = fake as object as ViewsAndUI;
  DecalDecorator(controller);
  // Counts the applies that changed something; one that returns early dispatches nothing.
  controller.onPartChangedSignal.add(() => told++);
});

test('the car keeps a picture that comes once more', () => {
  const decal = { texture: 'a.png', projector: 1 };
  late = [];
  // Neither request has an answer yet when the second load comes, so both go out.
  controller.decals.load(decal, () => controller.decals.apply(decal));
  controller.decals.load(decal, () => controller.decals.apply(decal));
  const [first, second] = late;
  late = undefined;
  first!();
  const worn = uniform.value;
  // The second answer finds the picture in place and drops its own texture. Were it stored,
  // apply() would swap the one the car wears.
  second!();
  expect(uniform.value).toBe(worn);
});

test('a picture is loaded once, and one that was lost on the way comes when it is chosen again', () => {
  const done = vi.fn();
  const decal = { texture: 'b.png', projector: 1 };
  for (const texture of ['a.png', 'a.png']) controller.decals.load({ texture, projector: 1 }, done);
  isAway = true;
  controller.decals.load(decal, done);
  // No car waits for it.
  expect(controller.decals.isLoaded(decal)).toBe(true);
  controller.decals.apply(decal);
  isAway = false;
  // The failed picture left an empty texture behind, yet it is marked as lost, so this load
  // requests it again. The calls of done add up to four: two for a.png, the failure and this one.
  controller.decals.load(decal, done);
  controller.decals.apply(decal);
  expect(done).toHaveBeenCalledTimes(4);
  expect(asked).toEqual(['/a.png', '/b.png', '/b.png']);
  expect(uniform.value?.image).toMatchObject({ width: 2 });
});

test.each(['../secret.png', 'https://elsewhere/a.png', '/a.png', 'b\\a.png', ''])(
  'no picture is asked for at "%s"',
  (texture) => {
    const decal = { texture, projector: 1 };
    controller.decals.load(decal);
    // The path is replaced in the record that was handed in, so the caller's own decal reads
    // 'none' afterwards, and 'none' counts as loaded from the start.
    expect([asked, decal.texture, controller.decals.isLoaded(decal)]).toEqual([[], 'none', true]);
  },
);

test('a panel that comes later gets the decal too, and a new picture alone projects nothing anew', () => {
  for (const texture of ['a.png', 'b.png']) controller.decals.load({ texture, projector: 1 });
  const decal = { texture: 'a.png', projector: 1 };
  controller.decals.apply(decal);
  // The same record with the same picture returns early, hence one change and not two.
  controller.decals.apply(decal);
  expect(told).toBe(1);
  const panel = createPanel();
  controller.car.root.add(panel);
  controller.car.onNewMeshSignal.dispatch(panel);
  const mask = panel.geometry.attributes.decalsMask!.array;
  expect(mask[0]).toBe(1);
  // A mark that a new projection would overwrite. Both pictures are 2 by 1 and use projector 1, so
  // changing only the picture leaves the 7 alone.
  mask[0] = 7;
  const before = uniform.value;
  controller.decals.apply({ texture: 'b.png', projector: 1 });
  expect([mask[0], told, uniform.value === before]).toEqual([7, 2, false]);
  // Another projector does force a new projection, which leaves this point uncovered.
  controller.decals.apply({ texture: 'b.png', projector: 3 });
  expect(mask[0]).toBe(0);
});

test("pictures that were only tried on are let go of, the car's own is kept", () => {
  const names = ['a', 'b', 'c', 'd', 'e', 'f'].map((name) => ({ texture: `${name}.png`, projector: 1 }));
  // The car's own decal is a.png, which makes it exempt from being let go.
  Object.assign(controller.Renderer, {
    currentCar: { parts: { current: { decals: { customData: names[0] } } } },
  });
  for (const decal of names) {
    controller.decals.load(decal);
    controller.decals.apply(decal);
  }
  // Three pictures are kept. With d.png there are four, and as a.png is spared, b.png goes; e.png
  // then pushes out c.png, and f.png pushes out d.png.
  expect(names.filter((decal) => controller.decals.isLoaded(decal)).map(({ texture }) => texture)).toEqual([
    'a.png',
    'e.png',
    'f.png',
  ]);
});
