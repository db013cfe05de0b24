/*
 * Shows the editions' names in a row with a bar and ties them to the scrolling list of pictures.
 * The list's scroll position leads: a press on a name merely asks the grid to scroll, and
 * onEnterFrame reads the position back and derives from it the chosen edition, the engine texts
 * and the place of the red bar. The chosen index drives the names' brightness and
 * modelSelectMaskValue. ModelButton joins its showing, its hover and its chosen state in one
 * animationUpdate.
 */
import { timingMakerOverlappedStagger } from '@talvino/tweener';
import type { ViewsAndUI } from '../../../controllers/ViewsAndUI';
import { type ModelInfo, modelInfos } from '../../../modelInfos';
import { smoothly } from '../../../util/smoothly';
import { colors } from '../../colors';
import type { ButtonOwner, HitArea } from '../../controllers/button-protocol';
import { GsapValue } from '../../controllers/GsapValue';
import type { ViewOptions } from '../../controllers/GuiManager';
import { InteractiveRegionButtonHitTester3 } from '../../controllers/InteractiveRegionButtonHitTester3';
import type { WidgetOptions } from '../../controllers/visibility';
import { AnimatedObject3D } from '../AnimatedObject3D';
import { AnimatedQuad } from '../AnimatedQuad';
import { createHitArea } from '../createHitArea';
import { Text } from '../Text';

interface Options extends WidgetOptions, Omit<ViewOptions, 'controller'> {
  grid: Pick<ViewsAndUI['grid'], 'setInteractive' | 'getScrollWholeNumber' | 'scrollToWholeNumber'>;
  userData: ViewsAndUI['userData'];
  /** Is shown while an edition stands still on the screen. */
  modelSelectMaskValue: GsapValue;
  itemWidth?: number;
}

const LABEL_Y = -15;
const RISE = 15;
const PRIORITY = 100;
/** Editions count as chosen while their picture is so near to its place, in views. */
const NEAR = 0.15;
const NONE = -1;

/** An edition's name, which rises under the pointer and shines while it is chosen. */
class ModelButton extends AnimatedObject3D implements ButtonOwner {
  readonly hitArea: HitArea;
  readonly activeValue: GsapValue;
  private readonly overValue: GsapValue;
  private readonly label: Text;

  constructor(
    name: string,
    width: number,
    options: WidgetOptions,
    readonly onSelect: () => void,
  ) {
    super(options);
    // Both values report to the same method, which works out the label anew from all three
    // animations, so none of them overwrites another's share.
    const onUpdate = () => this.animationUpdate();
    this.activeValue = new GsapValue({ durationIn: 0.5, durationOut: 0.5, onUpdate });
    this.overValue = new GsapValue({ durationIn: 0.5, durationOut: 0.5, onUpdate });
    this.label = new Text({ text: name, size: 18, weight: 'regular', pivot: { x: 0.5, y: 1 } });
    // One unit less than the distance between names keeps neighbouring hit areas apart.
    this.hitArea = createHitArea(this, width - 1, 50);
    this.hitArea.position.y = -30;
    this.add(this.label, this.hitArea);
    this.animationUpdate();
  }

  override animationUpdate(): void {
    super.animationUpdate();
    // Once fully shown, a name has opacity 0.5, and 1 when chosen; half way through that change it
    // is 0.5 + 0.5 * 0.5 = 0.75.
    this.label.opacity = this.animationValue.value * (0.5 + 0.5 * this.activeValue.value);
    this.label.position.y = LABEL_Y - RISE * this.overValue.value;
  }

  onOver(): void {
    this.overValue.animateIn();
  }

  onOut(): void {
    this.overValue.animateOut();
  }
}

/** The editions' names over a bar; it scrolls the list of their pictures, and follows it. */
export class CarSelectModelWidget extends AnimatedObject3D {
  /** The edition whose picture stands on the screen, or -1. */
  activeModelIndex = NONE;
  private readonly items: ModelButton[];
  private readonly movingQuad: AnimatedQuad;
  private readonly hitTester: InteractiveRegionButtonHitTester3;
  private readonly itemWidth: number;

