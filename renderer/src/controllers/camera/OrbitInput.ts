interface Turn {
  u: number;
  v: number;
}

/** Frames whose input counts when a finger lets go. */
const HISTORY = 3;
const FRICTION = 0.95;
/** Below these the camera stands still. */
const REST = { u: 0.0005, v: 0.002 };

const strongest = (values: Float64Array) => {
  let found = 0;
  for (const value of values) if (Math.abs(value) > Math.abs(found)) found = value;
  return found;
};

/** Turns of the camera by the user's hand, which go on for a while when it lets go. */
export class OrbitInput {
  readonly velocity: Turn = { u: 0, v: 0 };
  private readonly input: Turn = { u: 0, v: 0 };
  private readonly historyU = new Float64Array(HISTORY);
  private readonly historyV = new Float64Array(HISTORY);
  private next = 0;

  add(u: number, v: number): void {
    this.input.u += u;
    this.input.v += v;
  }

  /** Closes a frame's input; `strength` is how far the camera follows the hand. Answers whether the hand moved. */
  endFrame(strength: number): boolean {
    const hasMoved = this.input.u !== 0 || this.input.v !== 0;
    this.historyU[this.next] = this.input.u * strength;
    this.historyV[this.next] = this.input.v * strength;
    this.next = (this.next + 1) % HISTORY;
    this.input.u = 0;
    this.input.v = 0;
    return hasMoved;
  }

  /** While the hand moves, the camera follows the strongest of the last movements. */
  follow(): Turn {
    this.velocity.u = strongest(this.historyU);
    this.velocity.v = strongest(this.historyV);
    this.historyU.fill(0);
    this.historyV.fill(0);
    return this.velocity;
  }

  isCoasting(): boolean {
    return Math.abs(this.velocity.u) > REST.u || Math.abs(this.velocity.v) > REST.v;
  }

  slowDown(): void {
    this.velocity.u *= FRICTION;
    this.velocity.v *= FRICTION;
  }

  stop(): void {
    this.velocity.u = 0;
    this.velocity.v = 0;
  }
}
