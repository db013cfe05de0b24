/*
 * Builds an on-screen keyboard whose keys are reused from one key set to the next. Choosing a set
 * hides what is on show, then fills the keys, lays them out and shows them again. Filling and
 * layout both walk the set row after row, and the order of the key list is what ties them
 * together. Layout does nothing until a size is given. The hit tester is switched on when the
 * keyboard has fully appeared.
 */
import { time } from '@talvino/time';
import type { Camera } from 'three';
import type { InteractiveRenderRegion } from '../../region/InteractiveRenderRegion';
import { smoothly } from '../../util/smoothly';
import type { HitArea } from '../controllers/button-protocol';
import { InteractiveRegionButtonHitTester2 } from '../controllers/InteractiveRegionButtonHitTester2';
import { type WidgetOptions, withDefaults } from '../controllers/visibility';
import { AnimatedObject3D } from './AnimatedObject3D';
import { AnimatedQuadFade } from './AnimatedQuad';
import { Key } from './Key';

interface KeyRow {
  characters: string;
  /** Shares of the row's free width. */
  paddingStart?: number;
  paddingEnd?: number;
}

const inset = { paddingStart: 0.03, paddingEnd: 0.03 };

export const keySets = {
  textLowerCase: [
    { characters: 'qwertyuiop' },
    { characters: 'asdfghjkl', ...inset },
    { characters: '↑zxcvbnm←' },
    { characters: '☺, .↵' },
  ],
  textUpperCase: [
    { characters: 'QWERTYUIOP' },
    { characters: 'ASDFGHJKL', ...inset },
    { characters: '↑ZXCVBNM←' },
    { characters: '☺, .↵' },
  ],
  numeric: [
    { characters: '1234567890' },
    { characters: '!@#$%+?/', ...inset },
    { characters: '*_"\'()-:←' },
    { characters: '✍;, .=↵' },
  ],
} satisfies Record<string, KeyRow[]>;

export type KeySet = KeyRow[];

const WIDTH_WEIGHTS: Record<string, number> = {
  ' ': 4,
  '↵': 1.3,
  '↑': 1.3,
  '←': 1.3,
  '☺': 1.3,
  '✍': 1.3,
};
const SECOND_SET_DELAY = 2000;

export interface KeyboardOptions extends WidgetOptions {
  camera: Camera;
  renderRegion: InteractiveRenderRegion;
  /** Between keys, between rows and at the edges. */
  spacing?: number;
}

/** Rows of keys on a veil; they appear from the middle outwards. */
export class Keyboard extends AnimatedObject3D {
  readonly keys: Key[] = [];
  /**
   * The hit tester is handed this very array; keys are entered and taken out through its add and
   * remove.
   */
  readonly hitAreas: HitArea[] = [];
  readonly hitTester: InteractiveRegionButtonHitTester2;
  readonly cover: AnimatedQuadFade;
  currentKeySet?: KeySet;
  linesCount = 0;
  lineKeyCounts: number[] = [];
  width = 0;
  height = 0;
  diagonal = 0;
  private readonly spacing: number;

  constructor(options: KeyboardOptions) {
    super(withDefaults(options, { animationDuration: 0.4 }));
    if (!options.camera) throw new Error('You must provide a camera');
    if (!options.renderRegion) throw new Error('You must provide a renderRegion');
    this.spacing = options.spacing ?? 4;
    this.hitTester = new InteractiveRegionButtonHitTester2(
      options.renderRegion,
      options.camera,
      this.hitAreas,
    );
    this.cover = new AnimatedQuadFade({ color: 0x7f7f7f, opacity: 0.5, timeRemapDuration: 0.5 });
    this.cover.position.z = -1;
    this.add(this.cover);
    this.setKeyboard(keySets.textLowerCase);
    time.setTimeout(() => this.setKeyboard(keySets.numeric), SECOND_SET_DELAY);
  }

