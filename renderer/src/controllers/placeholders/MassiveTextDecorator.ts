import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    massiveText: MassiveText;
  }
}

/** The large caption that stands in pictures and films of the car. */
export interface MassiveText {
  setEditability(editable: boolean): void;
  /** Shows the caption with this text, or takes it away. */
  changeText(text?: string): void;
  getTextField(): { pivot: { x: number; y: number }; align: string; setText(text: string): void };
  onMassiveTextSettingsChange(settings: object): void;
  /** Ends the editing of the caption. */
  confirm(): void;
}

export function MassiveTextDecorator(controller: ViewsAndUI): void {
  const textField = { pivot: { x: 0, y: 0 }, align: 'left', setText() {} };
  controller.massiveText = {
    setEditability() {},
    changeText() {},
    getTextField: () => textField,
    onMassiveTextSettingsChange() {},
    confirm: () => controller.navigation.go('back', () => {}),
  };
}
