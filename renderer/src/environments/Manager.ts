/*
 * Brings one environment at a time into the scene, in fixed stages: record, four pictures,
 * hierarchy, meshes, reflections. Each stage starts the next from its callback, and each load ends
 * in finish, directly or by way of fail. The name being loaded acts as the lock: while it is set,
 * calls for the same name join the load and others are refused. The name of the current
 * environment is kept on the controller and changes when the reflections have settled or when a
 * failure leaves no whole world standing.
 */
import { uploadInStrips } from '@talvino/engine';
import { JitGeometrySceneLoader } from '@talvino/scene-loader';
import { Signal } from '@talvino/signal';
import { time } from '@talvino/time';
import {
  type CubeTexture,
  DoubleSide,
  Mesh,
  MeshBasicMaterial,
  type Object3D,
  RepeatWrapping,
  type Scene,
  SphereGeometry,
  type Texture,
  type WebGLRenderer,
} from 'three';
import type { ViewsAndUI } from '../controllers/ViewsAndUI';
import { type CubeMapName, type CubeMaps, cubeMapNames } from '../materials/CarMaterialLibrary';
import { MaterialAssigner } from '../render/MaterialAssigner';
import { askAgainLater } from '../util/askAgainLater';
import { fetchFile } from '../util/fetchFile';
import { loadJson } from '../util/loadJson';
import { threeLoadTexture } from '../util/three-load-texture';
import { getUrlParameter, hasUrlParameter } from '../util/url-parameters';
import { buildStickerEnvironment, type StickerSettings } from './buildStickerEnvironment';
import { EnvironmentMaterials, type EnvironmentTextures } from './EnvironmentMaterials';
import { GroundMaterial } from './GroundMaterial';
import { ReflectionMaps } from './ReflectionMaps';

/** The record that describes an environment. */
export interface EnvironmentSettings {
  /** Name of the scene's hierarchy. */
  mesh?: string;
  /** Name of the panorama, and of what goes with it. */
  texture: string;
  /** Makes a panorama where there is no picture of one. */
  stickers?: StickerSettings;
  /**
   * Base name of the reflection files; the name of the texture is used where this is missing.
   */
  cubemaps?: string;
  /**
   * Which of the car's cube maps the floor reflects, and how strongly; the strength is 1 if not
   * given.
   */
  envMap?: { cubeMap?: CubeMapName; strength?: number };
  tonemap?: string;
  view?: string;
  width?: number;
  height?: number;
}

export interface ManagerOptions {
  /**
   * Chooses the folder of small pictures and turns off reflections on the floor.
   */
  mobile: boolean;
  /** Folder of the environments, with its slash. */
  path: string;
  scene: Scene;
  renderer: WebGLRenderer;
}

type Progress = (share: number) => void;
type Done = (error?: Error) => void;
/** Runs once; a hook before a load calls back when the load may go on. */
type InitHook = (next: () => void) => void;

/** Shares of the whole at which each stage begins. */
const STAGES = { record: 0.1, textures: 0.2, hierarchy: 0.4, meshes: 0.5, reflections: 0.9 };
/**
 * Size in pixels of a panorama that is drawn from stickers.
 */
const PANORAMA = { width: 8192, height: 4096 };
const SPHERE_SCALE = 100;
const SPHERE_SEGMENTS = 84;
/**
 * The name becomes part of an address, so it may hold letters, digits, underscores and hyphens,
 * but no dot or slash.
 */
const VALID_NAME = /^[\w-]+$/;
/**
 * Pictures that go with the panorama; any of them may be missing.
 */
const VARIANTS = ['specular', 'alpha', 'normals'] as const;

