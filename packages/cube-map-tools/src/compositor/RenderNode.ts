/*
 * Renders a shader's result into the six faces of a cube target. `RenderNode` puts its material on
 * a box round a cube camera and listens to its inputs. Each signal renders once and is passed on,
 * so a node with two inputs renders for each of them. The target is made once, so `texture` stays
 * the same object across updates, and the nodes after it can hold on to it.
 */
import { Signal } from '@talvino/signal';
import {
  BoxGeometry,
  CubeCamera,
  type CubeTexture,
  Mesh,
  type Object3D,
  Scene,
  type ShaderMaterial,
  type TextureDataType,
  WebGLCubeRenderTarget,
  type WebGLRenderer,
} from 'three';
import { type CubeNode, compositorSettings, requireInput } from './CubeNode';
import { createMaterial, type OperationName } from './materials';

const FACE_SIZE = 256;
const NEAR = 0.1;

/** Draws what stands round the middle of a scene into a cube map. */
export class CubeRenderer {
  readonly target: WebGLCubeRenderTarget;
  private readonly scene = new Scene();
  private readonly camera: CubeCamera;

  constructor(
    private readonly renderer: WebGLRenderer,
    surroundings: Object3D,
    far: number,
    type: TextureDataType = compositorSettings.textureType,
  ) {
    this.target = new WebGLCubeRenderTarget(FACE_SIZE, { type });
    this.camera = new CubeCamera(NEAR, far, this.target);
    this.scene.add(surroundings, this.camera);
  }

  render(): void {
    this.camera.update(this.renderer, this.scene);
  }
}

/** Makes a cube map out of one or two others, anew whenever one of these changes. */
export class RenderNode implements CubeNode {
  readonly updateSignal = new Signal();
  readonly material: ShaderMaterial;
  /** Off while another node says when to render. */
  automaticUpdate = true;
  readonly cube: CubeRenderer;

  constructor(
    renderer: WebGLRenderer,
    operation: OperationName,
    private input: CubeNode,
    other?: CubeNode,
    options?: Record<string, number | undefined>,
  ) {
    requireInput(input).updateSignal.add(this.update);
    other?.updateSignal.add(this.update);
    this.material = createMaterial(operation, [input.texture, other?.texture], options);
    // Left undefined, the type falls back to `textureType` through the default parameter of
    // `CubeRenderer`.
    const type = operation === 'DecodeFakeHdri' ? compositorSettings.type : undefined;
    // The box's sides are 0.5 away from the camera and its corners 0.87, so it lies between near
    // 0.1 and far 2.
    this.cube = new CubeRenderer(renderer, new Mesh(new BoxGeometry(1, 1, 1), this.material), 2, type);
  }

  get texture(): CubeTexture {
    return this.cube.target.texture;
  }

  /** Takes another first cube. */
  setInput(input: CubeNode): void {
    this.input.updateSignal.remove(this.update);
    this.input = requireInput(input);
    // The material holds the texture, not the node, so it has to be told as well.
    this.material.uniforms.cubeMap!.value = input.texture;
    input.updateSignal.add(this.update);
  }

  readonly update = (force?: boolean): void => {
    if (!this.automaticUpdate && !force) return;
    this.cube.render();
    this.updateSignal.dispatch();
  };
}