  constructor(private readonly options: Options) {
    super(options);
    const { grid, userData, modelSelectMaskValue, renderRegion, camera, itemWidth = 135 } = options;
    // The options are read again while frames run, so a missing one is reported here, where the
    // caller can still be found.
    if (!grid) throw new Error('This widget needs a reference to controller.grid');
    if (!userData) throw new Error('This widget needs a reference to controller.userData');
    if (!modelSelectMaskValue) throw new Error('This widget needs a reference to modelSelectMaskValue');
    this.itemWidth = itemWidth;
    const bar = { alignX: 0, alignY: 1, animationMode: 'scaleY' } as const;
    const width = itemWidth * modelInfos.length;
    const track = new AnimatedQuad({ ...bar, width, height: 4, color: colors.gray, opacity: 0.6 });
    track.position.z = -5;
    this.movingQuad = new AnimatedQuad({
      ...bar,
      width: itemWidth,
      height: 6,
      color: colors.red,
      opacity: 1,
    });
    const { delays, duration } = timingMakerOverlappedStagger(modelInfos.length, 0.5);
    this.items = modelInfos.map((model, i) => {
      const times = { timeRemapDelay: delays[i], timeRemapDuration: duration };
      const item = new ModelButton(model.name, itemWidth, times, () => grid.scrollToWholeNumber(i));
      // The label is centred on its position, so edition 2 stands at 2.5 * 135 = 337.5, the middle
      // of the red bar, which then reaches from 270 to 405.
      item.position.x = (i + 0.5) * itemWidth;
      return item;
    });
    this.hitTester = new InteractiveRegionButtonHitTester3(renderRegion, camera, this.items, PRIORITY);
    this.add(track, this.movingQuad, ...this.items);
  }

  override animationUpdate(): void {
    super.animationUpdate();
    // Names take presses as soon as anything of the widget shows, and stop when the value is back
    // at 0.
    this.hitTester.setState(this.animationValue.value > 0);
  }

  override onEnterFrame(): void {
    const { grid } = this.options;
    // The names alone take touches; every new list is interactive at first.
    grid.setInteractive(false);
    const scroll = grid.getScrollWholeNumber();
    // A scroll of 1.9 chooses edition 2, while 1.8 is 0.2 away and chooses none. Past the ends,
    // say at -1, the index is not in the list.
    const nearest = Math.round(scroll);
    // The list may be drawn beyond its ends.
    const isOnEdition = nearest in this.items && Math.abs(scroll - nearest) < NEAR;
    this.setCarModelIndex(isOnEdition ? nearest : NONE);
    this.describe(modelInfos[this.activeModelIndex]);
    const x = scroll * this.itemWidth;
    // While the list rests, nothing is marked as changed.
    if (x === this.movingQuad.position.x) return;
    this.movingQuad.position.x = x;
    this._changed = true;
  }

  /** Makes an edition the chosen one, or none with -1. */
  setCarModelIndex(index: number): void {
    // onEnterFrame calls this again and again; without the return the animations would be started
    // anew in each frame.
    if (index === this.activeModelIndex) return;
    // With -1 there is no item, and the optional call does nothing.
    this.items[this.activeModelIndex]?.activeValue.animateOut();
    this.items[index]?.activeValue.animateIn();
    this.options.modelSelectMaskValue.changeState(index !== NONE, smoothly);
    this.activeModelIndex = index;
  }

  /** Cars that are loaded meanwhile write the same texts, so each frame looks at them. */
  private describe(model?: ModelInfo): void {
    // Between editions the texts of the last one stay.
    if (!model) return;
    const { userData } = this.options;
    userData.changeCarEngineDescription(model.engineInfo);
    userData.changeCarEngineDescription2(model.engineInfo2);
    userData.changeCarEngineDisclaimer(model.disclaimer);
    userData.changeCarEngineDisclaimer2(model.disclaimer2);
  }
}
