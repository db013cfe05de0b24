/*
 * Shows one chosen text with an underline and an arrow, and lets a press swap it for another from
 * a list built on first opening. `press` holds the current press from down to up; the drag and up
 * handlers are attached for that time and ignore other pointers. Dragging moves the highlight,
 * while a release commits the nearest row through changeText and closes the list. While the list
 * is open, further handlers claim touches on it, and isListening keeps them from being added
 * twice.
 */
import { pick } from '@talvino/engine';
import { type Camera, type Color, Vector3 } from 'three';
import type { ViewsAndUI } from '../../../controllers/ViewsAndUI';
import type { InteractiveRenderRegion } from '../../../region/InteractiveRenderRegion';
import { colors } from '../../colors';
import type { ButtonOwner, HitArea } from '../../controllers/button-protocol';
import { eases } from '../../controllers/eases';
import { withDefaults } from '../../controllers/visibility';
import { AnimatedQuad } from '../../meshes/AnimatedQuad';
import { AnimatedTextFade, type AnimatedTextOptions } from '../../meshes/AnimatedTextFade';
import { Arrow2 } from '../../meshes/Arrow';
import { createHitArea } from '../../meshes/createHitArea';
import { DropDownList } from './DropDownList';
import { SlidingText, type SlidingTextOptions } from './SlidingText';

export interface DropDownTextMenuOptions extends SlidingTextOptions {
  controller: ViewsAndUI;
  camera: Camera;
  renderRegion: InteractiveRenderRegion;
  /** To choose from. */
  texts?: readonly string[];
  fontSize?: number;
  color?: Color | number;
  weight?: string;
  letterSpacing?: number;
  /** Of a row of the open list. */
  textHeight?: number;
  arrowSize?: number;
}

interface Press {
  /** Others do not disturb it. */
  pointer?: number;
  startX?: number;
  startY?: number;
  isDrag: boolean;
  /** It has opened the list, and chooses only when it is dragged to a row. */
  opensList: boolean;
}

const WINDOW = { timeRemapDelay: 0.4, timeRemapDuration: 0.6, timeRemapEase: eases.EXPO_OUT };
/** In clip space, squared. */
const DRAG_DISTANCE = 0.02 ** 2;
/** Before buttons hear of the release. */
const PRIORITY = 100;
/** Before the fields that the open list covers. */
const COVER_PRIORITY = 300;

const point = new Vector3();

/**
 * One of several texts. A tap opens the list, and another one chooses; or one press does both, dragged to a row.
 * Owners read `latestText`.
 */
export class DropDownTextMenu extends SlidingText implements ButtonOwner {
  readonly title: AnimatedTextFade;
  readonly underline = new AnimatedQuad({ ...WINDOW, height: 1 });
  readonly arrow: Arrow2;
  readonly hitArea: HitArea;
  readonly texts: readonly string[];
  readonly textHeight: number;
  /** Of the highlighted text; -1 where there is none. */
  activeIndex: number;
  private readonly controller: ViewsAndUI;
  private readonly camera: Camera;
  private readonly renderRegion: InteractiveRenderRegion;
  private readonly textOptions: AnimatedTextOptions;
  private list?: DropDownList;
  private press?: Press;
  private isListening = false;

