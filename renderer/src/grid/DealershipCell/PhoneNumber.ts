import { host } from '@talvino/host/host';
import { InteractiveRegionButtonHitTesterClosest } from '../../ui/controllers/InteractiveRegionButtonHitTesterClosest';
import type { TitleOptions } from '../../ui/SideBar/meshes/BaseTitle';
import { MicroTextButton } from '../../ui/SideBar/meshes/MicroTextButton';
import type { CellRecord } from '../types';

const COUNTRY = '1';

/** The number to dial, or nothing where there is none. */
export function parseNumber(text: string): string | undefined {
  const digits = text.replace(/\D/g, '');
  // Some are written with the country's own digit.
  const number = digits.length === 11 && digits.startsWith(COUNTRY) ? digits.slice(1) : digits;
  return number ? `+${COUNTRY}${number}` : undefined;
}

/** Calls the number when it is tapped. */
export class PhoneNumber extends MicroTextButton {
  private readonly tester: InteractiveRegionButtonHitTesterClosest;

  constructor({ controller, region, camera }: CellRecord, options: TitleOptions) {
    super(options);
    this.tester = new InteractiveRegionButtonHitTesterClosest(region, camera, [this.hitArea]);
    // The list can be moved wherever a finger takes it.
    this.tester.tapsOnly = controller.mobile;
    this.onSelect = () => {
      const number = parseNumber(this.getText());
      if (!number) return;
      host.dial(
        () => console.log('Number Dialed!'),
        (error) => console.error(error),
        number,
        false,
      );
    };
  }

  setEnabled(isOn: boolean): void {
    this.tester.setState(isOn);
  }

  override isEnabled = (): boolean => this.getText() !== '';

  override dispose(): void {
    this.setEnabled(false);
    super.dispose();
  }
}
