export interface GridLayoutSolverOptions {
  /** Cells wanted on screen. */
  preferredCellCount?: number;
  /** Wanted height / width of a cell. */
  preferredCellAspectRatio?: number;
  scoreWeightCellCount?: number;
  scoreWeightAspectRatio?: number;
  /** How many rows and columns more or fewer than estimated are tried. */
  considerationRange?: number;
}

export interface GridLayout {
  rows: number;
  cols: number;
  cellCount: number;
  score: number;
  cellWidth: number;
  cellHeight: number;
}

/** Cuts a rectangle into rows and columns: enough cells, as few too many as can be, near the wanted shape. */
export class GridLayoutSolver {
  /** How far the grid is scrolled: kept for its owner, never read here. */
  scrollX = 0;
  scrollY = 0;
  private preferredCellCount: number;
  private preferredCellAspectRatio: number;
  private scoreWeightCellCount: number;
  private scoreWeightAspectRatio: number;
  private considerationRange: number;
  private fitAll = true;

  constructor(options: GridLayoutSolverOptions = {}) {
    this.preferredCellCount = options.preferredCellCount || 12;
    this.preferredCellAspectRatio = options.preferredCellAspectRatio || 1;
    this.scoreWeightCellCount = options.scoreWeightCellCount || 1;
    this.scoreWeightAspectRatio = options.scoreWeightAspectRatio || 1;
    this.considerationRange = options.considerationRange || 2;
  }

  solve(rectangle: { width: number; height: number }): GridLayout {
    // A closed side bar or window may leave nothing; every size has a layout all the same.
    const width = Math.max(1, rectangle.width);
    const height = Math.max(1, rectangle.height);
    const range = this.considerationRange;
    const stretch = (height / width / this.preferredCellAspectRatio + 1) / 2;
    const side = Math.ceil(Math.sqrt(this.preferredCellCount));
    const likelyRows = Math.ceil(side * stretch);
    const likelyCols = Math.ceil(side / stretch);

    let best: GridLayout | undefined;
    for (let rows = Math.max(1, likelyRows - range); rows <= likelyRows + range; rows++) {
      for (let cols = Math.max(1, likelyCols - range); cols <= likelyCols + range; cols++) {
        const score = this.rate(rows, cols, height / rows / (width / cols));
        if (best && score <= best.score) continue;
        best = {
          rows,
          cols,
          cellCount: rows * cols,
          score,
          cellWidth: width / cols,
          cellHeight: height / rows,
        };
      }
    }
    return best!;
  }

  setPreferredCellCount(count: number): void {
    this.preferredCellCount = count;
  }

  setPreferredCellAspectRatio(ratio: number): void {
    this.preferredCellAspectRatio = ratio;
  }

  setScoreWeightCellCount(weight: number): void {
    this.scoreWeightCellCount = weight;
  }

  setScoreWeightAspectRatio(weight: number): void {
    this.scoreWeightAspectRatio = weight;
  }

  /** When off, a layout may hold fewer cells than wanted. */
  setFitAll(fitAll: boolean): void {
    this.fitAll = fitAll;
  }

  setConsiderationRange(range: number): void {
    this.considerationRange = range;
  }

  private rate(rows: number, cols: number, aspectRatio: number): number {
    const wanted = this.preferredCellCount;
    const count = rows * cols;
    const countScore = wanted <= count ? wanted / count : this.fitAll ? 0 : count / wanted;
    const aspectScore =
      Math.min(aspectRatio, this.preferredCellAspectRatio) /
      Math.max(aspectRatio, this.preferredCellAspectRatio);
    return countScore * this.scoreWeightCellCount + aspectScore * this.scoreWeightAspectRatio;
  }
}
