export interface DecalDesign {
  name: string;
  /** From where it is laid onto the car. */
  projector: number;
  /** Filled outlines on black, painted in order; `red` is their strength from 0 to 1. */
  paths: { d: string; red?: number }[];
}
