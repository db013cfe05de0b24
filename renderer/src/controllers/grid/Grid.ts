import { capitalizeFirstLetter, makePascalCase } from '../../util/text-case';
import type { ViewsAndUI } from '../ViewsAndUI';
import { ListStage } from './ListStage';
import { listMembers } from './screens/lists';
import { showMembers } from './screens/showMembers';
import { selectionMembers } from './selection';

type Done = () => void;

/** Screens that sections call by another name. */
const ALIASES: Record<string, string> = { partsEnvironments: 'environments', partsModels: 'models' };

const members = (controller: ViewsAndUI) => ({
  ...listMembers(controller),
  ...showMembers(controller),
  ...selectionMembers(controller),
});

/**
 * Nearly every list of the app. `getData…` makes a list's items, `show…` brings it onto the screen and
 * `onSelectCell…` says what choosing from it does. These members are replaced when the model joins: always call
 * them through `controller.grid`.
 */
export class Grid extends ListStage {
  constructor(controller: ViewsAndUI) {
    super(controller);
    Object.assign(this, members(controller));
  }

  /** Shows the list that a section names; without a name, none. */
  showByName(key: string | null, done?: Done): void {
    if (!key) {
      this.hide(done);
      return;
    }
    const name = ALIASES[key] ?? key;
    const show =
      this.findShowMember(makePascalCase(name)) ?? this.findShowMember(capitalizeFirstLetter(name));
    if (show) {
      show.call(this, done);
      return;
    }
    console.error(`There is no list named ${key}.`);
    done?.();
  }

  /** `hide` under its longer name. */
  hideGrid(...options: Parameters<ListStage['hide']>): void {
    this.hide(...options);
  }

  isInteractive(): boolean {
    return this.input.isInteractive();
  }

  setInteractive(isOn: boolean): void {
    this.isEnabled = isOn;
  }

  getScroll(): number {
    return this.scroll.value;
  }

  setScroll(value: number): void {
    this.scroll.set(value);
  }

  /** How many screens the list has been turned on. */
  getScrollWholeNumber(): number {
    return this.scroll.getWholeNumber();
  }

  scrollToWholeNumber(wholeNumber: number): void {
    this.scroll.turnTo(wholeNumber);
  }

  /** Forgets where a list stood when it was left. */
  clearScroll(name?: string): void {
    if (name) this.scroll.forget(name);
    this.scroll.set(0);
  }

  setCellHighlight(index: number, done?: Done): void {
    this.marks.highlight(index, done);
  }

  setCellPreviewIndex(index: number): void {
    this.marks.preview(index);
  }

  private findShowMember(name: string): ((done?: Done) => void) | undefined {
    return Reflect.get(this as object, `show${name}`);
  }
}

export interface Grid extends ReturnType<typeof members> {}