  constructor(given: DropDownTextMenuOptions) {
    if (!given.camera) throw new Error('You must provide a camera');
    if (!given.renderRegion) throw new Error('You must provide a renderRegion');
    const options = withDefaults(given, {
      text: 'Vimbra',
      texts: ['Vimbra', 'Pelso', 'Duxel'],
      animationDurationIn: 1.5,
      animationDurationOut: 1.5,
    });
    super(options);
    const {
      controller,
      camera,
      renderRegion,
      texts,
      fontSize = 12,
      textHeight = 18,
      arrowSize = 5,
    } = options;
    this.controller = controller;
    this.camera = camera;
    this.renderRegion = renderRegion;
    this.texts = texts;
    this.textHeight = textHeight;
    this.activeIndex = texts.indexOf(this.latestText);
    this.textOptions = {
      size: fontSize,
      color: options.color ?? colors.darkGray,
      weight: options.weight ?? 'light',
      letterSpacing: options.letterSpacing,
      align: 'left',
      pivot: { x: 0, y: 0.5 },
    };
    this.title = new AnimatedTextFade({
      ...this.textOptions,
      text: this.latestText,
      detachedAnimation: true,
    });
    this.title.position.z = 2;
    this.underline.position.y = 1.2 * fontSize;
    this.arrow = new Arrow2({ ...WINDOW, thickness: 0.15, color: colors.black });
    // Its stroke runs half way between its middle and its size.
    this.arrow.scale.setScalar(2 * arrowSize);
    this.arrow.rotation.z = Math.PI / 2;
    // Over the open list, too.
    this.arrow.position.z = 6;
    this.hitArea = createHitArea(this, this.width, textHeight);
    this.container.add(this.title, this.underline, this.arrow, this.hitArea);
    this.animationUpdate();
  }

  getText(): string {
    return this.latestText;
  }

  /**
   * Keeps the highlight in step when an owner sets the text directly; a text that is not in
   * `texts` makes the index -1.
   */
  override changeText(text: string): void {
    super.changeText(text);
    this.highlight(this.texts.indexOf(text));
  }

  setWidth(width: number): void {
    const { title, arrow, hitArea, underline, list, paddingX } = this;
    this.width = width;
    title.setWidth(width);
    arrow.position.x = width / 2 - 2 * paddingX;
    hitArea.scale.x = width + 10;
    underline.setWidth(width);
    list?.setWidth(width);
    this.animationUpdate();
  }

  /**
   * The list is made once and reused. The covering handlers go on before the animation starts, so
   * touches are claimed while it is still unfolding.
   */
  showMenu(): void {
    this.list ??= this.createList();
    this.listenForCovered(true);
    this.list.animateIn();
  }

  closeMenu(): void {
    // The covering handlers come off in the callback, not at once, so a touch on rows that are
    // still going out does not reach what lies beneath.
    this.list?.animateOut(() => this.listenForCovered(false));
  }

  /** A menu that comes back has its list closed. */
  reset(): void {
    // Unlike closeMenu, this drops an unfinished press and stops covering at once, without waiting
    // for an animation.
    this.endPress();
    this.list?.hide();
    this.listenForCovered(false);
  }

  onDown(): void {
    // On mobile onOver comes here too, so a touch that reports both must not begin a second press.
    if (this.press) return;
    this.showMenu();
    this.beginPress(true, this.hitArea.fingerId);
  }

  /** That is how a finger begins. */
  onOver(): void {
    if (this.controller.mobile) this.onDown();
  }

  override animationUpdate(): void {
    super.animationUpdate();
    const { value } = this.animationValue;
    // The title waits for the first 0.4 and slides over the other 0.6: at a product of 0.7 the
    // ease gets (0.7 - 0.4) / 0.6 = 0.5, and up to 0.4 it gets 0.
    this.slideTitle(WINDOW.timeRemapEase(Math.max(0, value * this.textMask.value - 0.4) / 0.6));
  }

  private createList(): DropDownList {
    const { texts, textOptions, textHeight: rowHeight, paddingX } = this;
    const onUpdate = (value: number) => this.followList(value);
    const list = new DropDownList({ texts, textOptions, rowHeight, paddingX, onUpdate });
    this.container.add(list);
    // Width and highlight may have been set before the list existed, so they are replayed here.
    list.setWidth(this.width);
    list.highlight(this.activeIndex);
    return list;
  }

  /** The arrow turns over, and the area to touch grows with the list. */
  private followList(value: number): void {
    const { arrow, hitArea, texts, textHeight } = this;
    // With three rows of 18, `more` reaches 2 * 18 = 36 once the ease is at 1. The area is then 54
    // high and its middle has moved by 18, so it grows downwards while its upper edge stays put.
    const more = eases.EXPO_OUT(value) * (texts.length - 1) * textHeight;
    arrow.rotation.z = Math.PI * (0.5 - eases.QUART_IN_OUT(value));
    hitArea.scale.y = textHeight + more;
    hitArea.position.y = more / 2;
  }

