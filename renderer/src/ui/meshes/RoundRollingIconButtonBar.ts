/*
 * Turns a record of named button descriptions into a row of round buttons. Each entry becomes a
 * button with its own stretch of the bar's animation, and the finished buttons go to the base
 * class, which supplies the hit areas for the hit tester made here. The bar's animation value
 * switches that tester on and off, and a resize places the row near the bottom of the region.
 */
import type { Camera, Color } from 'three';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import type { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import { InteractiveRegionButtonHitTester2 } from '../controllers/InteractiveRegionButtonHitTester2';
import { ButtonBar2, type ButtonBar2Options } from './ButtonBar';
import { RollingQuadSprite, type RollingQuadSpriteOptions } from './RollingQuadSprite';
import {
  type ButtonIcon,
  type DiscOptions,
  type RoundButtonOptions,
  RoundRollingIconButton3,
} from './RoundRollingIconButton';
import type { TextOptions } from './Text';

export interface RoundButtonData extends Omit<RoundButtonOptions, 'icon'> {
  /** A picture, or the name of a sprite. */
  icon: string | ButtonIcon;
  onSelect?: () => void;
  color?: Color | number;
  omitLabel?: boolean;
}

export interface RoundButtonBarOptions<Name extends string>
  extends Omit<ButtonBar2Options<RoundRollingIconButton3>, 'buttons'> {
  controller: ViewsAndUI;
  renderRegion: InteractiveRenderRegion;
  camera: Camera;
  buttonDatas: Record<Name, RoundButtonData>;
  color?: Color | number;
  dotParams?: DiscOptions;
  rollingSpriteParams?: Partial<RollingQuadSpriteOptions>;
}

/** How far each button's window reaches over those of the next ones. */
const WINDOW = 4;
const BOTTOM = { mobile: 70, desktop: 100 };

function makeButton<Name extends string>(
  name: Name,
  place: number,
  count: number,
  options: RoundButtonBarOptions<Name>,
): RoundRollingIconButton3 {
  const { controller, renderRegion } = options;
  // The icon, omitLabel and onSelect are taken out because they are handled one by one; the rest
  // can then be spread into the button's options.
  const { icon, omitLabel, onSelect, ...data } = options.buttonDatas[name];
  // A button's own colour comes first, then the bar's, then light grey.
  const color = data.color ?? options.color ?? 0xeeeeee;
  const textParams: TextOptions = { color, size: 7, ...data.textParams };
  // The stretches overlap and the last ends exactly at 1. With 3 buttons the delays are 0, 1/6 and
  // 2/6 and each lasts 4/6; a single button takes the whole time. Options spread later win, so a
  // description may set its own timing, while the text and disc options are merged after it.
  const button = new RoundRollingIconButton3({
    timeRemapDelay: place / (count + WINDOW - 1),
    timeRemapDuration: WINDOW / (count + WINDOW - 1),
    renderRegion,
    ...data,
    icon:
      typeof icon === 'string'
        ? new RollingQuadSprite({
            rollAxis: 'x',
            outerWidth: 40,
            rollOffsetX: 0.05,
            rollFade: true,
            color,
            ...options.rollingSpriteParams,
            spriteData: controller.getSpriteData(icon),
          })
        : icon,
    textParams: { ...textParams, text: omitLabel ? undefined : name.toUpperCase() },
    dotParams: {
      radius: 30,
      timeRemapDuration: 0.5,
      timeRemapDelay: 0.15,
      ...options.dotParams,
      ...data.dotParams,
    },
  });
  button.onSelect = onSelect;
  button.name = name;
  return button;
}

/** Round buttons that come one after another, and work from half-way on. */
export class RoundRollingIconButtonBar<
  Name extends string = string,
> extends ButtonBar2<RoundRollingIconButton3> {
  readonly buttonsObject: Record<Name, RoundRollingIconButton3>;
  readonly interactiveHitTester: InteractiveRegionButtonHitTester2;
  readonly controller: ViewsAndUI;

  constructor(options: RoundButtonBarOptions<Name>) {
    // The key order sets the places in the row. Keys that look like whole numbers come first, in
    // rising order, wherever they were written.
    const names = Object.keys(options.buttonDatas) as Name[];
    const buttons = names.map((name, i) => makeButton(name, i, names.length, options));
    super({ ...options, buttons });
    this.buttonsObject = Object.fromEntries(names.map((name, i) => [name, buttons[i]])) as Record<
      Name,
      RoundRollingIconButton3
    >;
    this.controller = options.controller;
    this.interactiveHitTester = new InteractiveRegionButtonHitTester2(
      options.renderRegion,
      options.camera,
      this.hitAreas,
    );
  }

  override animationUpdate(): void {
    super.animationUpdate();
    // The tester is made after the base constructor has run, so an update before that finds none
    // and passes it by.
    this.interactiveHitTester?.setState(this.animationValue.value > 0.5);
  }

  onResize(_x: number, _y: number, width: number, height: number): void {
    // The row is centred and measured up from the lower edge: in a height of 800 it stands at 700
    // on desktop and at 730 on mobile. The depth is kept.
    this.position.set(
      width / 2,
      height - BOTTOM[this.controller.mobile ? 'mobile' : 'desktop'],
      this.position.z,
    );
    this._changed = true;
  }
}
