/*
 * Turns a picture recipe into finished pixels. `take` reads the surrounding, then either draws a
 * planet or assembles the cars, draws the scene and joins its places into pixels; both ways end in
 * `develop` with the recipe's grade. Surroundings and textures are kept by name and path for the
 * life of the studio, and the car models are shared between pictures.
 */
import type { Pixels } from '../shared/png';
import { develop, joinPlaces } from './drawing/develop';
import { drawPlanet } from './drawing/draw-planet';
import { SceneDrawing } from './drawing/SceneDrawing';
import { type Read, readSurrounding, type Surrounding } from './reading/Surrounding';
import { Texture } from './reading/Texture';
import type { CarRecipe, PictureRecipe } from './recipes';
import { assembleCars } from './scene/assemble-cars';
import { CarModels } from './scene/CarModels';
import { createDecalReader } from './scene/decal-reader';
import { drawPlate } from './scene/draw-plate';

/** Takes pictures of the app's own cars in its own surroundings. What several pictures need is read once. */
export class PictureStudio {
  private readonly models: CarModels;
  private readonly surroundings = new Map<string, Surrounding>();
  private readonly textures = new Map<string, Texture>();

  constructor(private readonly read: Read) {
    this.models = new CarModels(read);
  }

  async take(recipe: PictureRecipe): Promise<Pixels> {
    const surrounding = await this.getSurrounding(recipe.surrounding);
    if ('planet' in recipe) return develop(drawPlanet(recipe, surrounding), surrounding, recipe.grade);
    const { cars = [] } = recipe;
    // Decals are read before the cars are assembled, because the callback below hands them over
    // without waiting. The key is the recipe object itself, so two cars with equal recipes keep
    // separate entries.
    const decals = new Map<CarRecipe, Texture>();
    for (const car of cars)
      if (car.decal) decals.set(car, await this.getTexture(`decals/${car.decal.picture}.png`));
    const meshes = assembleCars(cars, surrounding.name, this.models, (car) => ({
      decal: car.decal && createDecalReader(car.decal.picture, decals.get(car)!),
      plate: drawPlate(car.plate),
    }));
    const drawing = new SceneDrawing(recipe, meshes, surrounding, {
      shadow: await this.getTexture('textures/shadow.jpg'),
      tyre: await this.getTexture('textures/tyre.jpg'),
    });
    return develop(joinPlaces(drawing.draw()), surrounding, recipe.grade);
  }

  private async getSurrounding(name: string): Promise<Surrounding> {
    // Stored only when reading has succeeded, so a failed read is tried again next time. Pictures
    // taken at the same time may each read it once.
    const surrounding = this.surroundings.get(name) ?? (await readSurrounding(name, this.read));
    this.surroundings.set(name, surrounding);
    return surrounding;
  }

  private async getTexture(path: string): Promise<Texture> {
    const texture = this.textures.get(path) ?? (await Texture.decode(this.read(path)));
    this.textures.set(path, texture);
    return texture;
  }
}