  // --- Choosing

  private beginPress(opensList: boolean, pointer?: number): void {
    this.press = { pointer, isDrag: false, opensList };
    this.renderRegion.onPointerClipSpaceDragSignal.add(this.drag, null, PRIORITY);
    this.renderRegion.onPointerClipSpaceUpSignal.add(this.release, null, PRIORITY);
  }

  private endPress(): void {
    this.press = undefined;
    this.renderRegion.onPointerClipSpaceDragSignal.remove(this.drag, null);
    this.renderRegion.onPointerClipSpaceUpSignal.remove(this.release, null);
  }

  private readonly drag = (x: number, y: number, id: number): void => {
    const { press } = this;
    if (press?.pointer !== id) return;
    // The start is the first drag event, not the down, so that event itself measures a distance of
    // 0.
    press.startX ??= x;
    press.startY ??= y;
    // A move of 0.03 gives 0.0009, more than the limit of 0.0004, and counts as a drag. Once set
    // it stays set, even if the pointer returns to its start.
    press.isDrag ||= (x - press.startX) ** 2 + (y - press.startY) ** 2 > DRAG_DISTANCE;
    if (press.isDrag) this.highlight(this.nearestRow(x, y));
  };

  private readonly release = (x: number, y: number, id: number): void => {
    const { press } = this;
    if (press?.pointer !== id) return;
    this.endPress();
    // A tap that opened the list leaves it open; the next press on it makes the choice.
    if (press.opensList && !press.isDrag) return;
    if (!this.renderRegion.isOnCanvas(x, y)) {
      // Released off the canvas, nothing is chosen: the highlight returns to the current text and
      // the list stays open.
      this.highlight(this.texts.indexOf(this.latestText));
      return;
    }
    this.changeText(this.texts[this.nearestRow(x, y)]!);
    this.closeMenu();
  };

  /**
   * Turns a clip-space point into a row. y is negated before unprojecting, and the index is
   * clamped: with three rows of 18, a local y of 25 gives round(1.39) = 1, and 50 gives 3, cut to
   * 2. A pointer beyond either end thus picks the row at that end.
   */
  private nearestRow(x: number, y: number): number {
    this.container.worldToLocal(point.set(x, -y, 0.5).unproject(this.camera));
    return Math.min(this.texts.length - 1, Math.max(0, Math.round(point.y / this.textHeight)));
  }

  private highlight(index: number): void {
    if (index === this.activeIndex) return;
    this.activeIndex = index;
    this.list?.highlight(index);
  }

  // --- What lies below the open list must not hear of touches on it.

  private listenForCovered(isOn: boolean): void {
    if (isOn === this.isListening) return;
    this.isListening = isOn;
    const { onPointerClipSpaceDownSignal: down, onPointerClipSpaceSelectSignal: select } = this.renderRegion;
    if (isOn) {
      down.add(this.pressOnList, null, COVER_PRIORITY);
      select.add(this.cover, null, COVER_PRIORITY);
    } else {
      down.remove(this.pressOnList, null);
      select.remove(this.cover, null);
    }
  }

  private isOnList(x: number, y: number): boolean {
    return this.visible && pick(x, -y, this.camera, [this.hitArea]).length > 0;
  }

  /**
   * This press begins with opensList false, so a plain tap on a row chooses it on release. A press
   * already under way is kept, but the signal is halted all the same.
   */
  private readonly pressOnList = (x: number, y: number, id: number): void => {
    if (!this.isOnList(x, y)) return;
    this.renderRegion.onPointerClipSpaceDownSignal.halt();
    if (!this.press) this.beginPress(false, id);
  };

  private readonly cover = (x: number, y: number): void => {
    if (this.isOnList(x, y)) this.renderRegion.onPointerClipSpaceSelectSignal.halt();
  };
}
