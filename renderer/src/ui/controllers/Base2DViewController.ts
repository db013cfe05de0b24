/*
 * Keeps a scene of its own for a set of views, with one cover behind them that is shared by all.
 * Showing a view sets the cover by that view's background and has the view manager bring the view
 * in, and the caller's callback waits for both. Changes of the region's size are passed on to the
 * cover and the views. Whoever draws the layer can ask whether it is visible, has changed, or
 * hides what lies behind.
 */
import { type Object3D, type OrthographicCamera, Scene } from 'three';
import type { ViewsAndUI } from '../../controllers/ViewsAndUI';
import { RenderPass } from '../../render/RenderPass';
import { MultiCallback } from '../../util/MultiCallback';
import {
  type LayerScene,
  onEnterFrameVisibleAndChangedMixin,
} from '../../util/onEnterFrameVisibleAndChangedMixin';
import { smoothly } from '../../util/smoothly';
import { capitalizeFirstLetter } from '../../util/text-case';
import { colors } from '../colors';
import { OpaqueCover } from '../meshes/Cover';
import { type Done, type GuiAccess, type GuiClasses, GuiManager, type GuiView } from './GuiManager';
import { OVERLAY_PRIORITY } from './hit-testing';

const COVER_DEPTH = -2;

class Controller<Classes extends GuiClasses> {
  readonly scene: LayerScene = onEnterFrameVisibleAndChangedMixin(new Scene());
  /** Between a page's content and the region's edge. */
  readonly margin = { x: 20, y: 24 };
  readonly cover: OpaqueCover;
  readonly renderPass: RenderPass;
  readonly camera: OrthographicCamera;
  readonly guiManager: GuiManager<Classes>;

  constructor(controller: ViewsAndUI, guiClasses: Classes, priority = OVERLAY_PRIORITY) {
    const { renderRegionRight: renderRegion, Renderer } = controller;
    controller.onEnterFrameSignal.add(this.scene.onEnterFrame, this.scene);
    this.cover = new OpaqueCover({
      color: colors.grayLighter,
      animationDuration: 0.7,
      easeIn: 'easeOutExpo',
      easeOut: 'easeInExpo',
    });
    this.cover.position.z = COVER_DEPTH;
    this.scene.add(this.cover);
    // Without clearing the colour, the layer is drawn over what is already there.
    this.renderPass = new RenderPass({ scene: this.scene, region: renderRegion, clearColor: false });
    this.camera = this.renderPass.camera as OrthographicCamera;
    const { margin, camera } = this;
    this.guiManager = new GuiManager<Classes>(this.scene as Object3D, guiClasses, [
      { controller, Renderer, margin, renderRegion, camera, priority },
    ]);
    // A key `page` gives `getPage()` and `showPage()`. The getter passes the key as it is and the
    // other its capitalised form, so the manager's `getByName` has to take both.
    for (const key of Object.keys(guiClasses)) {
      const name = capitalizeFirstLetter(key);
      Object.assign(this, {
        [`get${name}`]: () => this.guiManager.getByName(key),
        [`show${name}`]: (done?: Done, keepState?: boolean) => this.showView(name, done, keepState),
      });
    }
    // Uses the cover and the view manager, so it comes after both are made. For a region of 300 by
    // 200 the cover is put at 300, 100 with a vertical scale of 200, and the views are told 150,
    // 100 as the middle.
    renderRegion.listenForChange((_x, _y, width, height) => {
      this.cover.position.x = width;
      this.cover.position.y = height / 2;
      this.cover.scale.y = height;
      this.cover.setWidth(width);
      this.cover.animationUpdate();
      this.guiManager.onResize(width / 2, height / 2, width, height);
    });
  }

  /**
   * An empty name, null or none at all hides the layer.
   */
  showByName(name?: string | null, done?: Done): void {
    if (name) this.showView(capitalizeFirstLetter(name), done);
    else this.hide(done);
  }

  hide(done?: Done): void {
    // The cover gets a callback only if the caller gave one, so that both parts move or neither
    // does. `done` itself goes to the views alone and does not wait for the cover.
    this.cover.hide(done && smoothly);
    this.guiManager.hide(done);
  }

  isShowing(name?: string | null): boolean {
    return this.guiManager.isShowing(name);
  }

  getCurrent(): GuiView | null {
    return this.guiManager.getCurrent();
  }

  /** What lies behind need not be drawn. */
  isOpaque(): boolean {
    return this.cover.isOpaque();
  }

  isVisible(): boolean {
    return this.scene.isVisible();
  }

  /**
   * Asking uses up the change: a second call gives false until something changes again.
   */
  changed(): boolean {
    return this.scene.changed();
  }

  private showView(name: string, done?: Done, keepState?: boolean): void {
    const both = new MultiCallback(done);
    // Both places are taken before either part starts. Otherwise a cover that is already at rest
    // could report back at once and set off `done` before the view has begun.
    both.reserveMany(2);
    const { bgColor, bgOpacity } = this.guiManager.getByName(name);
    // A view with a `bgOpacity` of 0, or without one, stands without a cover.
    if (bgOpacity) {
      // The colour is set before the cover comes in, as it may still have that of the view before.
      this.cover.changeColor(bgColor, bgOpacity);
      this.cover.show(both.another());
    } else {
      this.cover.hide(both.another());
    }
    this.guiManager.showByName(name, both.another(), keepState);
  }
}

/** A layer over the right region, with a cover behind its views. */
export type Base2DViewController<Classes extends GuiClasses = GuiClasses> = Controller<Classes> &
  GuiAccess<Classes>;

// The constructor makes the functions named for the views.
export const Base2DViewController = Controller as new <Classes extends GuiClasses>(
  controller: ViewsAndUI,
  guiClasses: Classes,
  priority?: number,
) => Base2DViewController<Classes>;
