/*
 * Polls the current section, loads the matching design picture and lets it pulse over the app.
 * refresh runs in a loop of its own, timed by an animation value that nothing displays, and swaps
 * the texture; the frame signal drives fade, which sets the opacity. The two meet in the layer's
 * material: while it has no map, fade keeps the opacity at zero.
 */
import { createPixelCamera, resizePixelCamera } from '@talvino/engine';
import { time } from '@talvino/time';
import { type MeshBasicMaterial, Scene } from 'three';
import { RenderPass } from '../../render/RenderPass';
import { GsapValue } from '../../ui/controllers/GsapValue';
import { ImageLayer } from '../../ui/meshes/Sprite';
import { onEnterFrameVisibleAndChangedMixin } from '../../util/onEnterFrameVisibleAndChangedMixin';
import { threeLoadTexture } from '../../util/three-load-texture';
import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    /** Only with "pixelPush" in the address. */
    pixelPush?: DebugPixelPushingController;
  }
}

/** The designers' picture of each screen. */
const PICTURES: Record<string, string> = {
  disclaimer: '0___concent_screen',
  dashboard: '1___customizer___dashboard_menu',
  customizer: '2___customizer_view',
  gameSplash: '3___game___landing_page',
  gameDashboard: '4___game___dashboard',
  gameGarage: '5___game___garage',
  gameCarSummary: '5___game___home_page',
  gameplay: '11___mile_race',
  splashDebugGameMessage: '20___game___end_screen___challenge_mode___win',
  gameResultSinglePlayer: '22___game___result_screen___one_player',
  gameResultSinglePlayerSignedIn: '22___game___result_screen___one_player',
  gameResultVSChallenge: '23___game___result_screen___challenge_mode',
  gamePostChallenge: '24___place_bet___send_challenge',
  gamePostChallengeEmail: '25___challenge_by_email',
  gameLeaderboard: '26___leaderboard___instructions',
  gameLeaderboards: '27___leaderboard',
  gameBadges: '28___badges',
  gameWinsLosses: '29___wins_losses',
  gameWinsLossesItem: '31___race_detailed_view___second_version',
  gameCarUpgrades: '32___upgrades',
  gamePartSummary: '35___category_part',
  gameVSChallenge: 'talvino_challenge_notifications_igv002',
  gifMaker: '1_Choose_Environment',
  community: '5___game___garage',
};

const PULSE = 0.002;
const MOST_OPAQUE = 0.8;

/** Lays the design of the current screen over the app, so that the two can be compared. */
export class DebugPixelPushingController {
  private readonly layer = new ImageLayer();
  private readonly clock = new GsapValue();
  /**
   * Paths that would not load; they are not requested again as long as this object lives.
   */
  private readonly failed = new Set<string>();
  private size = { width: 640, height: 320 };
  private lastPath?: string;
  /**
   * Allows one load at a time. A section change during a load is passed over at first, but
   * lastPath still holds the older path, so a later round notices it.
   */
  private isLoading = false;

  constructor(private readonly controller: ViewsAndUI) {
    const { renderRegionFull: region } = controller;
    const scene = onEnterFrameVisibleAndChangedMixin(new Scene());
    const camera = createPixelCamera(region.width, region.height);
    scene.add(camera, this.layer);
    this.layer.setAnimationValue(1);
    controller.onEnterFrameSignal.add(() => {
      scene.onEnterFrame();
      this.fade();
    });
    region.listenForChange((_x, _y, width, height) => {
      this.size = { width, height };
      resizePixelCamera(camera, width, height);
      this.layer.position.set(width / 2, height / 2, 0);
      this.layer.scale.set(width, -height, 1);
    });
    controller.setDebugRenderPass(new RenderPass({ scene, camera, region, clearColor: false }));
    this.refresh();
  }

  private readonly refresh = (): void => {
    // The timer is started again before anything can return early; otherwise the loop would end at
    // the first unchanged path.
    this.clock.setValue(0);
    this.clock.show(this.refresh);
    const path = this.getPath();
    if (this.isLoading || path === this.lastPath) return;
    this.lastPath = path;
    if (!path || this.failed.has(path)) {
      this.showPicture();
      return;
    }
    this.isLoading = true;
    threeLoadTexture(path, (error, texture) => {
      this.isLoading = false;
      if (error) this.failed.add(path);
      this.showPicture(texture);
    });
  };

  /**
   * The size is part of the path, so a resized region leads to another picture: dashboard at 640
   * by 320 gives pixelPush/640x320/1___customizer___dashboard_menu.png under the assets. Sections
   * without a picture give undefined.
   */
  private getPath(): string | undefined {
    const name = PICTURES[this.controller.navigation.getCurrentSectionName() ?? ''];
    const { width, height } = this.size;
    return name && `${this.controller.paths.assets}pixelPush/${width}x${height}/${name}.png`;
  }

  /**
   * Disposes of the texture before. needsUpdate is required because three.js compiles a material
   * differently with and without a map.
   */
  private showPicture(texture?: MeshBasicMaterial['map']): void {
    const material = this.layer.material as MeshBasicMaterial;
    material.map?.dispose();
    material.map = texture ?? null;
    material.needsUpdate = true;
  }

  private fade(): void {
    const material = this.layer.material as MeshBasicMaterial;
    // The sine plus 0.5 runs from -0.5 to 1.5 and is cut to 0 to 0.8: the app stands alone for a
    // third of each wave, and while the sine is above 0.3 the picture stays at its strongest.
    const wave = Math.min(MOST_OPAQUE, Math.max(0, Math.sin(time.now() * PULSE) + 0.5));
    const opacity = material.map ? wave : 0;
    // On the flat stretches of the wave the layer is not marked as changed.
    if (opacity === material.opacity) return;
    material.opacity = opacity;
    this.layer._changed = true;
  }
}
