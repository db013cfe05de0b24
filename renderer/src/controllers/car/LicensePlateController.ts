/*
 * Holds the text and colours of the number plate and renders them into two textures, a relief and
 * a colour picture, which the plate's material on the car reads. Setters compare with the stored
 * data, pass real changes on to the picture and plan a draw; the draw happens once in a following
 * frame, after listeners have been told. Drawing needs the fonts, so the picture is created one
 * frame signal after they are ready. A colour can also follow the car's paint, by way of a
 * listener that exists only while its switch is on.
 */
import { renderTo } from '@talvino/engine';
import { Signal } from '@talvino/signal';
import {
  type BufferGeometry,
  Color,
  DoubleSide,
  LinearFilter,
  LinearMipmapLinearFilter,
  type Material,
  type Mesh,
  MeshBasicMaterial,
  OrthographicCamera,
  Scene,
  type ShaderMaterial,
  WebGLRenderTarget,
} from 'three';
import { SdfNormals } from '../../materials/SdfNormals';
import { Quad } from '../../ui/meshes/Quad';
import { Text } from '../../ui/meshes/Text';
import { askAgainLater } from '../../util/askAgainLater';
import { replaceSwearWord } from '../../util/replaceSwearWord';
import { threeLoadTexture } from '../../util/three-load-texture';
import type { ViewsAndUI } from '../ViewsAndUI';

/** What the plate says, and in what colours. */
export interface LicensePlateCustomData {
  /**
   * As setText() stores it, in capitals and at most eight characters; characters that cannot be
   * drawn are still in it.
   */
  text: string;
  textColor: number;
  plateColor: number;
  /** The colour follows the car's. */
  textColorMatchesCar?: number | boolean;
  plateColorMatchesCar?: number | boolean;
}

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    licensePlate: LicensePlateController;
  }
}

const WIDTH = 512;
const HEIGHT = 260;
/**
 * For both sides together: the text gets at most 472 by 220 pixels.
 */
