import { PALETTE_SIZE } from './PaletteEntry';

const CYCLES = 100;
/** The samples are visited in strides of a prime that does not divide their number: all of them, well mixed. */
const PRIMES = [499, 491, 487, 503];
const FIRST_RADIUS = PALETTE_SIZE / 8;
/** The share of strength and radius that each cycle takes away. */
const DECAY = 1 / 30;
/** How fast a neuron's share of the samples follows what it wins. */
const SHARE_RATE = 1 / 1024;

/** A line of neurons that learns colours: each sample pulls the neuron that it wins, and those beside it. */
export class TypedNeuQuant {
  /** Red, green and blue of each neuron. At first they are greys, from black to white. */
  private readonly network = Float64Array.from({ length: 3 * PALETTE_SIZE }, (_, k) => Math.floor(k / 3));
  /** Neurons that win often are held back, so that rare colours get one, too. */
  private readonly bias = new Float64Array(PALETTE_SIZE);
  private readonly share = new Float64Array(PALETTE_SIZE).fill(1 / PALETTE_SIZE);

  /** Learns from red, green and blue triplets, and returns the neurons as such. */
  learn(samples: Uint8Array): Uint8Array {
    const count = samples.length / 3;
    const stride = PRIMES.find((prime) => count % prime !== 0) ?? PRIMES[0]!;
    const cycle = Math.max(1, Math.floor(count / CYCLES));
    let strength = 1;
    let radius = FIRST_RADIUS;
    for (let n = 1, at = 0; n <= count; n++, at = (at + stride) % count) {
      const red = samples[3 * at]!;
      const green = samples[3 * at + 1]!;
      const blue = samples[3 * at + 2]!;
      if (n % cycle === 0) {
        strength -= strength * DECAY;
        radius -= radius * DECAY;
      }
      this.pull(
        this.findWinner(red, green, blue),
        Math.max(1, Math.floor(radius)),
        strength,
        red,
        green,
        blue,
      );
    }
    return Uint8Array.from(this.network, Math.round);
  }

  private findWinner(red: number, green: number, blue: number): number {
    const { network, bias, share } = this;
    let nearest = 0;
    let winner = 0;
    let least = Number.POSITIVE_INFINITY;
    let leastBiased = Number.POSITIVE_INFINITY;
    for (let i = 0, k = 0; i < PALETTE_SIZE; i++, k += 3) {
      const distance =
        Math.abs(network[k]! - red) + Math.abs(network[k + 1]! - green) + Math.abs(network[k + 2]! - blue);
      if (distance < least) {
        least = distance;
        nearest = i;
      }
      if (distance - bias[i]! < leastBiased) {
        leastBiased = distance - bias[i]!;
        winner = i;
      }
      bias[i]! += share[i]!;
      share[i]! -= share[i]! * SHARE_RATE;
    }
    bias[nearest]! -= 1;
    share[nearest]! += SHARE_RATE;
    return winner;
  }

  private pull(
    winner: number,
    radius: number,
    strength: number,
    red: number,
    green: number,
    blue: number,
  ): void {
    const { network } = this;
    const end = Math.min(PALETTE_SIZE, winner + radius);
    for (let i = Math.max(0, winner - radius + 1); i < end; i++) {
      const force = strength * (1 - ((i - winner) / radius) ** 2);
      network[3 * i]! += force * (red - network[3 * i]!);
      network[3 * i + 1]! += force * (green - network[3 * i + 1]!);
      network[3 * i + 2]! += force * (blue - network[3 * i + 2]!);
    }
  }
}
