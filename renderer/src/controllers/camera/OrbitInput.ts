import { time } from '@talvino/time';

interface Turn {
  u: number;
  v: number;
}

/** Frames whose input counts when a finger lets go. */
const HISTORY = 3;
const FRICTION = 0.95;
/** Milliseconds. */
const WHEEL_HOLD = 100;
/** Below these the camera stands still. */
const REST = { u: 0.0005, v: 0.002 };

const strongest = (values: Float64Array) => {
  let found = 0;
  for (const value of values) if (Math.abs(value) > Math.abs(found)) found = value;
  return found;
};

/** Turns of the camera by the user's hand, which go on for a while when it lets go. */
export class OrbitInput {
  private readonly velocity: Turn = { u: 0, v: 0 };
  private readonly input: Turn = { u: 0, v: 0 };
  private readonly historyU = new Float64Array(HISTORY);
  private readonly historyV = new Float64Array(HISTORY);
  private next = 0;
  private wheelTimer?: number;

  add(u: number, v: number): void {
    this.input.u += u;
    this.input.v += v;
  }

  /** A wheel does not tell that it is let go of: it has stopped when it has been still for a while. */
  holdWheel(): void {
    if (this.wheelTimer !== undefined) time.clearTimeout(this.wheelTimer);
    this.wheelTimer = time.setTimeout(() => {
      this.wheelTimer = undefined;
    }, WHEEL_HOLD);
  }

  /**
   * Turns the camera by a frame's input, or on as the hand has left it, and answers whether it coasts. `strength` is how
   * far the camera follows the hand.
   */
  step(strength: number, isHeld: boolean, turn: (u: number, v: number) => void): boolean {
    const { velocity } = this;
    // A quick finger has come and gone within one frame of a slow phone.
    const hasMoved = this.endFrame(strength);
    if (hasMoved || isHeld || this.wheelTimer !== undefined) {
      this.follow();
      turn(velocity.u, velocity.v);
      return false;
    }
    if (Math.abs(velocity.u) <= REST.u && Math.abs(velocity.v) <= REST.v) {
      velocity.u = 0;
      velocity.v = 0;
      return false;
    }
    turn(velocity.u, velocity.v);
    velocity.u *= FRICTION;
    velocity.v *= FRICTION;
    return true;
  }

  private endFrame(strength: number): boolean {
    const { input } = this;
    const hasMoved = input.u !== 0 || input.v !== 0;
    this.historyU[this.next] = input.u * strength;
    this.historyV[this.next] = input.v * strength;
    this.next = (this.next + 1) % HISTORY;
    input.u = 0;
    input.v = 0;
    return hasMoved;
  }

  /** While the hand moves, the camera follows the strongest of the last movements. */
  private follow(): void {
    this.velocity.u = strongest(this.historyU);
    this.velocity.v = strongest(this.historyV);
    this.historyU.fill(0);
    this.historyV.fill(0);
  }
}
