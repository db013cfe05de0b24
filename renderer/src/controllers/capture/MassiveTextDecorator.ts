import { time } from '@talvino/time';
import { EditableText } from '../../ui/meshes/EditableText';
import { smoothly } from '../../util/smoothly';
import { CAPTION_SLOT, OWN_CAPTION } from '../data-provider/captions';
import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    massiveText: MassiveText;
  }
}

/** The large caption in films and printed pictures. It stands still on the screen while the camera moves. */
export interface MassiveText {
  /** Shows the caption with this text, or takes it away. What the user has typed meanwhile stays. */
  changeText(text?: string): void;
  /** Lets the user write; begins with the caret in the middle of the view. */
  setEditability(editable: boolean): void;
  /** Ends the writing, and takes the text over. */
  confirm(): void;
  /** The text last given to `changeText`. */
  getText(): string;
  getTextField(): EditableText;
  /** The method turns the keys on and off in place of the text field. */
  setExternalKeyboardStateControllerMethod(method: (on: boolean) => void): void;
  setVisible(visible: boolean): void;
  onMassiveTextSettingsChange(): void;
}

/** From pixels of the interface, where y counts downwards, to the car's space. */
const SCALE = 0.0056;
const LINE_WIDTH = { phone: 320, desktop: 250 };
/** The longest word of the captions to choose from just fits a phone's line. */
const LINE_STRETCH = 1.45;
/** What has room in the caption's full size. */
const FULL_SIZE_LINES = { film: 4, print: 2 };
/** Until the letters of a new field are on the GPU, in milliseconds. */
const FIRST_DRAWING = 100;

/** Writes long captions smaller, so that they stay in the picture. */
function fitIntoPicture(text: EditableText): void {
  const isPrint = text.align === 'center';
  const { linesTotal, lineHeight, baseline } = text.layout;
  const share = Math.min(1, (isPrint ? FULL_SIZE_LINES.print : FULL_SIZE_LINES.film) / linesTotal);
  text.scale.set(SCALE * share, -SCALE * share, SCALE * share);
  if (!isPrint) return;
  // Below a print's one line nothing is printed: further lines push the first ones up, but not into the car.
  const height = (linesTotal - 1) * lineHeight + baseline;
  text.position.y += (share * height - baseline) * text.sdfScale * SCALE;
}

export function MassiveTextDecorator(controller: ViewsAndUI): void {
  const { camera, mobile } = controller;
  let caption = '';
  let field: EditableText | undefined;
  let switchKeyboard: ((on: boolean) => void) | undefined;

  /** What becomes of a written caption, by the section in which it was written. */
  const uses: Partial<Record<string, (text: string) => void>> = {
    massiveTextEditor(text) {
      const clip = controller.movieMaker.clips[CAPTION_SLOT];
      controller.userData.changeGifMakerCaption(text);
      // A user who writes nothing wants no caption.
      if (clip) clip.massiveText = text === OWN_CAPTION ? undefined : text;
      controller.navigation.go('moviePreview', smoothly);
    },
    rezeziTextEditor(text) {
      controller.userData.changeRezeziCaption(text);
      controller.dataProvider.setCustomMassiveText(text);
      if (text === OWN_CAPTION) controller.massiveText.changeText();
      controller.rezezi.capture(() => controller.navigation.go('rezeziPreview', smoothly));
    },
  };

  const place = (text: EditableText) => {
    const { position, rotation, color } = controller.userData.data.massiveTextSettings;
    text.position.set(...position);
    fitIntoPicture(text);
    text.rotation.set(...rotation);
    text.color.setRGB(...color);
    text.caret.material.color.setRGB(...color);
    controller._view3dChanged = true;
  };

  const makeField = () => {
    const text = new EditableText({
      controller,
      camera,
      renderRegion: controller.renderRegionRightFramedSquare,
      text: 'TEST',
      defaultText: OWN_CAPTION,
      enforceDefaultText: mobile,
      upperCase: true,
      useDialogToEdit: mobile,
      align: 'left',
      pivot: { x: 0, y: 0 },
      size: 80,
      width: (mobile ? LINE_WIDTH.phone : LINE_WIDTH.desktop) * LINE_STRETCH,
      color: 0xffffff,
      sdf: true,
      smooth: 1 / 600,
    });
    if (switchKeyboard) text.externalKeyboardStateControllerMethod = switchKeyboard;
    text.setConfirmCallback((written) =>
      uses[controller.navigation.getCurrentSectionName() ?? '']?.(written),
    );
    place(text);
    text.onTextChangeSignal.add(() => place(text));
    controller.onEnterFrameSignal.add(() => {
      if (text.parent && text.changed()) controller._view3dChanged = true;
    });
    time.setTimeout(() => controller.renderOnce(), FIRST_DRAWING);
    return text;
  };

  const getTextField = () => {
    field ??= makeField();
    return field;
  };

  controller.massiveText = {
    changeText(text = '') {
      if (text === caption) return;
      caption = text;
      const shown = getTextField();
      if (!text) shown.removeFromParent();
      else if (!shown.parent) camera.add(shown);
      shown.setText(text);
      controller._view3dChanged = true;
    },
    setEditability(editable) {
      if (!editable) {
        field?.setEditability(false);
        return;
      }
      const text = getTextField();
      text.setEditability(true);
      text.duringOverOnSelect(0, 0);
    },
    confirm: () => field?.confirm(),
    getText: () => caption,
    getTextField,
    setExternalKeyboardStateControllerMethod(method) {
      switchKeyboard = method;
      if (field) field.externalKeyboardStateControllerMethod = method;
    },
    setVisible(visible) {
      if (!field) return;
      field.visible = visible;
      controller._view3dChanged = true;
    },
    onMassiveTextSettingsChange() {
      if (field) place(field);
    },
  };
}
