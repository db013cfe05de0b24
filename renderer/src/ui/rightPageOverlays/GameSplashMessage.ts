import { time } from '@talvino/time';
import type { Color } from 'three';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { smoothly } from '../../util/smoothly';
import { colors } from '../colors';
import type { Done, ViewOptions } from '../controllers/GuiManager';
import { AnimatedHitTestingObject3D } from '../meshes/AnimatedHitTestingObject3D';
import { AnimatedQuad } from '../meshes/AnimatedQuad';
import { AnimatedTextFadeSlideUp } from '../meshes/AnimatedTextFade';
import { FullRegionInvisibleButton } from '../meshes/FullRegionInvisibleButton';
import { SplashTitle } from './SplashTitle';

export interface SplashMessage {
  svgFile: string;
  svgColor: Color;
  svgPivot: [x: number, y: number];
  /** The section that follows; none leaves it to others to take the message away. */
  nextNav?: string;
  bgOpacity?: number;
  /** Title, line and subtitle stand on their middles, and not at the left edge. */
  isCentered?: boolean;
  /** Where they stand, as shares of the region's height. */
  rows: { title: number; divider: number; subtitle: number };
}

/** Milliseconds until the next section comes by itself. */
const PATIENCE = 2500;
const MARGIN_LEFT = 50;
/** The region's height at which a unit of the drawings is a pixel. */
const IDEAL_HEIGHT = 414;

/** What a race has come to, in large letters. A tap leads on, or a little patience. */
export class GameSplashMessage extends AnimatedHitTestingObject3D {
  readonly bgColor = colors.black;
  readonly bgOpacity: number;
  protected readonly title: SplashTitle;
  protected readonly divider: AnimatedQuad;
  protected readonly subtitle: AnimatedTextFadeSlideUp;
  protected readonly message: SplashMessage;
  private readonly controller: ViewsAndUI;
  private readonly button = new FullRegionInvisibleButton();
  private isTitleReady = false;
  private onTitleReady?: Done;
  private patience?: number;

  constructor(options: ViewOptions, message: SplashMessage) {
    if (!options.controller) throw new Error('You must provide a reference to controller.');
    super(options);
    const { controller } = options;
    const { bgOpacity = 0, isCentered } = message;
    this.controller = controller;
    this.message = message;
    this.bgOpacity = bgOpacity;
    this.title = new SplashTitle({
      ...message,
      assetsPath: controller.paths.assets,
      onReady: () => {
        this.isTitleReady = true;
        this.onTitleReady?.();
      },
    });
    this.divider = new AnimatedQuad({
      width: 30,
      height: 2,
      alignX: isCentered ? 0.5 : 0,
      color: colors.white,
      opacity: 1,
      timeRemapDelay: 0.75,
      timeRemapDuration: 0.25,
    });
    this.subtitle = new AnimatedTextFadeSlideUp({
      size: 12,
      weight: 'light',
      color: colors.white,
      align: isCentered ? 'center' : 'left',
      pivot: { x: isCentered ? 0.5 : 0, y: 0.5 },
      timeRemapDelay: 0.4,
      timeRemapDuration: 0.5,
    });
    this.button.onSelect = () => this.onSelect();
    this.add(this.title, this.divider, this.subtitle, this.button);
    controller.userData.listenToGameSplashMessagePostRaceSubtitle(this.setTextSubtitle);
  }

  readonly setTextSubtitle = (text: string): void => {
    this.subtitle.setText(text);
    this._changed = true;
  };

  /** Calls back when the title has loaded; only the last callback counts. */
  whenReady(callback: Done): void {
    if (this.isTitleReady) callback();
    else this.onTitleReady = callback;
  }

  onSelect(): void {
    this.stopWaiting();
    const { nextNav } = this.message;
    if (nextNav) this.controller.navigation.go(nextNav, smoothly);
  }

  override show(done?: Done): void {
    this.stopWaiting();
    this.patience = time.setTimeout(() => this.onSelect(), PATIENCE);
    this.animationValue.show(done);
  }

  override hide(done?: Done): void {
    this.stopWaiting();
    this.animationValue.hide(done);
  }

  onResize(_x: number, _y: number, width: number, height: number): void {
    this.button.onResize(width, height);
    this.layOut(MARGIN_LEFT, 0, 0.85, height);
  }

  override dispose(): void {
    this.stopWaiting();
    this.controller.userData.stopListeningToGameSplashMessagePostRaceSubtitle(this.setTextSubtitle);
    super.dispose();
  }

  /** The title's left edge may stand beside the others' place; its offset grows with it. */
  protected layOut(x: number, titleOffset: number, titleScale: number, height: number): number {
    const scale = height / IDEAL_HEIGHT;
    const { rows } = this.message;
    this.title.position.set(x + titleOffset * scale, rows.title * height, 0);
    this.title.scale.set(titleScale * scale, titleScale * scale, 1);
    this.divider.position.set(x, rows.divider * height, 0);
    this.subtitle.position.set(x, rows.subtitle * height, 0);
    this._changed = true;
    return scale;
  }

  private stopWaiting(): void {
    if (this.patience !== undefined) time.clearTimeout(this.patience);
    this.patience = undefined;
  }
}
