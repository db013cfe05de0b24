/*
 * Builds a panel that edits the paint of the body, the decals and the wheels on the running car.
 * Its folders wait for the first of the two paint signals; that one builds them and starts the
 * file, and each signal then copies the current parameters into the model that the controls show.
 * A change in a control goes the other way, into the live material and into the library entry its
 * folder has chosen. When the file calls back, its data becomes the controller's library, and the
 * lists of names and the save button are added.
 */
import { JsonFileIO } from '@talvino/json-file-io';
import { GUI } from 'lil-gui';
import type { PaintLibrary } from '../controllers/paint/closest-paint';
import type { ViewsAndUI } from '../controllers/ViewsAndUI';

type Values = Record<string, unknown>;
type Range = [min: number, max: number];

/**
 * One material of the car. The same object is the key in models, and the list of names writes
 * straight into its chosen field.
 */
interface Folder {
  /** The library's entry that changes are written to. */
  chosen: string;
  /**
   * From the label in the panel to the material's parameter. The range counts only where the value
   * is neither a colour nor another text.
   */
  parameters: Record<string, [parameter: string, range?: Range]>;
  read(): object;
  change(record: object): void;
  choose(name: string): void;
}

/**
 * Also the mark by which addLists tells paints from metals: it compares a folder's parameters with
 * this very object, so a folder given a copy would be offered the metals.
 */
const PAINT: Folder['parameters'] = {
  'primary color': ['diffuse'],
  'metal color': ['metalBaseColor'],
  'diffuse strength': ['cubemapDiffuseReflectivity', [0, 2]],
  'metal strength': ['metalBaseReflectivity', [0, 2]],
  'diffuse metal mix': ['cubemapDiffuseMetalBaseMix', [0, 1]],
  'reflection strength': ['topCoatReflectivity', [0, 2]],
  'fresnel falloff': ['fresnelPower', [1, 6]],
  gloss: ['fresnelMin', [0, 1]],
  'reflection filter color': ['topCoatFilterColor'],
  'metal noise strength': ['metalBaseNoiseStrength', [0, 1.001]],
  'metal noise scale': ['metalBaseNoiseScale', [100, 1200]],
  'topCoat noise strength': ['topCoatNoiseStrength', [0, 1.001]],
  'topCoat noise scale': ['topCoatNoiseScale', [100, 1200]],
};
const METAL: Folder['parameters'] = {
  'reflection strength': ['topCoatReflectivity', [0, 2]],
  'reflection filter color': ['topCoatFilterColor'],
  'topCoat noise strength': ['topCoatNoiseStrength', [0, 1.001]],
  'topCoat noise scale': ['topCoatNoiseScale', [100, 1200]],
  'topCoat envMap': ['topCoatEnvMap'],
};

/**
 * Exactly six hex digits after the hash: '#ff0000' gets a colour picker, while other texts are
 * taken for names of cube maps.
 */
const isColor = (value: unknown): value is string =>
  typeof value === 'string' && /^#[0-9a-f]{6}$/i.test(value);

/** A colour stays a text for its control, whichever form a record has it in. */
const likeBefore = (before: unknown, next: unknown) =>
  isColor(before) && typeof next === 'number' ? `#${next.toString(16).padStart(6, '0')}` : next;

/** A developer's panel over the car: sliders for its paints, and a button that writes the library back. */
export class CarPaintEditor {
  private readonly gui = new GUI({ title: 'Car paint' });
  private readonly folders: Record<string, Folder>;
  /** What the panel's controls show, by folder and label. */
  private readonly models = new Map<Folder, Values>();

