/*
 * Shows a list of labelled choices as pages of buttons in the right render region, in a scene of
 * its own that also holds an opaque cover. `show` fills the list and brings in cover and list
 * together; `view3dCovered` is set on the controller once the cover stands, and `hide` clears it
 * before anything else. Cover and list are kept between showings and follow the changes of the
 * region.
 */
import { Scene } from 'three';
import { RenderPass } from '../../render/RenderPass';
import { colors } from '../../ui/colors';
import { OpaqueCover } from '../../ui/meshes/Cover';
import { type Links, PlaceholderScreen } from '../../ui/placeholders/PlaceholderScreen';
import { onEnterFrameVisibleAndChangedMixin } from '../../util/onEnterFrameVisibleAndChangedMixin';
import { makeRegularForm } from '../../util/text-case';
import type { ViewsAndUI } from '../ViewsAndUI';

type Done = () => void;

interface Entry {
  label: string;
  select(): void;
}

/** So many fit on a phone's screen. */
const PAGE_SIZE = 18;

/** Draws a list as buttons before a background that hides the car. */
export class GridView {
  private readonly scene = onEnterFrameVisibleAndChangedMixin(new Scene());
  private readonly cover = new OpaqueCover({ color: colors.grayLighter, animationDuration: 0.4 });
  private readonly renderPass: RenderPass;
  /** Made when it is first shown: its title needs the fonts. */
  private list?: PlaceholderScreen;

  constructor(private readonly controller: ViewsAndUI) {
    const { renderRegionRight: renderRegion } = controller;
    this.renderPass = new RenderPass({ scene: this.scene, region: renderRegion, clearColor: false });
    this.cover.position.z = -2;
    this.scene.add(this.cover);
    controller.onEnterFrameSignal.add(this.scene.onEnterFrame, this.scene);
    renderRegion.listenForChange((x, y, width, height) => {
      this.cover.position.x = width;
      this.cover.position.y = height / 2;
      this.cover.scale.y = height;
      this.cover.setWidth(width);
      this.cover.animationUpdate();
      // Before the first `show` there is no list to resize; `createList` then gives it the
      // region's size of that moment.
      this.list?.onResize(x, y, width, height);
    });
    controller.setGridRenderPass(this.renderPass);
  }

  isVisible(): boolean {
    return this.scene.isVisible();
  }

  show(title: string, entries: Entry[], done?: Done): void {
    this.list ??= this.createList();
    this.list.title.changeText(makeRegularForm(title).toUpperCase(), !done);
    // Each showing starts at the first page, whatever page was left open before.
    this.showPage(this.list, entries, 0);
    const covered = () => {
      this.controller.view3dCovered = true;
    };
    // With `done` the flag waits for the cover's callback; without it the next line sets the flag
    // at once.
    this.cover.show(done && covered);
    if (!done) covered();
    this.list.show(done);
  }

  hide(done?: Done): void {
    this.controller.view3dCovered = false;
    // The caller's `done` goes to the list alone, or is called below if no list was ever made, so
    // it is not handed on twice.
    this.cover.hide(done && (() => {}));
    if (this.list) this.list.hide(done);
    else done?.();
  }

  private createList(): PlaceholderScreen {
    const { controller, renderPass } = this;
    const { renderRegionRight: renderRegion } = controller;
    const list = new PlaceholderScreen({ controller, renderRegion, camera: renderPass.camera }, '');
    const { x, y, width, height } = renderRegion;
    list.onResize(x, y, width, height);
    this.scene.add(list);
    return list;
  }

  private showPage(list: PlaceholderScreen, entries: Entry[], first: number): void {
    const links: Links = {};
    for (const { label, select } of entries.slice(first, first + PAGE_SIZE)) {
      // Buttons are kept by their label: equal ones need a difference.
      const key = label in links ? `${label} ${Object.keys(links).length}` : label;
      // Three entries named "A" become "A", "A 1" and "A 2", since the number is the count of
      // links so far.
      links[key] = select;
    }
    if (entries.length > PAGE_SIZE) {
      // With 40 entries the pages start at 0, 18 and 36; as 36 + 18 is past the end, the last page
      // leads back to 0.
      const next = first + PAGE_SIZE < entries.length ? first + PAGE_SIZE : 0;
      links['more…'] = () => this.showPage(list, entries, next);
    }
    list.setLinks(links);
  }
}
