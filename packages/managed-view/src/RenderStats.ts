/*
 * Lays two small text panels over the page and refills them for each frame. onEnterFrame notes the
 * time and onExitFrame shows what has passed since, so they have to be called in that order around
 * the drawing.
 */
import { time } from '@talvino/time';
import type { WebGLRenderer } from 'three';

function makePanel(corner: Partial<CSSStyleDeclaration>): HTMLElement {
  const panel = document.createElement('pre');
  Object.assign(panel.style, {
    position: 'absolute',
    zIndex: '1',
    margin: '0',
    padding: '4px',
    background: '#000a',
    color: '#fff',
    font: '11px monospace',
    pointerEvents: 'none',
    ...corner,
  });
  document.body.append(panel);
  return panel;
}

/** Shows how long frames take, and what is drawn in them. */
export class RenderStats {
  private readonly frameTime = makePanel({ left: '0', top: '0' });
  private readonly drawn = makePanel({ left: '0', bottom: '0' });
  private enteredAt = 0;

  constructor(private readonly renderer: WebGLRenderer) {}

  onEnterFrame(): void {
    this.enteredAt = time.now();
  }

  onExitFrame(): void {
    // Read after drawing: by default three starts the render counts anew with each render call,
    // while the texture count is a running total.
    const { render, memory } = this.renderer.info;
    this.frameTime.textContent = `${(time.now() - this.enteredAt).toFixed(1)} ms`;
    this.drawn.textContent = `calls ${render.calls}\ntriangles ${render.triangles}\ntextures ${memory.textures}`;
  }
}