/** Loads one world at a time around the car: its pictures, meshes and what the car reflects of it. */
export class Manager {
  /**
   * Record of the world whose pictures were applied last. It is replaced before the meshes and
   * reflections of that world are in, and retries compare against this very object.
   */
  settings?: EnvironmentSettings;
  readonly path: string;
  readonly geometryPath: string;
  readonly texturePath: string;
  /** Panoramas for phones are small: fine screens show the large ones. */
  private readonly panoramaPath: string;
  readonly scene: Scene;
  readonly renderer: WebGLRenderer;
  readonly cubeMapKeys = cubeMapNames;
  /**
   * Sent when a round of reflections has settled, even if some of them are missing.
   */
  readonly cubeMapsChangedSignal = new Signal();
  /**
   * Made for the first world that gets this far and used again for the later ones.
   */
  loader?: JitGeometrySceneLoader;
  /** Some world was asked for, whether it came or not. */
  hasBegun = false;
  /** While set, the car's hot spots stay hidden. */
  hotSpotsProhibited = false;
  private readonly look: EnvironmentMaterials;
  private readonly ground: GroundMaterial;
  private readonly reflections: ReflectionMaps;
  /**
   * Empty when no load is under way.
   */
  private loadingName = '';
  /** The current world is no longer whole: something of it was taken down, or something else built. */
  private isTouched = false;
  /**
   * Progress and completion callbacks of all who joined the load under way; finish empties both
   * lists.
   */
  private listeners: Progress[] = [];
  private waiting: Done[] = [];
  private initHook?: InitHook;
  private cleanupHook?: () => void;
  private isolated: Object3D[] = [];
  /**
   * Outlives the sphere, so a texture can be set before there is a sphere to show it.
   */
  private readonly sphereMaterial = new MeshBasicMaterial({ side: DoubleSide });
  private sphere?: Mesh;

  constructor(
    private readonly controller: ViewsAndUI,
    options: ManagerOptions,
  ) {
    this.path = options.path;
    this.geometryPath = `${options.path}meshes/geometry`;
    this.texturePath = `${options.path}textures${options.mobile ? 'Mobile' : ''}/`;
    // A phone with a pixel ratio of 3 takes its panorama from textures/ but the variants from
    // texturesMobile/.
    this.panoramaPath = globalThis.devicePixelRatio >= 2 ? `${options.path}textures/` : this.texturePath;
    this.scene = options.scene;
    this.renderer = options.renderer;
    this.ground = new GroundMaterial(options.path);
    this.look = new EnvironmentMaterials(!options.mobile, this.ground);
    this.reflections = new ReflectionMaps(`${options.path}cubemaps/`);
    controller.currentEnvironmentName = '';
  }

  get materials(): EnvironmentMaterials['table'] {
    return this.look.table;
  }

  get cubeMaps(): CubeMaps {
    return this.reflections.maps;
  }

  get currentEnvironmentName(): string {
    return this.controller.currentEnvironmentName;
  }

  getCurrentEnvironmentName(): string {
    return this.controller.currentEnvironmentName;
  }

  getLoadingEnvironmentName(): string {
    return this.loadingName;
  }

  isLoaded(name: string): boolean {
    // While another world loads, the old name is still the current one, so the name alone would
    // not do.
    return name === this.controller.currentEnvironmentName && !this.loadingName;
  }

  setInit(hook?: InitHook): void {
    this.initHook = hook;
  }

  setCleanup(hook?: () => void): void {
    this.cleanupHook = hook;
  }

  getEnvMapName(map: CubeTexture): CubeMapName | undefined {
    return this.reflections.getName(map);
  }

  getTextureDiffuse(): Texture | undefined {
    return this.look.diffuse;
  }

  setSphereTexture(texture: Texture | null): void {
    this.sphereMaterial.map = texture;
    // Going from no picture to a picture, or back, changes the shader, which three rebuilds only
    // when told.
    this.sphereMaterial.needsUpdate = true;
    this.controller._view3dChanged = true;
  }

  getSphereTexture(): Texture | null {
    return this.sphereMaterial.map;
  }

