import { Signal } from '@talvino/signal';
import { type CubeTexture, type TextureDataType, UnsignedByteType } from 'three';

/** How exact the compositor works; set it before nodes are made. */
export const compositorSettings: {
  textureType: TextureDataType;
  /** Of decoded cubes, when they need another. */
  type?: TextureDataType;
} = { textureType: UnsignedByteType };

/** Offers a cube map, and says when it has changed. */
export interface CubeNode {
  readonly texture: CubeTexture;
  readonly updateSignal: Signal;
}

export function requireInput(input?: CubeNode): CubeNode {
  if (!input) throw new Error('You must provide a valid input.');
  return input;
}

/** Passes on what another node offers. */
export class PassThrough implements CubeNode {
  readonly updateSignal = new Signal();

  constructor(private readonly node: CubeNode) {
    requireInput(node).updateSignal.add(() => this.updateSignal.dispatch());
  }

  get texture(): CubeTexture {
    return this.node.texture;
  }
}
