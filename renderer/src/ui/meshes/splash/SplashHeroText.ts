/*
 * Stacks an icon, a rule, three lines of text and a second rule, with the texts taken once from
 * userData.data. The lines and rules carry their own delays, whereas the icon is a plain sprite,
 * so animationUpdate derives its opacity from the value of the whole.
 */
import { Vector3 } from 'three';
import type { ViewsAndUI } from '../../../controllers/ViewsAndUI';
import type { PivotedQuad } from '../../2d/quad';
import type { WidgetOptions } from '../../controllers/visibility';
import { AnimatedObject3D } from '../AnimatedObject3D';
import { createLine, createRule, stackUpwards } from './hero-block';

/** The icon is there when so much of the whole has come. */
const ICON_SHOWN = 0.3;

/** What the app says first, under its emblem. Its origin is its lower left corner. */
export class SplashHeroText extends AnimatedObject3D {
  private readonly icon: PivotedQuad;

  constructor(options: WidgetOptions & { controller: ViewsAndUI; userData: ViewsAndUI['userData'] }) {
    super(options);
    const { splashHeroTitle, splashHeroSubtitle, splashHeroDescription } = options.userData.data;
    this.icon = options.controller.createSprite('splash-talvino-icon.png', { pivot: new Vector3(0.5, -0.5) });
    const firstRule = createRule(0.1);
    const title = createLine(splashHeroTitle, 0.2, { size: 30, weight: 'bold' });
    const subtitle = createLine(splashHeroSubtitle, 0.3, { size: 23, weight: 'light' });
    const description = createLine(splashHeroDescription, 0.5, { size: 10, weight: 'semibold' });
    const secondRule = createRule(0.7);
    stackUpwards(
      -12,
      [secondRule, 16],
      [description, 7],
      [subtitle, 7],
      [title, 16],
      [firstRule, 10],
      [this.icon, 0],
    );
    this.add(this.icon, firstRule, title, subtitle, description, secondRule);
    // The icon has just been made, so its opacity is brought in line with the starting value once
    // by hand.
    this.animationUpdate();
  }

  override animationUpdate(): void {
    super.animationUpdate();
    // At 0.15 the opacity is 0.5; from 0.3 on it stays at 1.
    this.icon.opacity = Math.min(1, this.animationValue.value / ICON_SHOWN);
  }
}