  show(): void {
    this.setVisible(true);
  }

  hide(): void {
    this.setVisible(false);
  }

  /** Leaves nothing but the environment in sight. */
  isolate(): void {
    // Only children that are visible now are remembered, so endIsolation does not reveal what was
    // hidden before.
    this.isolated = this.scene.children.filter(
      (child) => child.visible && child !== this.loader?.root && child !== this.sphere,
    );
    for (const child of this.isolated) child.visible = false;
  }

  endIsolation(): void {
    for (const child of this.isolated.splice(0)) child.visible = true;
  }

  /**
   * Returns true if a load was started or joined, and false if the world is already the current
   * one. A different name during a load throws instead of waiting its turn.
   */
  load(name: string, progress: Progress = () => {}, done: Done = () => {}): boolean {
    if (!name) throw new Error('You must provide a valid environment name.');
    if (name === this.currentEnvironmentName) {
      this.initHook = undefined;
      // The callbacks come after load has returned, even though there is nothing to fetch.
      time.setTimeout(() => {
        progress(1);
        done();
      }, 0);
      return false;
    }
    if (this.loadingName && name !== this.loadingName)
      throw new Error('You cannot switch environments that quickly');
    this.hasBegun = true;
    this.listeners.push(progress);
    this.waiting.push(done);
    if (this.loadingName) {
      // The load under way has its own hook: this one must not wait for the next environment.
      this.initHook = undefined;
      return true;
    }
    // Set before the hook runs, so that calls made while the hook holds up the load join it.
    this.loadingName = name;
    const { initHook } = this;
    this.initHook = undefined;
    // Must be worked out before leaveCurrent, which clears the sphere and the cleanup hook. A hook
    // before the load counts too, as it may build something of its own.
    this.isTouched = Boolean(this.sphere || this.cleanupHook || initHook);
    this.leaveCurrent();
    const begin = () => this.loadRecord(name);
    if (initHook) initHook(begin);
    else begin();
    return true;
  }

  /** Tells whether a world's record and picture can be had now; the browser keeps them for the load. */
  check(name: string, done: Done): void {
    loadJson<EnvironmentSettings>(`${this.path}${name}.json`, (error, settings) => {
      // A world of stickers needs no panorama file, so its record is enough.
      if (error || settings?.stickers) done(error);
      else
        fetchFile(`${this.panoramaPath}${settings?.texture}.jpg`).then(
          () => done(),
          (missing: Error) => done(missing),
        );
    });
  }

  private leaveCurrent(): void {
    if (this.sphere) {
      this.sphere.removeFromParent();
      // The geometry is made anew for each sphere; the material is kept.
      this.sphere.geometry.dispose();
      this.sphere = undefined;
    }
    const { cleanupHook } = this;
    // Cleared before the call, so a hook that is set during the cleanup is not lost.
    this.cleanupHook = undefined;
    cleanupHook?.();
  }

  private loadRecord(name: string): void {
    if (!VALID_NAME.test(name)) {
      this.fail(new Error(`There is no environment named ${name}.`));
      return;
    }
    loadJson<EnvironmentSettings>(`${this.path}${name}.json`, (error, settings) => {
      // A record without a texture name is treated like a missing one.
      if (settings?.texture) {
        this.report(STAGES.record);
        this.loadTextures(settings);
      } else {
        this.fail(error ?? new Error(`The environment ${name} has no texture.`));
      }
    });
  }

