/*
 * Draws small pictures from vector shapes. Each sticker pairs an outline with a paint function;
 * drawSticker first lays a white rim and ground along the outline, then lets paint draw over them,
 * and returns the raw pixels. Shapes use the canvas's 512 units directly, and later ones cover
 * earlier ones, so the order of the calls in paint is part of the picture.
 */
import { createCanvas, Path2D, type SKRSContext2D } from '@napi-rs/canvas';
import type { Pixels } from '../../shared/png';

/** A small picture, 512 units wide and high, with a white rim like a sticker's. */
export interface Sticker {
  outline: Path2D;
  paint(context: SKRSContext2D): void;
}

const SIZE = 512;
/**
 * The stroke is centred on the outline, so just 15 units lie outside it. An outline needs that
 * much room to the edge: the donut ends at 456, its rim at 471 of 512.
 */
const RIM = 30;

/** Closed curves in the notation of SVG. */
const path = (data: string) => new Path2D(data);
const circle = (x: number, y: number, radius: number) => {
  const drawn = new Path2D();
  drawn.arc(x, y, radius, 0, 2 * Math.PI);
  return drawn;
};
const fill = (context: SKRSContext2D, color: string, ...shapes: Path2D[]) => {
  context.fillStyle = color;
  for (const shape of shapes) context.fill(shape);
};
const stroke = (context: SKRSContext2D, color: string, width: number, ...shapes: Path2D[]) => {
  context.strokeStyle = color;
  context.lineWidth = width;
  for (const shape of shapes) context.stroke(shape);
};

const catHead = path(
  'M70 60 Q76 40 96 54 L186 118 Q256 98 326 118 L416 54 Q436 40 442 60 L456 236 Q470 432 256 446 Q42 432 56 236 Z',
);
const innerEars = [path('M100 92 L158 136 L104 196 Z'), path('M412 92 L354 136 L408 196 Z')];
const eyes = [circle(172, 268, 34), circle(340, 268, 34)];
const openPupils = [circle(174, 268, 20), circle(338, 268, 20)];
const closedEyes = [path('M134 274 Q172 236 210 274'), path('M302 274 Q340 236 378 274')];
const catNose = path('M230 316 Q256 304 282 316 Q274 342 256 344 Q238 342 230 316 Z');
const catMouth = path('M256 344 L256 362 M256 362 Q230 398 196 376 M256 362 Q282 398 316 376');
const whiskers = path('M150 330 L40 310 M150 346 L36 356 M362 330 L472 310 M362 346 L476 356');

/**
 * The iris also chooses the eyes: a colour gives open ones, undefined gives closed lids.
 */
const makeCat = (fur: string, marks: string, iris: string | undefined): Sticker => ({
  outline: catHead,
  paint(context) {
    fill(context, fur, catHead);
    context.save();
    // The marks are drawn larger than the head, out to x = 30 and 482, and the clip trims them to
    // its edge. It has to end before the whiskers, which start at x = 40 and 36, outside the head.
    context.clip(catHead);
    fill(
      context,
      marks,
      path('M216 80 L244 190 L256 100 L268 190 L296 80 Z'),
      path('M30 330 L120 350 L30 390 Z'),
    );
    fill(context, marks, path('M482 330 L392 350 L482 390 Z'));
    context.restore();
    fill(context, '#f2a3a8', ...innerEars);
    if (iris) {
      fill(context, iris, ...eyes);
      fill(context, '#1b1a20', ...openPupils);
      fill(context, 'white', circle(182, 258, 7), circle(346, 258, 7));
    } else stroke(context, '#1b1a20', 12, ...closedEyes);
    fill(context, '#e8707c', catNose);
    stroke(context, '#1b1a20', 9, catMouth);
    // The last two digits are the opacity: 99 is 153 of 255, or 60 percent.
    stroke(context, '#1b1a2099', 5, whiskers);
  },
});

