/*
 * Writes the app's small pictures: the sprites, the default portraits, the login icons and the
 * white blanks, with a licence beside them. `files` lists the same paths that `make` writes, so a
 * change to one must be made in the other. What is drawn goes through drawSprite and encodePng,
 * and the portrait gets its grey ground in between.
 */
import { readFileSync } from 'node:fs';
import { createCanvas, ImageData } from '@napi-rs/canvas';
import type { AssetKind } from '../AssetKind';
import { pixelsToJpeg } from '../shared/jpeg';
import { encodePng, type Pixels } from '../shared/png';
import { drawSprite, sprites } from './drawSprite';

const PERSON = 'avatar-default.png';
/** Whoever has no picture is shown as this person, on grey. */
const PORTRAITS = ['mobile/avatar-default.png', 'images/talvino/icon-default-avatar.png'];
const BEHIND_PORTRAIT = '#e9e9e9';

/** Ways to log in, by the sprites that they are drawn like. */
const LOGINS = {
  'images/login/icon-facebook.png': 'icon-facebook.png',
  'images/login/icon-email.png': 'icon-mail.png',
};
const LOGIN_ZOOM = 3;

/** Stand where there is no picture. */
const BLANKS = { png: 'images/white.png', jpg: 'images/white.jpg' };
/**
 * Four bytes of 255 for each of the 16 pixels: white and fully opaque.
 */
const blank: Pixels = { width: 4, height: 4, data: new Uint8Array(4 * 4 * 4).fill(255) };

const LICENCE = 'ui/sprites/LICENCE.txt';
const spriteFile = (name: string) => `ui/sprites/${name}`;

function drawPortrait({ width, height, data }: Pixels): Pixels {
  const person = createCanvas(width, height);
  // putImageData replaces pixels, alpha included, and would wipe out the grey. So the person goes
  // on a canvas of its own, which drawImage then blends over the ground.
  person.getContext('2d').putImageData(new ImageData(new Uint8ClampedArray(data), width, height), 0, 0);
  const context = createCanvas(width, height).getContext('2d');
  context.fillStyle = BEHIND_PORTRAIT;
  context.fillRect(0, 0, width, height);
  context.drawImage(person, 0, 0);
  return { width, height, data: context.getImageData(0, 0, width, height).data };
}

export const icons: AssetKind = {
  name: 'icons',
  stage: 'first',
  module: import.meta.url,
  files: () => [
    LICENCE,
    ...Object.keys(sprites).map(spriteFile),
    ...PORTRAITS,
    ...Object.keys(LOGINS),
    ...Object.values(BLANKS),
  ],
  make(write) {
    write(LICENCE, readFileSync(new URL('LICENCE.txt', import.meta.url)));
    for (const [name, sprite] of Object.entries(sprites)) {
      write(spriteFile(name), encodePng(drawSprite(sprite)));
    }
    const portrait = encodePng(drawPortrait(drawSprite(sprites[PERSON]!)));
    for (const file of PORTRAITS) write(file, portrait);
    for (const [file, name] of Object.entries(LOGINS)) {
      // The zoom draws the paths larger instead of enlarging pixels: a sprite of 20 by 20 comes
      // out sharp at 60 by 60.
      write(file, encodePng(drawSprite(sprites[name]!, LOGIN_ZOOM)));
    }
    write(BLANKS.png, encodePng(blank));
    write(BLANKS.jpg, pixelsToJpeg(blank));
  },
};