  private loadTextures(settings: EnvironmentSettings): void {
    const loaded: Partial<EnvironmentTextures> = {};
    // Pictures arrive in any order. A missing variant is stored as null and still counts, because
    // keys are counted and not values. The second of four reports 0.2 + 2/4 * 0.2 = 0.3.
    const arrive = (slot: keyof EnvironmentTextures, texture: Texture | null) => {
      loaded[slot] = texture as Texture;
      const count = Object.keys(loaded).length;
      this.report(STAGES.textures + (count / 4) * (STAGES.hierarchy - STAGES.textures));
      if (count === 4) this.applyTextures(loaded as EnvironmentTextures, settings);
    };
    // The URL parameter replaces the panorama's file, and the variants follow it: city.jpg leads
    // to city.specular.jpg.
    const file = getUrlParameter('enviromap') ?? `${settings.texture}.jpg`;
    const load = (address: string, then: (texture?: Texture) => void) =>
      threeLoadTexture(address, { wrap: RepeatWrapping, aside: true }, (_error, texture) => {
        // The picture counts as arrived only when its upload to the renderer is through.
        if (texture) uploadInStrips(this.renderer, texture, () => then(texture));
        else then();
      });
    // Without a panorama one is drawn from stickers. If that fails too, the slot stays empty, the
    // count never reaches four and the pictures are not applied.
    load(this.panoramaPath + file, (texture) => {
      if (texture) arrive('diffuse', texture);
      else this.makePanorama(settings, (panorama) => arrive('diffuse', panorama));
    });
    for (const variant of VARIANTS) {
      load(this.texturePath + file.replace(/\.jpg$/, `.${variant}.jpg`), (texture) =>
        arrive(variant, texture ?? null),
      );
    }
  }

  private makePanorama({ stickers, texture }: EnvironmentSettings, done: (panorama: Texture) => void): void {
    if (!stickers) {
      this.fail(new Error('no map'));
      return;
    }
    const { controller, renderer } = this;
    buildStickerEnvironment({
      ...stickers,
      ...PANORAMA,
      controller,
      renderer,
      texturePathBase: this.texturePath + texture,
      onComplete: (error, panorama) => {
        if (panorama) done(panorama);
        else this.fail(error ?? new Error('no map'));
      },
    });
  }

  private applyTextures(textures: EnvironmentTextures, settings: EnvironmentSettings): void {
    const { mesh = 'basic', envMap = {}, stickers } = settings;
    // From here on the old world loses its pictures, so a later failure leaves no current
    // environment.
    this.isTouched = true;
    this.settings = settings;
    // This is still the map from before; bringReflections hands the floor the new one when it
    // arrives.
    const map = envMap.cubeMap && this.cubeMaps[envMap.cubeMap];
    // A sky of stickers is drawn, and so is the ground in it.
    this.ground.update(stickers ? undefined : this.loadingName, textures.diffuse, () => {
      this.controller._view3dChanged = true;
    });
    // Comes after the ground's update, because it disposes the previous pictures at its end, and
    // the ground must have let go of them by then. It also fills the table from which the meshes
    // get their materials below.
    this.look.update(textures, { map, strength: envMap.strength }, this.controller.carMaterials);
    const options = {
      path: `${this.path}meshes/${mesh}`,
      geometryPath: this.geometryPath,
      targetParent: this.scene,
      onMeshComplete: (node: Mesh) => MaterialAssigner(node, this.look.table),
      onProgress: (share: number) =>
        this.report(STAGES.hierarchy + share * (STAGES.meshes - STAGES.hierarchy)),
      onComplete: (error?: Error) => {
        if (error) this.fail(error);
        else this.loadMeshes();
      },
    };
    if (this.loader) this.loader.load(options);
    else this.loader = new JitGeometrySceneLoader(options);
  }

  private loadMeshes(): void {
    const { loader } = this;
    if (!loader?.root) throw new Error('NO ROOT!');
    if (this.loadingName === 'streetView') this.addSphere();
    const names = Object.values(loader.objectsByPath).map(({ path }) => loader.getNameByPath(path));
    const shares = names.map(() => 0);
    let pending = names.length;
    // With no meshes, no callback would ever come to start the next stage.
    if (!pending) {
      this.loadReflections();
      return;
    }
    names.forEach((name, i) => {
      loader.loadByName(
        name,
        true,
        (share) => {
          // The mean over all meshes drives the progress: with one of two done it is 0.5, which
          // reports 0.5 + 0.5 * 0.4 = 0.7.
          shares[i] = share;
          const mean = shares.reduce((sum, value) => sum + value, 0) / shares.length;
          this.report(STAGES.meshes + mean * (STAGES.reflections - STAGES.meshes));
        },
        () => {
          loader.showByName(name, true);
          pending--;
          if (!pending) this.loadReflections();
        },
      );
    });
  }

