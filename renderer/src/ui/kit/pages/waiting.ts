/*
 * Shows layers that cover the whole page, such as waiting signs, covers, curtains and messages,
 * each behind a button. A press makes a new layer for the present size of the page, adds it to the
 * controller's full overlay scene and plays it. When the play is over it calls gone, which takes
 * the layer out again. Most layers use visit for this; the preloader, the curtains and the
 * messages have a course of their own.
 */
import { BOTH_SIDES, makeMaterial } from '@talvino/engine';
import { time } from '@talvino/time';
import { Color, MeshBasicMaterial, type Object3D } from 'three';
import { colors } from '../../colors';
import type { Widget } from '../../controllers/visibility';
import { Cover, OpaqueCover } from '../../meshes/Cover';
import { FlashQuad } from '../../meshes/FlashQuad';
import { MessageBlock } from '../../meshes/MessageBlock';
import { SlotButton } from '../../meshes/SlotButton';
import { CurtainSplitWipe, CurtainWipe } from '../../meshes/waiting/Curtain';
import { NoConnectionIcon } from '../../meshes/waiting/NoConnectionIcon';
import { PleaseWait } from '../../meshes/waiting/PleaseWait';
import { Preloader } from '../../meshes/waiting/Preloader';
import type { KitPageContent, KitTools } from '../KitPage';

type Layer = Object3D & Pick<Widget, 'show' | 'hide'>;
/**
 * Has to call gone when the layer has finished, since nothing else takes the layer out of the
 * scene.
 */
type Play = (gone: () => void) => void;

/** In front of the page. */
const DEPTH = 100;
/**
 * The delay given to time.setTimeout. In visit it starts when show calls back, not at the press,
 * so the time for appearing is not taken from it.
 */
const STAY = 2000;

/** Comes, stays a while, and goes. */
const visit =
  (layer: Layer): Play =>
  (gone) =>
    layer.show(() => time.setTimeout(() => layer.hide(gone), STAY));

/** A button that shows something over the whole page. */
const plays =
  (text: string, make: (tools: KitTools, width: number, height: number) => { layer: Object3D; play: Play }) =>
  (tools: KitTools) => {
    const { controller, renderRegion } = tools;
    const button = new SlotButton({ controller, text });
    button.onSelect = () => {
      // Read at each press, not when the button is made, so a layer fits the page even after a
      // change of size.
      const { width, height } = renderRegion;
      const { layer, play } = make(tools, width, height);
      // An x of 0, as a new three.js object has, counts as not yet placed, and the layer goes to
      // the middle of the page. A layer that sets another x in make keeps its whole position, so
      // it must set y and DEPTH too.
      if (!layer.position.x) layer.position.set(width / 2, height / 2, DEPTH);
      const scene = controller.sceneFullOverlay2d;
      // The layer is in the scene before play starts, so its first frame can be seen.
      scene.add(layer);
      // Each press has its own layer in this closure, so a second press does not make the first
      // one remove the wrong layer. The render comes after the removal, to draw the page once
      // without it.
      play(() => {
        scene.remove(layer);
        controller.renderOnce();
      });
    };
    return button;
  };

export const waiting: KitPageContent = {
  background: 0x303030,
  rows: [
    {
      title: 'WAITING',
      examples: {
        PleaseWait: plays('WAIT', (tools, width, height) => {
          const layer = new PleaseWait({ ...tools, radius: 22 });
          layer.setSize(width, height);
          return { layer, play: visit(layer) };
        }),
        NoConnectionIcon: plays('NO CONNECTION', (tools, width, height) => {
          const layer = new NoConnectionIcon({ ...tools, radius: 22 });
          layer.setSize(width, height);
          return { layer, play: visit(layer) };
        }),
        Preloader: plays('LOAD', (tools, width, height) => {
          const layer = new Preloader(tools);
          layer.setSize(width, height);
          layer.initText();
          const play: Play = (gone) => {
            // The first two arguments are left at undefined to reach the third, where gone is
            // passed.
            layer.open(undefined, undefined, gone);
            // Nothing loads here, so timers stand in for progress: 0.2 after 1000, 0.5 after 1400,
            // 0.8 after 1800 and 1 after 2200.
            for (const [i, progress] of [0.2, 0.5, 0.8, 1].entries())
              time.setTimeout(() => layer.setProgress2(progress), 1000 + 400 * i);
          };
          return { layer, play };
        }),
      },
    },
    {
      title: 'COVERS AND CURTAINS',
      examples: {
        Cover: plays('COVER', (_tools, width, height) => {
          const layer = new Cover({
            material: makeMaterial(MeshBasicMaterial, { ...BOTH_SIDES, color: 0, transparent: true }),
          });
          // The cover is given no size of its own, so its scale stretches it over the page.
          layer.scale.set(width, height, 1);
          return { layer, play: visit(layer) };
        }),
        OpaqueCover: plays('OPAQUE', (_tools, width, height) => {
          const layer = new OpaqueCover({ color: colors.grayLighter });
          // Placed at the right edge and half way up, at (800, 300) for a page of 800 by 600. As x
          // is not 0, plays leaves this position alone.
          layer.position.set(width, height / 2, DEPTH);
          layer.scale.y = height;
          layer.setWidth(width);
          return { layer, play: visit(layer) };
        }),
        CurtainWipe: plays('WIPE', (_tools, width, height) => {
          const layer = new CurtainWipe();
          layer.setSize(width, height);
          // play takes two callbacks; the first has nothing to do here, and the second ends the
          // visit.
          return { layer, play: (gone) => layer.play(() => {}, gone) };
        }),
        CurtainSplitWipe: plays('SPLIT', ({ controller }, width, height) => {
          const layer = new CurtainSplitWipe({ controller });
          layer.setSize(width, height);
          return { layer, play: (gone) => layer.play(() => {}, gone) };
        }),
        FlashQuad: plays('FLASH', (_tools, width, height) => {
          const layer = new FlashQuad();
          layer.onResize(0, 0, width, height);
          return { layer, play: visit(layer) };
        }),
      },
    },
    {
      title: 'MESSAGES',
      examples: {
        MessageBlock: plays('MESSAGE', (_tools, width, height) => {
          const layer = new MessageBlock();
          layer.onResize(0, 0, width, height);
          // Runs as a chain: the first message, a wait, the second message, a wait, then hide. The
          // second is shown without hiding the first, so the change from one message to another
          // can be seen as well.
          const play: Play = (gone) => {
            // Makes new Color objects for each message, so the two entries share none.
            const entry = (message: string, colorBg: number) => ({
              colorBg: new Color(colorBg),
              colorText: new Color(0xffffff),
              messageData: { message },
            });
            layer.showMessage(entry('Zoë is now following you', 0x2e80c9), () =>
              time.setTimeout(
                () =>
                  layer.showMessage(entry('You have won a race', 0xd84315), () =>
                    time.setTimeout(() => layer.hide(gone), STAY),
                  ),
                STAY,
              ),
            );
          };
          return { layer, play };
        }),
      },
    },
  ],
};