  constructor(private readonly controller: ViewsAndUI) {
    console.log('CAR PAINT EDITOR');
    this.folders = {
      carPaint: {
        chosen: 'cinder-red',
        parameters: PAINT,
        read: () => controller.getCarPaintMaterialParams(),
        change: (record) => controller.changeCarPaintMaterial(record),
        choose: (name) => controller.changeCarPaintMaterialByName(name),
      },
      decalCarPaint: {
        chosen: 'cinder-red',
        parameters: PAINT,
        read: () => controller.getDecalCarPaintMaterialParams(),
        change: (record) => controller.changeDecalCarPaintMaterial(record),
        choose: (name) => controller.changeDecalCarPaintMaterialByName(name),
      },
      wheels: {
        chosen: 'chrome',
        parameters: METAL,
        read: () => controller.getWheelsMaterialParams(),
        change: (record) => controller.changeWheelsMaterial(record),
        choose: (name) => controller.changeWheelsMaterialByName(name),
      },
    };
    // There is nothing to edit before the car has its first paint.
    controller.onCarPaintMaterialChangedSignal.add(() => this.refresh('carPaint'));
    controller.onDecalCarPaintMaterialChangedSignal.add(() => this.refresh('decalCarPaint'));
  }

  private refresh(name: string): void {
    // Either signal may come first. The build fills models for all folders at once, so it happens
    // a single time and the lookup below finds its model.
    if (!this.models.size) this.build();
    const folder = this.folders[name]!;
    const current = folder.read() as Values;
    const model = this.models.get(folder)!;
    for (const [label, [parameter]] of Object.entries(folder.parameters)) {
      // A number in place of a colour is padded: 0x00ff00 is 'ff00' in hex and becomes '#00ff00'.
      // Labels without a control aren't in the model and are passed over.
      if (label in model) model[label] = likeBefore(model[label], current[parameter]);
    }
  }

  private build(): void {
    this.controller.createMaterialApi('wheels');
    this.controller.createMaterialLibraryApi('wheels');
    for (const [title, folder] of Object.entries(this.folders)) this.addFolder(title, folder);
    // The callback uses file itself, so it must not be called before the constructor has returned.
    const file: JsonFileIO<PaintLibrary> = new JsonFileIO<PaintLibrary>(
      this.controller.carPaintLibraryPath,
      // What the car is painted with stays, should the file be missing on the developer's side only.
      this.controller.getCarPaintLibrary(),
      () => {
        this.controller.setCarPaintLibrary(file.data);
        this.addLists(file);
      },
    );
  }

  private addFolder(title: string, folder: Folder): void {
    const panel = this.gui.addFolder(title);
    const working = folder.read() as Values;
    const model: Values = {};
    this.models.set(folder, model);
    for (const [label, [parameter, range]] of Object.entries(folder.parameters)) {
      const value = working[parameter];
      // A parameter that the material lacks gets no control, and its label stays out of the model,
      // which is how refresh knows to skip it.
      if (value === undefined) continue;
      model[label] = value;
      // A colour is a text too, so it has to be tested for before the other texts.
      const control = isColor(value)
        ? panel.addColor(model, label)
        : typeof value === 'string'
          ? panel.add(model, label, [...this.controller.environment.cubeMapKeys])
          : panel.add(model, label, ...(range ?? []));
      // With listen the control follows what refresh writes into the model; that doesn't fire
      // onChange, so a refresh isn't written back.
      control.listen().onChange((next: unknown) => {
        // The current record is spread first, so the other parameters keep their values.
        folder.change({ ...folder.read(), [parameter]: next });
        // A paint that has no look of its own here gets one; its name tells the two apart.
        Object.assign(this.controller.getMaterialParamsByName(folder.chosen), {
          [parameter]: next,
          environment: this.controller.currentEnvironmentName,
        });
      });
    }
  }

  private addLists(file: JsonFileIO<PaintLibrary>): void {
    // An entry without a basic record counts as a metal and is offered for the wheels.
    const isPaint = (name: string) => 'metalBaseReflectivity' in (file.data[name]?.basic ?? {});
    const names = Object.keys(file.data);
    for (const [title, folder] of Object.entries(this.folders)) {
      const wantsPaint = folder.parameters === PAINT;
      const choices = names.filter((name) => isPaint(name) === wantsPaint);
      // The picked name is in folder.chosen before onChange runs, so later changes go to the new
      // entry.
      this.gui
        .add(folder, 'chosen', choices)
        .name(title)
        .onChange((name: string) => folder.choose(name));
    }
    const actions = { savePaints: () => file.save(() => console.log('paints saved')) };
    this.gui.add(actions, 'savePaints');
  }
}