  private loadReflections(): void {
    if (hasUrlParameter('editHdri') && this.loadingName === 'gameRaceTrack') this.hideSigns();
    // The settings were set by applyTextures, which every load passes before it gets here.
    this.bringReflections(this.settings!, () => {
      // The name must be taken over before finish, which clears it and then calls those who wait;
      // they find the world loaded.
      this.controller.currentEnvironmentName = this.loadingName;
      this.finish();
    });
  }

  private bringReflections(settings: EnvironmentSettings, done: () => void): void {
    const { cubemaps, texture, envMap } = settings;
    const askAgain = () => {
      // A retry is dropped if another world has been applied or is loading. It gets an empty
      // callback, since the load it belongs to has already finished.
      if (settings === this.settings && !this.loadingName) this.bringReflections(settings, () => {});
    };
    this.reflections.load(
      cubemaps ?? texture,
      (name, map) => {
        if (name === envMap?.cubeMap) this.look.reflect(map);
      },
      (areWhole) => {
        if (!areWhole) askAgainLater(askAgain);
        // Listeners hear of the new maps before the replaced ones are disposed, so they can switch
        // over in time.
        this.cubeMapsChangedSignal.dispatch();
        this.reflections.disposeRetired();
        this.controller._view3dChanged = true;
        // Called even when maps are missing: the world then counts as loaded, with the old maps in
        // their place.
        done();
      },
    );
  }

  /** For developers who tune the track's light. */
  private hideSigns(): void {
    for (const node of Object.values(this.loader!.objectsByPath))
      if (/sign|ghost|bridge/.test(node.path)) node.visible = false;
  }

  /** The street's panorama is seen from inside. */
  private addSphere(): void {
    const sphere = new Mesh(new SphereGeometry(1, SPHERE_SEGMENTS, SPHERE_SEGMENTS), this.sphereMaterial);
    // The negative x mirrors the sphere, so that the panorama is not reversed when seen from
    // inside.
    sphere.scale.set(-SPHERE_SCALE, SPHERE_SCALE, SPHERE_SCALE);
    // Takes the camera's height at this moment and does not follow it afterwards.
    sphere.position.y = this.controller.camera.position.y;
    this.scene.add(sphere);
    this.sphere = sphere;
  }

  private setVisible(isVisible: boolean): void {
    if (this.loader?.root) this.loader.root.visible = isVisible;
    if (this.sphere) this.sphere.visible = isVisible;
    this.controller._view3dChanged = true;
  }

  private report(share: number): void {
    for (const listener of this.listeners) listener(share);
  }

  /** Ends the load and lets those who wait go on; the last environment stays the current one if it still stands. */
  private fail(error: Error): void {
    console.error(`The environment ${this.loadingName} could not be loaded:`, error.message);
    // If nothing was taken down or replaced yet, the previous name stays, and asking for that
    // world again needs no load.
    if (this.isTouched) this.controller.currentEnvironmentName = '';
    this.finish(error);
  }

  private finish(error?: Error): void {
    const { waiting } = this;
    // Progress ends at 1 after a failure as well; the error goes to the completion callbacks.
    this.report(1);
    // The name and both lists are reset before anyone is called back, so that a callback can start
    // the next load at once without being refused or mixed up with this one.
    this.loadingName = '';
    this.waiting = [];
    this.listeners = [];
    for (const done of waiting) done(error);
  }
}
