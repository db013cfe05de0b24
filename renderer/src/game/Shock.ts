/**
 * Swings a point about the upright position (x 0, y 1) as the car accelerates, and draws it back
 * with each call. integrate takes no time step, so the pace of the swing depends on how often it
 * is called.
 */
const REST = Math.PI / 2;
/** How far an acceleration throws the pendulum. */
const THROW = 100;

/** A damped pendulum that the car's acceleration swings; the body pitches with it. */
export class Shock {
  x = 0;
  y = 1;
  private angle = 0;
  private angularMomentum = 0;
  private distance = 1;
  private readonly stiffness: number;
  private readonly stiffness2: number;
  private readonly damping: number;
  private readonly reactivity: number;

  constructor(stiffness?: number, stiffness2?: number, damping?: number, reactivity?: number) {
    // With || a 0 also falls back to the default.
    this.stiffness = stiffness || 0.95;
    this.stiffness2 = stiffness2 || 0.8;
    this.damping = damping || 0.99;
    this.reactivity = reactivity || 0.99;
  }

  reset(): void {
    this.x = 0;
    this.y = 1;
    this.angle = 0;
    this.angularMomentum = 0;
    this.distance = 1;
  }

  integrate(acceleration: number): void {
    this.x -= THROW * acceleration;
    const target = Math.atan2(this.y, this.x);
    this.angularMomentum += (target - this.angle) * this.reactivity;
    this.angularMomentum *= this.stiffness;
    this.angle += this.angularMomentum;
    this.distance = Math.sqrt(this.x ** 2 + this.y ** 2);
    // Draws the length towards 1: with 0.8, 1.5 becomes 1.4.
    this.distance = (this.distance - 1) * this.stiffness2 + 1;
    this.angle = (this.angle - REST) * this.damping + REST;
    // The length can exceed 1, so x is clamped; y is not.
    this.x = Math.max(-1, Math.min(1, Math.cos(this.angle) * this.distance));
    this.y = Math.sin(this.angle) * this.distance;
  }
}
