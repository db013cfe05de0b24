/*
 * Follows captions from the text field into a film of three stub clips. The one test takes a
 * single field through several confirms, so each step builds on the text, section and clips that
 * the step before left. Navigation is reduced to a variable that `go` sets and `confirm` reads.
 */
import { ManualTime, useTimeSource } from '@talvino/time';
import { afterAll, expect, test } from 'vitest';
import { useTestFonts } from '../../testing/font';
import { createKitController } from '../../ui/kit/createKitController';
import { OWN_CAPTION } from '../data-provider/captions';
import { MassiveTextDecorator } from './MassiveTextDecorator';

useTimeSource(new ManualTime());
afterAll(() => useTimeSource());

test('a written caption goes into the film, and only from its editor', () => {
  useTestFonts();
  const controller = createKitController(false);
  const { userData, view } = controller;
  let section = 'customizer';
  Object.assign(controller, {
    camera: view.camera,
    movieMaker: { clips: ['hood', 'lamps', 'text'].map((name) => ({ name, duration: 1 })) },
    navigation: {
      getCurrentSectionName: () => section,
      go(name: string) {
        section = name;
      },
    },
  });
  MassiveTextDecorator(controller);
  const { massiveText, movieMaker } = controller;
  massiveText.changeText('Write');
  const field = massiveText.getTextField();
  expect([field.parent, field.getText()]).toEqual([view.camera, 'WRITE']);

  field.setText('car goals');
  // Equal to the text last given, so `changeText` returns early and the typed words stay for the
  // confirms below.
  massiveText.changeText('Write');
  massiveText.confirm();
  expect([section, movieMaker.clips[2]?.massiveText]).toEqual(['customizer', undefined]);

  section = 'massiveTextEditor';
  massiveText.confirm();
  expect([section, userData.data.gifMakerCaption]).toEqual(['moviePreview', 'CAR GOALS']);
  expect(movieMaker.clips.map((clip) => clip.massiveText)).toEqual([undefined, undefined, 'CAR GOALS']);

  // The confirm above moved on to the preview, where confirming does nothing; without this step
  // back the clip would keep `CAR GOALS`.
  section = 'massiveTextEditor';
  field.setText(OWN_CAPTION);
  massiveText.confirm();
  expect(movieMaker.clips[2]?.massiveText).toBeUndefined();

  massiveText.changeText();
  expect(field.parent).toBeNull();
});
