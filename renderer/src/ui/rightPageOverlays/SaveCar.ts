import { smoothly } from '../../util/smoothly';
import type { InputField } from '../SideBar/common/InputField';
import { InstructionLabel } from '../SideBar/common/InstructionLabel';
import { LabelledCheckBox } from '../SideBar/common/LabelledCheckBox';
import { type FormAnswer, FormPage } from './FormPage';
import type { PageOptions } from './PageBase';
import { spacer } from './spacer';

const ROW_HEIGHT = 40;
const ROW_MARGIN = 5;

/** Gives the car its name, and says who else may see and change it. */
export class SaveCar extends FormPage {
  readonly inputFieldEnterAName: InputField;
  private readonly displayInCommunity: LabelledCheckBox;
  private readonly share: LabelledCheckBox;
  /** Of the car whose name stands in the field. */
  private parts?: object;

  constructor(options: PageOptions) {
    const { controller } = options;
    // Level with the lowest button of the side bar.
    const marginBottom = controller.sideBar.margin.x;
    super({
      ...options,
      submitText: 'SAVE YOUR TALVINO',
      submitPaddingX: 30,
      submitRow: { marginTop: ROW_MARGIN, marginBottom, height: ROW_HEIGHT + ROW_MARGIN + marginBottom },
    });
    this.add(spacer(20, 50));
    this.add(
      new InstructionLabel({
        text: 'It should be a minimum of 3 characters and a maximum of 30. It should also make others weep.',
        align: 'left',
        pivot: { x: 0, y: 0.5 },
      }),
    );
    this.inputFieldEnterAName = this.addField('Enter A Name');
    this.add(spacer(40, 100));
    this.displayInCommunity = this.addCheckBox('Display my Talvino in the community');
    this.share = this.addCheckBox(
      'Do you feel generous enough to let someone else start customizing from your talvino?',
    );
    this.add(spacer(2000, 0.01));
    this.add(this.submitRow);

    const { userData } = controller;
    userData.listenToCarName((name) => this.inputFieldEnterAName.changeText(name));
    // The store hears of every tick, so that the next car's settings replace it.
    this.displayInCommunity.onValueChangedSignal.add((isOn) =>
      userData.changeCarDisplayInCommunity(Boolean(isOn)),
    );
    this.share.onValueChangedSignal.add((isOn) => userData.changeCarShareCar(Boolean(isOn)));
    userData.listenToCarDisplayInCommunity((isOn) => this.displayInCommunity.setValue(isOn));
    userData.listenToCarShareCar((isOn) => this.share.setValue(isOn));
  }

  /** A name that was typed and not saved stays until there is another car, also when that has none either. */
  override reset(): void {
    super.reset();
    const { Renderer, userData } = this.controller;
    const parts = Renderer.currentCar?.parts;
    if (parts === this.parts) return;
    this.parts = parts;
    this.inputFieldEnterAName.changeText(userData.data.carName);
  }

  protected send({ enterAName = '' }: Record<string, string>, answer: FormAnswer): void {
    this.controller.dataProvider.submitCurrentCarSettings(
      {
        enterAName,
        displayCarInCommunity: Boolean(this.displayInCommunity.getValue()),
        shareCar: Boolean(this.share.getValue()),
      },
      answer,
    );
  }

  protected onSuccess(): void {
    this.controller.navigation.goOn(smoothly);
  }

  private addCheckBox(labelText: string): LabelledCheckBox {
    const box = new LabelledCheckBox({
      labelText,
      align: 'left',
      fontSize: 10,
      weight: 'light',
      spacingBetweenCheckBoxAndLabel: 16,
      marginTop: 15,
      marginBottom: 15,
    });
    this.add(box);
    return box;
  }
}