const MARGIN = 40;
const MAX_LENGTH = 8;
const MASK = '#$!&@%';
/** Characters that the plate's letters have; all others are left out. */
const UNKNOWN_CHARACTERS = /[^A-Za-z0-9|$@[\]\\_`]/g;
const LETTERS = { sdf: true, weight: 'condensed', size: 110, letterSpacing: 1 } as const;

const toHex = (color: Color | number) => (color instanceof Color ? color.getHex() : color);

/** The drawn plate: once as relief, once in colour. */
class PlatePicture {
  readonly normals = createTarget();
  readonly colors = createTarget();
  private readonly scene = new Scene();
  /**
   * Top and bottom are swapped, so y grows downwards. The background's negative height turns its
   * picture back, and its materials are double-sided so that the flip cannot hide it.
   */
  private readonly camera = new OrthographicCamera(-WIDTH / 2, WIDTH / 2, -HEIGHT / 2, HEIGHT / 2, -100, 100);
  private readonly text = new Text({ ...LETTERS, text: '', sdfShader: SdfNormals, smooth: 0.3 });
  /**
   * Taken before the first draw, since draw() swaps the material of the text.
   */
  private readonly reliefText: Material = this.text.material;
  /** Without fonts it is a plain material. */
  private readonly colorText: Material & Partial<Pick<ShaderMaterial, 'uniforms'>> = Text.createMaterial({
    ...LETTERS,
    smooth: 1 / 12,
    color: 0x003f4f,
  });
  private readonly reliefBackground = new MeshBasicMaterial({ side: DoubleSide });
  private readonly colorBackground = new MeshBasicMaterial({ color: 0xffffff, side: DoubleSide });
  private readonly background: Mesh<BufferGeometry, Material> = new Quad(this.colorBackground);

  constructor(
    private readonly controller: ViewsAndUI,
    onRelief: () => void,
  ) {
    this.background.scale.set(WIDTH, -HEIGHT, 1);
    // Behind the text, which stays at z 0.
    this.background.position.z = -1;
    this.text.position.x = 10;
    this.scene.add(this.background, this.text);
    const loadRelief = () => {
      threeLoadTexture(`${controller.paths.assets}textures/license-plate.normals.jpg`, (_error, texture) => {
        if (!texture) {
          askAgainLater(loadRelief);
          return;
        }
        // The material had no map before, so its shader has to be built anew, which needsUpdate
        // brings about.
        this.reliefBackground.map = texture;
        this.reliefBackground.needsUpdate = true;
        onRelief();
      });
    };
    loadRelief();
  }

  /**
   * Fits the text into the plate, growing short ones as well: at 944 by 110 the factors are 0.5
   * and 2, and the smaller one wins. Text without a width or height stays at scale 1, as dividing
   * by 0 would give Infinity.
   */
  setText(text: string): void {
    this.text.setText(text);
    this.text.scale.setScalar(1);
    const { width, height } = this.text;
    if (width && height)
      this.text.scale.setScalar(Math.min((WIDTH - MARGIN) / width, (HEIGHT - MARGIN) / height));
  }

  setColors({ textColor, plateColor }: { textColor?: number; plateColor?: number }): void {
    // Compared with undefined, because 0 is black and a valid colour.
    if (textColor !== undefined) this.colorText.uniforms?.color?.value.setHex(textColor);
    if (plateColor !== undefined) this.colorBackground.color.setHex(plateColor);
  }

  /**
   * Both passes share one scene and differ only in the materials, so letters and relief lie
   * exactly on top of each other.
   */
  render(): void {
    this.draw(this.reliefText, this.reliefBackground, this.normals);
    this.draw(this.colorText, this.colorBackground, this.colors);
  }

  private draw(text: Material, background: Material, target: WebGLRenderTarget): void {
    this.text.material = text;
    this.background.material = background;
    renderTo(this.controller.view.renderer, this.scene, this.camera, target, true);
  }
}

/**
 * Stands below the class that uses it, which works because no picture is created before the module
 * has run to its end.
 */
const createTarget = () =>
  new WebGLRenderTarget(WIDTH, HEIGHT, {
    minFilter: LinearMipmapLinearFilter,
    magFilter: LinearFilter,
    generateMipmaps: true,
    anisotropy: 4,
  });

/** Keeps the design of the number plate, and draws it onto the car with raised letters. */
export class LicensePlateController {
  /**
   * Goes out just before a planned draw, with the live data and not a copy.
   */
  readonly onParamsChangedSignal = new Signal<[params: LicensePlateCustomData]>();
  readonly workingData: LicensePlateCustomData = {
    text: 'TALVINO',
    textColor: 0x111522,
    plateColor: 0xf7f9fc,
    textColorMatchesCar: 0,
    plateColorMatchesCar: 0,
  };
  /**
   * Missing until init() has run.
   */
  private picture?: PlatePicture;
  private isRenderPlanned = false;

  constructor(private readonly controller: ViewsAndUI) {
    controller.onFontsReadySignal.addOnce(() => controller.onEnterFrameSignal.addOnce(() => this.init()));
  }

  /**
   * May be called again without harm: the picture is created only once. Text that was set earlier
   * is drawn now.
   */
  init(): void {
    if (this.picture) return;
    this.picture = new PlatePicture(this.controller, () => this.render());
    const { uniforms } = this.controller.carMaterials.licensePlateMaterial;
    // Set only once, as later draws fill the same two targets.
    uniforms.map!.value = this.picture.colors.texture;
    uniforms.normalMap!.value = this.picture.normals.texture;
    this.drawText();
  }

  getParams(): LicensePlateCustomData {
    // The live record: whoever writes to it directly gets no redraw.
    return this.workingData;
  }

  getText(): string {
    return this.workingData.text;
  }

  setText(text: string): void {
    // Capitals come first, because they can make a text longer: 'ß' becomes 'SS'. Cutting
    // afterwards keeps the limit of eight.
    const wanted = text.toUpperCase().slice(0, MAX_LENGTH);
    if (wanted === this.workingData.text) return;
    this.workingData.text = wanted;
    this.drawText();
  }

  setTextColor(color: Color | number): void {
    this.setColor('textColor', toHex(color));
  }

  setPlateColor(color: Color | number): void {
    this.setColor('plateColor', toHex(color));
  }

  setTextColorMatchesCar(isOn?: number | boolean): void {
    this.setMatching('textColorMatchesCar', isOn, this.matchTextColorToCar);
  }

  setPlateColorMatchesCar(isOn?: number | boolean): void {
    this.setMatching('plateColorMatchesCar', isOn, this.matchPlateColorToCar);
  }

  /**
   * An arrow function in a field, so that the signal gets the very same function for add and
   * remove, and "this" stays bound.
   */
  readonly matchTextColorToCar = (): void => this.setTextColor(this.controller.getApparentCarColorHex());

  readonly matchPlateColorToCar = (): void => this.setPlateColor(this.controller.getApparentCarColorHex());

  /** The switches come last: a colour that follows the car wins over the one given. */
  setParams(params: Partial<LicensePlateCustomData> = {}): void {
    // A missing text or colour leaves the old one. A missing switch, in contrast, is passed on as
    // undefined and turns the matching off.
    if (typeof params.text === 'string') this.setText(params.text);
    if (params.textColor !== undefined) this.setTextColor(params.textColor);
    if (params.plateColor !== undefined) this.setPlateColor(params.plateColor);
    this.setTextColorMatchesCar(params.textColorMatchesCar);
    this.setPlateColorMatchesCar(params.plateColorMatchesCar);
  }

  /** Draws the plate once in the next frame, however often it is asked. */
  render(): void {
    const { picture, controller } = this;
    if (!picture) {
      console.warn('must init before calling render()');
      return;
    }
    // Further requests before the next draw need nothing more, since the setters have already
    // changed the picture.
    if (this.isRenderPlanned) return;
    this.isRenderPlanned = true;
    controller.onEnterFrameSignal.addOnce(() => {
      // Cleared before the listeners run, so that a change made by one of them can plan another
      // draw.
      this.isRenderPlanned = false;
      this.onParamsChangedSignal.dispatch(this.workingData);
      picture.render();
      controller._view3dChanged = true;
    });
  }

  /**
   * Filters for the drawing only: 'TALV-I N' is drawn as 'TALVIN' while the data keep the hyphen
   * and the space. The mask is put in after the filter, which would strip characters such as '#'
   * from it.
   */
  private drawText(): void {
    const known = this.workingData.text.replace(UNKNOWN_CHARACTERS, '');
    this.picture?.setText(replaceSwearWord(known, MASK).toUpperCase());
    this.render();
  }

  private setColor(field: 'textColor' | 'plateColor', color: number): void {
    if (color === this.workingData[field]) return;
    this.workingData[field] = color;
    // Names just the one colour, so the other stays as it is.
    this.picture?.setColors({ [field]: color });
    this.render();
  }

  private setMatching(
    field: 'textColorMatchesCar' | 'plateColorMatchesCar',
    isOn: number | boolean | undefined,
    match: () => void,
  ): void {
    // The raw values are compared first, then their meaning. Going from 1 to true stores the new
    // value but leaves the listener alone; adding or removing happens only when on and off really
    // change places.
    const before = this.workingData[field];
    if (isOn === before) return;
    this.workingData[field] = isOn;
    const { onCarPaintMaterialChangedSignal: paintChanged } = this.controller;
    if (Boolean(isOn) !== Boolean(before)) {
      if (isOn) {
        // Takes the car's colour at once instead of waiting for the next change of paint. After
        // switching off, the plate keeps the colour it had last.
        match();
        paintChanged.add(match);
      } else {
        paintChanged.remove(match);
      }
    }
    this.render();
  }
}