  setSize(width: number, height: number): void {
    this.width = width;
    this.height = height;
    this.diagonal = Math.hypot(width, height);
    this.cover.scale.set(width, height, 1);
    this.layoutKeys();
  }

  setKeyboard(set: KeySet): void {
    if (set === this.currentKeySet) return;
    // Visible keys must not change their symbols, so the call repeats itself once they are hidden.
    // It relies on the value being 0 by then, or it would hide again.
    if (this.animationValue.value > 0) {
      this.hide(() => this.setKeyboard(set));
      return;
    }
    this.currentKeySet = set;
    this.linesCount = set.length;
    this.lineKeyCounts = set.map(({ characters }) => characters.length);
    let count = 0;
    set.forEach(({ characters }, line) => {
      for (const [index, character] of [...characters].entries()) {
        const key = this.getKey(count++);
        key.line = line;
        key.index = index;
        key.setSymbol(character);
        // Set anew each time, as a reused key would otherwise report the character of its former
        // set.
        key.onSelect = () => this.onKeySelect(character);
      }
    });
    // Going from 34 keys to 33 cuts off the last one, which must leave the scene and the hit
    // tester too.
    for (const key of this.keys.splice(count)) {
      this.remove(key);
      key.dispose();
      this.hitTester.remove(key.hitArea);
    }
    // Comes before showing, because it also sets the delay with which each key appears.
    this.layoutKeys();
    this.show(smoothly);
  }

  getKey(index: number): Key {
    // The index may be at most keys.length, since a new key is appended at the end whatever the
    // index.
    const known = this.keys[index];
    if (known) return known;
    const key = new Key();
    this.keys.push(key);
    this.hitTester.add(key.hitArea);
    this.add(key);
    return key;
  }

  getKeyLineWidthWeights({ characters }: KeyRow): number[] {
    return [...characters].map((character) => WIDTH_WEIGHTS[character] ?? 1);
  }

  onKeySelect(character: string): void {
    console.log(character);
  }

  layoutKeys(): void {
    const { width, height, spacing, linesCount, currentKeySet } = this;
    if (!width || !height || !currentKeySet) return;
    // With height 100, spacing 4 and 4 rows, 5 gaps leave 80, so each row is 20 high.
    const rowHeight = (height - spacing * (linesCount + 1)) / linesCount;
    let count = 0;
    currentKeySet.forEach((row, line) => {
      const { paddingStart = 0, paddingEnd = 0 } = row;
      const weights = this.getKeyLineWidthWeights(row);
      const total = weights.reduce((sum, weight) => sum + weight, 0);
      const free = width - spacing * (weights.length + 1);
      let left = spacing + free * paddingStart;
      for (const weight of weights) {
        const key = this.keys[count++]!;
        const keyWidth = (free * (1 - paddingStart - paddingEnd) * weight) / total;
        // Counted from the middle: at height 100 and spacing 4 the first of 4 rows lies at -36 and
        // the last at 36.
        const y = spacing + line * (rowHeight + spacing) + rowHeight / 2 - height / 2;
        key.setSize(keyWidth, rowHeight);
        key.position.set(left + keyWidth / 2 - width / 2, y, 2 * line + 2);
        // Distance from the middle as a share of the diagonal: at 400 by 100 the space waits 0.09
        // and the q 0.44. The cap keeps delay plus duration within 1.
        const timeRemapDelay = Math.min(0.5, key.position.length() / this.diagonal);
        key.animationValue.initTimeRemap({ timeRemapDelay, timeRemapDuration: 0.5 });
        console.log(line, key.index, timeRemapDelay);
        left += keyWidth + spacing;
      }
    });
    this._changed = true;
  }

  override animationUpdate(): void {
    super.animationUpdate();
    // The hit tester is assigned after super(), hence the ?. for an update that comes earlier.
    this.hitTester?.setState(this.animationValue.value === 1);
  }
}
