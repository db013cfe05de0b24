import { Quad } from '../../ui/meshes/Quad';
import { Text } from '../../ui/meshes/Text';
import type { CellData, CellLabels, CellRecord } from '../types';
import { BasicContent } from './BasicContent';
import { whiteSurface } from './whiteSurface';

const BAR = { width: 35, height: 2, gap: 10, depth: 0.5 };
/** A narrower one is not drawn. */
const LEAST_BAR = 0.01;
/** How far the title sinks, as a share of the cell. */
const SINK = 0.15;

/** A picture with its title in the middle. Under the pointer the title sinks, and a short line opens above it. */
export class StandardLabelledContent extends BasicContent {
  private readonly title: Text;
  private readonly bar = new Quad(whiteSurface);
  private rollOver = 0;
  private isShaded = true;

  /** `wrap`: how wide the title may be, as a share of the cell. */
  constructor(
    cell: CellRecord,
    private readonly wrap = 0.75,
  ) {
    super(cell);
    const size = cell.controller.mobile ? 10 : 12;
    this.title = this.addLabel(new Text({ size, weight: 'bold', letterSpacing: 2, depthTest: true }));
    this.bar.position.z = BAR.depth;
    this.add(this.bar);
  }

  override setSize(width: number, height: number): void {
    super.setSize(width, height);
    this.title.setWidth(width * this.wrap);
    this.bar.scale.y = BAR.height / height;
    this.arrange();
  }

  setData({ titleStandsFree = false }: CellData): void {
    this.isShaded = !titleStandsFree;
  }

  override setLabels(texts?: CellLabels): void {
    super.setLabels(texts);
    this.arrange();
  }

  override onRollOverValueChange(value: number): void {
    super.onRollOverValueChange(value);
    this.rollOver = value;
    this.arrange();
  }

  private arrange(): void {
    const { title, bar, width, height, rollOver } = this;
    title.position.y = -SINK * rollOver;
    bar.position.y = (title.height / 2 + BAR.gap) / height;
    bar.scale.x = Math.max(LEAST_BAR, (BAR.width / width) * rollOver);
    bar.visible = title.visible && bar.scale.x > LEAST_BAR;
    if (title.visible && this.isShaded) this.shadeBehind(title, 0, title.position.y);
    else this.picture.removeShade();
  }
}
