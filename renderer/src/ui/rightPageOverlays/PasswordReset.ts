/*
 * Sends an email address to the reset service and, on success, turns the same page into a
 * confirmation. The instructions, the button's text and its action all change then, so reset has
 * to bring back the first state before the page is shown again. Errors from the service are
 * reshaped on the way to the form so that the address field is marked.
 */
import { smoothly } from '../../util/smoothly';
import type { InputField } from '../SideBar/common/InputField';
import { InstructionLabel } from '../SideBar/common/InstructionLabel';
import { type FormAnswer, FormPage } from './FormPage';
import type { PageOptions } from './PageBase';
import { spacer } from './spacer';

const INSTRUCTIONS =
  "It happens to the best of us. To reset your password, enter your email address and we'll send you an email with instructions on how to get back in here.";
const SENT =
  "Look to your inbox in the next few minutes for instruction on how to reset your password. No, no, thank you. We would've missed you.";

/** Sends a letter that leads to a new password; then its button leads back. */
export class PasswordReset extends FormPage {
  private readonly instructions = new InstructionLabel({
    text: INSTRUCTIONS,
    align: 'left',
    pivot: { x: 0, y: 0.5 },
  });
  readonly inputFieldEmailAddress: InputField;

  constructor(options: PageOptions) {
    super({ ...options, submitText: 'RESET' });
    this.add(spacer(20, 50));
    this.add(this.instructions);
    this.add(spacer(20, 100));
    this.inputFieldEmailAddress = this.addField('Email Address', 'email');
    this.add(spacer(2000, 0.01));
    this.add(this.submitRow);
  }

  override reset(): void {
    super.reset();
    // Undoes the text set by onSuccess; the base reset restores the button.
    this.instructions.changeText(INSTRUCTIONS, true);
  }

  /** The next user of the phone must not see the address. */
  forgetEntry(): void {
    this.inputFieldEmailAddress.changeText('');
    this.submitRow.label.changeText(' ');
  }

  /** There is only one field that can be wrong. */
  protected send(data: Record<string, string>, answer: FormAnswer): void {
    this.controller.passwordReset.submitReset({
      data,
      callback: (error) => {
        // The service may answer with a plain string, an object or nothing. 'Too often.' becomes
        // that reason with emailAddress marked, whatever badFields it came with; no reason at all
        // is passed on as undefined, which means success.
        const reason = typeof error === 'string' ? error : error?.reason;
        answer(reason === undefined ? undefined : { reason, badFields: ['emailAddress'] });
      },
    });
  }

  protected onSuccess(): void {
    const { slotButton } = this.submitRow;
    this.instructions.changeText(SENT);
    slotButton.setText('DONE');
    // Replaces the submit action, so another press leads back instead of sending a second request.
    slotButton.onSelect = () => this.controller.navigation.go('back', smoothly);
  }
}
