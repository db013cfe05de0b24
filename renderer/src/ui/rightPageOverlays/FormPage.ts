import type { FormError } from '../../controllers/account/FormSubmission';
import { smoothly } from '../../util/smoothly';
import { makeCamelCase } from '../../util/text-case';
import { InputField } from '../SideBar/common/InputField';
import {
  SlotButtonAndStatusText,
  type SlotButtonAndStatusTextOptions,
} from '../SideBar/common/SlotButtonAndStatusText';
import type { InputFieldOptions } from '../SideBar/meshes/InputField';
import { PageBase, type PageOptions } from './PageBase';

export type FormAnswer = (error?: FormError | string) => void;

interface FormOptions extends PageOptions {
  submitText: string;
  submitRow?: Partial<SlotButtonAndStatusTextOptions>;
  submitPaddingX?: number;
}

/** A status text of nothing would show its default one. */
const NO_STATUS = ' ';
/** Between a field's text and its line. */
const LINE_DISTANCE = 18;

/** Fields, and the button that sends them; what came of it stands beside the button, and wrong fields are marked. */
export abstract class FormPage extends PageBase {
  /** The page adds it where it wants the button. */
  readonly submitRow: SlotButtonAndStatusText;
  private readonly fields: Record<string, InputField> = {};
  private readonly fieldOptions: Pick<InputFieldOptions, 'controller' | 'camera' | 'renderRegion'>;
  private readonly submitText: string;
  private isPending = false;

  constructor({ submitText, submitRow, submitPaddingX, ...options }: FormOptions) {
    super({ ...options, animationDuration: 0.5 });
    const { controller, camera, renderRegion } = options;
    this.bgOpacity = 1;
    this.submitText = submitText;
    this.fieldOptions = { controller, camera, renderRegion };
    this.submitRow = new SlotButtonAndStatusText({
      height: 70,
      marginTop: 15,
      marginBottom: 15,
      ...submitRow,
      slotButtonParams: { controller, text: submitText, paddingX: submitPaddingX, paddingY: 15 },
      textParams: { text: NO_STATUS, defaultText: NO_STATUS },
    });
    controller.userData.listenToUserLoggedIn((isLoggedIn) => {
      if (!isLoggedIn) this.forgetPasswords();
    });
  }

  override reset(): void {
    super.reset();
    // What went wrong the last time says nothing about this one.
    this.showError();
    const { slotButton } = this.submitRow;
    slotButton.setTextInstant(this.submitText);
    slotButton.onSelect = () => this.submit();
    const [first] = Object.values(this.fields);
    first?.title.setCaretMode(first.title.caretModes.BLINKING);
  }

  /** The text of "Email Address" is sent as `emailAddress`. */
  protected addField(label: string, inputType: InputFieldOptions['inputType'] = 'text'): InputField {
    const field = new InputField({
      ...this.fieldOptions,
      inputType,
      text: label,
      defaultText: label,
      underline: true,
      lineTopPosition: LINE_DISTANCE,
    });
    this.fields[makeCamelCase(label)] = field;
    this.add(field);
    return field;
  }

  /** What was written; nothing where a field still shows its name. */
  protected readFields(): Record<string, string> {
    return Object.fromEntries(
      Object.entries(this.fields).map(([key, field]) => {
        const text = field.getTextIfUnique() ?? '';
        return [key, text.trim() && text];
      }),
    );
  }

  /** Must answer once, whatever happens. */
  protected abstract send(data: Record<string, string>, answer: FormAnswer): void;
  protected abstract onSuccess(): void;

  private submit(): void {
    if (this.isPending) return;
    this.isPending = true;
    const { pleaseWait } = this.controller;
    pleaseWait.show(smoothly);
    this.send(this.readFields(), (error) => {
      this.isPending = false;
      pleaseWait.hide(smoothly);
      this.showError(typeof error === 'string' ? { reason: error, badFields: [] } : error);
      if (error) return;
      this.forgetPasswords();
      this.onSuccess();
    });
  }

  private showError({ reason, badFields }: FormError = { reason: NO_STATUS, badFields: [] }): void {
    this.submitRow.label.changeText(reason);
    for (const [key, { errorValue }] of Object.entries(this.fields))
      errorValue.changeState(badFields.includes(key), smoothly);
  }

  private forgetPasswords(): void {
    for (const field of Object.values(this.fields))
      if (field.title.inputType === 'password') field.changeText('');
  }
}
