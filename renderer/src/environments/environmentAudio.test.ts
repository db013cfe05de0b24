/*
 * Checks which sounds start, fade and are unloaded as places and engines change. The mocked player
 * writes each call to `heard`, and `wait` moves the fade clock by hand, so no real time passes and
 * the order can be compared exactly.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Engine } from '../audio/Engine';
import { tweenerRaf } from '../util/tween-clocks';
import { environmentAudio } from './environmentAudio';

const heard: string[] = [];
vi.mock('howler', () => ({
  Howl: class {
    private readonly name: string;
    constructor({ src }: { src: string[] }) {
      // A loop is named by its folder: `Tarmac/Talvino_Tarmac_Loop_Mix.ogg` gives `Tarmac`.
      this.name = /(\w+?)\/\w+[\w-]*\.ogg$/.exec(src[0]!)![1]!;
    }
    play = (sprite?: string) => heard.push(`play ${sprite ?? this.name}`);
    fade = () => heard.push(`fade ${this.name}`);
    unload = () => heard.push(`unload ${this.name}`);
  },
}));

const wait = (seconds: number) => {
  for (let i = 0; i < seconds * 10; i++) tweenerRaf.tick(100);
};

// The loops outlive a test; three seconds are enough for the two-second fade to end and unload the
// last one.
beforeEach(() => {
  environmentAudio.play(null);
  wait(3);
  heard.length = 0;
});

test('a place that is left for a silent one fades, and nothing else starts meanwhile', () => {
  environmentAudio.play('tarmac');
  environmentAudio.play('tarmac');
  environmentAudio.play(null);
  wait(1);
  // Ignored, because the fade has another second to run.
  environmentAudio.play('city');
  expect(heard).toEqual(['play Tarmac', 'fade Tarmac']);
  wait(1.5);
  environmentAudio.play('city');
  expect(heard.slice(2)).toEqual(['unload Tarmac', 'play City']);
});

test('a place with a sound of its own takes over at once', () => {
  environmentAudio.play('tarmac');
  environmentAudio.play('desert');
  expect(heard).toEqual(['play Tarmac', 'fade Tarmac', 'unload Tarmac', 'play Desert']);
});

test('an engine revs in turn, and begins anew when it was let go', () => {
  const engine = new Engine();
  for (const edition of ['pelso', 'duxel', 'unknown', 'vimbra']) engine.play(edition);
  engine.play('pelso');
  engine.destroy();
  engine.play('pelso');
  // After `destroy` the first rev comes again instead of a following one.
  expect(heard).toEqual([
    'play Vimbra_InitialRev',
    'play Duxel_Rev_1',
    'play Vimbra_InitialRev',
    'play Vimbra_Rev_1',
    'unload Engine',
    'play Vimbra_InitialRev',
  ]);
});
