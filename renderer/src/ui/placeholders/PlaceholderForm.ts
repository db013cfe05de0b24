/*
 * Builds a form out of editable texts above the buttons of a placeholder screen. The submit button
 * collects the texts with getData and hands them to the form's own submit function, together with
 * a callback that either goes back or shows the error. The base class does the layout and asks
 * this one for the height and the placing of the fields.
 */
import type { Color } from 'three';
import type { FormError } from '../../controllers/account/FormSubmission';
import { makeCamelCase } from '../../util/text-case';
import { colors } from '../colors';
import { EditableText, type EditableTextOptions } from '../meshes/EditableText';
import { type Links, PlaceholderScreen, type ScreenOptions } from './PlaceholderScreen';

type Answer = (error?: FormError | string) => void;

export interface FormDetails {
  title: string;
  fields: { label: string; inputType?: EditableTextOptions['inputType'] }[];
  submitLabel: string;
  submit(controller: ScreenOptions['controller'], data: Record<string, string>, answer: Answer): void;
  links?: Links;
}

const FIELD_HEIGHT = 22;

/** Stands in for a page with inputs: they are plain texts that can be edited. */
export class PlaceholderForm extends PlaceholderScreen {
  readonly bgColor: Color = colors.grayLighter;
  readonly bgOpacity = 1;
  readonly fields: Record<string, EditableText> = {};

  constructor(options: ScreenOptions, { title, fields, submitLabel, submit, links }: FormDetails) {
    super(options, title);
    for (const { label, inputType } of fields) {
      const field = new EditableText({
        ...options,
        text: label,
        defaultText: label,
        inputType,
        size: 12,
        color: 0x404040,
        editable: true,
      });
      // The key under which submit finds the text, so labels within a form must lead to different
      // keys.
      this.fields[makeCamelCase(label)] = field;
      this.add(field);
    }
    const answer: Answer = (error) => {
      // No error, or an empty string, counts as success and leaves the form.
      if (!error) options.controller.navigation.go('back', () => {});
      else options.controller.alert(typeof error === 'string' ? error : error.reason);
    };
    // The links come after the submit button; one with the same label would replace it.
    this.setLinks({
      [submitLabel]: (controller) => submit(controller, this.getData(), answer),
      ...links,
    });
  }

  getData(): Record<string, string> {
    return Object.fromEntries(
      Object.entries(this.fields).map(([key, field]) => {
        const text = field.getText().trim();
        // A field that still shows its label counts as empty.
        return [key, text === field.defaultText ? '' : text];
      }),
    );
  }

  protected override get contentHeight(): number {
    // The fields are set once super has returned, so a call from inside it would find none.
    return Object.keys(this.fields ?? {}).length * FIELD_HEIGHT;
  }

  protected override placeContent(x: number, y: number): void {
    Object.values(this.fields ?? {}).forEach((field, i) => {
      // Centres the fields in rows of 22: three of them stand 11, 33 and 55 below y and take up
      // 66.
      field.position.set(x, y + (i + 0.5) * FIELD_HEIGHT, 1);
    });
  }
}
