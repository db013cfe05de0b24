/*
 * Repeats one filter by letting two render nodes read each other's cube in turn. A signal from
 * either input starts `update`, which sets the strength of each pass, forces it, and dispatches
 * its own signal once, after the last pass. The operation must have a `blurStrength` uniform.
 */
import { Signal } from '@talvino/signal';
import type { CubeTexture, WebGLRenderer } from 'three';
import { type CubeNode, requireInput } from './CubeNode';
import type { OperationName } from './materials';
import { RenderNode } from './RenderNode';

interface Reach {
  strength: number;
  /** Of the next pass, compared with the last. */
  decay: number;
  iterations: number;
}

/** Runs a filter again and again between two targets, each time with less reach: wide, and still cheap. */
export class PingPong implements CubeNode {
  readonly updateSignal = new Signal();
  private readonly ping: RenderNode;
  private readonly pong: RenderNode;

  constructor(
    renderer: WebGLRenderer,
    operation: OperationName,
    private readonly reach: Reach,
    private readonly input: CubeNode,
    other?: CubeNode,
  ) {
    requireInput(input);
    this.ping = new RenderNode(renderer, operation, input, other);
    this.pong = new RenderNode(renderer, operation, this.ping, other);
    // Each comes to listen to the other, so rendering by themselves they would set each other off
    // without end.
    this.ping.automaticUpdate = false;
    this.pong.automaticUpdate = false;
    input.updateSignal.add(this.update);
    other?.updateSignal.add(this.update);
  }

  get texture(): CubeTexture {
    return this.pong.texture;
  }

  readonly update = (): void => {
    const { ping, pong } = this;
    const { iterations, decay } = this.reach;
    let { strength } = this.reach;
    const pass = (node: RenderNode) => {
      node.material.uniforms.blurStrength!.value = strength;
      node.update(true);
      strength *= decay;
    };
    for (let i = 0; i < iterations; i++) {
      // A run of several iterations leaves ping reading pong, so the first pass has to take the
      // input again.
      ping.setInput(i ? pong : this.input);
      pass(ping);
      pass(pong);
    }
    this.updateSignal.dispatch();
  };
}