const bunTop = path('M66 238 Q66 78 256 78 Q446 78 446 238 Z');
const bunBottom = path('M74 362 L438 362 Q438 434 366 434 L146 434 Q74 434 74 362 Z');
const burger: Sticker = {
  outline: path(
    'M66 238 Q66 78 256 78 Q446 78 446 238 L462 300 L438 362 Q438 434 366 434 L146 434 Q74 434 74 362 L50 300 Z',
  ),
  paint(context) {
    fill(context, '#e09a3e', bunTop, bunBottom);
    // Reaches down to y = 364, 2 units over the lower bun's top edge, so that no white ground
    // shows between them.
    fill(
      context,
      '#5a2d1a',
      path(
        'M62 300 Q62 288 80 288 L432 288 Q450 288 450 300 L450 340 Q450 364 420 364 L92 364 Q62 364 62 340 Z',
      ),
    );
    fill(context, '#f8c93a', path('M64 286 L448 286 L392 318 L340 288 L270 334 L210 288 L140 322 Z'));
    fill(
      context,
      '#63b345',
      path(
        'M52 244 L460 244 Q470 288 430 274 Q400 302 364 276 Q330 304 292 276 Q256 304 220 276 Q182 304 148 276 Q112 302 82 274 Q42 288 52 244 Z',
      ),
    );
    fill(
      context,
      '#fff0cf',
      circle(170, 150, 9),
      circle(240, 118, 9),
      circle(318, 134, 9),
      circle(374, 180, 9),
      circle(278, 178, 9),
      circle(128, 200, 9),
      circle(212, 200, 9),
    );
  },
};

const slice = path('M56 110 Q256 20 456 110 L268 464 Q256 482 244 464 Z');
const pizza: Sticker = {
  outline: slice,
  paint(context) {
    fill(context, '#f6c445', slice);
    // In the middle this arc runs at y = 75, so the stroke covers about 52 to 98. It rises 13
    // units above the slice's own edge at 65, which still lies within the rim.
    stroke(context, '#c9802f', 46, path('M70 116 Q256 34 442 116'));
    fill(context, '#c8382c', circle(188, 182, 38), circle(318, 190, 38), circle(252, 292, 36));
    fill(
      context,
      '#a32a22',
      circle(178, 176, 8),
      circle(204, 196, 8),
      circle(306, 180, 8),
      circle(330, 204, 8),
      circle(246, 282, 8),
      circle(264, 302, 8),
    );
    fill(
      context,
      '#4f8f3a',
      path('M240 150 L274 140 L262 168 Z'),
      path('M196 262 L214 236 L222 266 Z'),
      path('M290 250 L316 262 L288 276 Z'),
    );
  },
};

const SPRINKLES = ['#ffd84a', '#52c7ea', '#ffffff', '#8be07a'];
const donut: Sticker = {
  outline: circle(256, 256, 200),
  paint(context) {
    fill(context, '#d99a55', circle(256, 256, 200));
    fill(
      context,
      '#f36fa5',
      path(
        'M256 74 Q438 70 440 250 Q446 330 396 356 Q372 420 300 414 Q240 452 186 408 Q118 406 108 344 Q62 300 74 240 Q80 76 256 74 Z',
      ),
    );
    for (let i = 0; i < 22; i++) {
      // 2.4 radians are about 137.5 degrees, so neighbours in the loop land far apart and the
      // sprinkles spread without lining up in spokes.
      const angle = i * 2.4;
      const radius = 112 + 40 * Math.sin(i * 1.7);
      // Without the restore at the end of each round, shifts and turns would pile up from one
      // sprinkle to the next.
      context.save();
      context.translate(256 + radius * Math.cos(angle), 250 + radius * Math.sin(angle));
      context.rotate(i * 1.1);
      context.fillStyle = SPRINKLES[i % SPRINKLES.length]!;
      context.fillRect(-15, -4.5, 30, 9);
      context.restore();
    }
    // Comes after the sprinkles to cover ends that reach into the hole: their centres come as near
    // as about 72 units, and each is 15 long to either side.
    fill(context, '#b8783b', circle(256, 256, 68));
    // White paint, not a gap. It sits 4 units lower than the brown disc, which leaves 16 units of
    // brown above and 8 below.
    fill(context, 'white', circle(256, 260, 56));
  },
};

export const cats = [
  makeCat('#f0a04b', '#c9762a', '#7fc45a'),
  makeCat('#5b6472', '#3c434e', undefined),
  makeCat('#f4efe6', '#d8b48a', '#59b4d9'),
];
/**
 * The order sets the file numbers: burger is 1, pizza 2, donut 3.
 */
export const food = [burger, pizza, donut];

/**
 * Taking paint out of its object loses `this`, so a paint function must not use it. It may count
 * on the round joins and caps set here.
 */
export function drawSticker({ outline, paint }: Sticker): Pixels {
  const context = createCanvas(SIZE, SIZE).getContext('2d');
  context.lineJoin = 'round';
  context.lineCap = 'round';
  stroke(context, 'white', RIM, outline);
  fill(context, 'white', outline);
  paint(context);
  const { data } = context.getImageData(0, 0, SIZE, SIZE);
  // What cannot be seen is white, too: black would show through along the rim when the sticker is drawn smaller.
  for (let i = 0; i < data.length; i += 4) if (data[i + 3] === 0) data.fill(255, i, i + 3);
  return { width: SIZE, height: SIZE, data };
}
