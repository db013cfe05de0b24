/*
 * Checks the order of steps when a car is saved, and when the user is warned before a car is lost.
 * The saving cases run against a fake controller whose callbacks answer at once, so the whole
 * course is recorded by the time the call returns. The warning test uses a controlled clock
 * instead, because the answer depends on the time since the last warning.
 */
import { expect, test, vi } from 'vitest';
import { useTestTime } from '../../testing/time';
import type { ViewsAndUI } from '../ViewsAndUI';
import { SaveCarControllerDecorator } from './SaveCarControllerDecorator';

interface Case {
  car: { id: number | '' };
  /**
   * The error with which the login check answers; left out, the check passes.
   */
  need?: string;
  isSomeoneElses?: boolean;
  saveError?: string;
}

function save({ car, need, isSomeoneElses = false, saveError }: Case) {
  const steps: string[] = [];
  const note = (step: string) => () => void steps.push(step);
  const controller = {
    Renderer: { currentCar: car },
    analytics: { data: { customizer: {} } },
    pleaseWait: { show: note('wait'), hide: note('go on') },
    needs: { check: (_n: string, _p: string, done: (error?: string) => void) => done(need) },
    alert: vi.fn(),
    changeFocusAndView: vi.fn(),
    navigation: { go: (name: string, done?: () => void) => steps.push(done ? name : `${name} at once`) },
    dataProvider: {
      isCurrentCarSomeoneElses: () => isSomeoneElses,
      saveCurrentCar(done: (error?: string) => void) {
        steps.push('save');
        done(saveError);
      },
      // The picture fails: the car is saved all the same.
      saveRenderOfCurrentCarToImage: (done: (error?: string) => void) => done('no picture'),
    },
  } as unknown as ViewsAndUI;
  SaveCarControllerDecorator(controller);
  controller.saveCurrentCar((failure) => steps.push(`answer: ${failure}`));
  return steps;
}

// Every case begins with 'wait', so the table lists only what follows. A navigation without a
// callback would be noted with 'at once' and fail the comparison.
test.each<[name: string, given: Case, steps: string[]]>([
  ['one’s own', { car: { id: 5 } }, ['save', 'go on', 'answer: undefined', 'customizer']],
  ['refused', { car: { id: 5 }, saveError: 'No.' }, ['save', 'go on', 'answer: No.']],
  ['logged out', { car: { id: 5 }, need: 'Log in.' }, ['go on', 'answer: Log in.']],
  ['new', { car: { id: '' } }, ['editCar', 'go on', 'answer: Your car is new and must be given a name.']],
  [
    'someone else’s',
    { car: { id: 5 }, isSomeoneElses: true },
    ['editCar', 'go on', 'answer: Your should rename this car to make it your own.'],
  ],
])('saving a car: %s', (_name, given, steps) => expect(save(given)).toEqual(['wait', ...steps]));

const clock = useTestTime();

test('each car that would be lost has a warning of its own, and another one when it was changed', () => {
  const alert = vi.fn();
  // Each call makes a new parts object, by which two cars of the same paint are told apart.
  const createCar = (paint: string) => ({ name: '', parts: { current: { colors: { slug: paint } } } });
  const Renderer = { currentCar: createCar('red') };
  const controller = { Renderer, alert } as unknown as ViewsAndUI;
  SaveCarControllerDecorator(controller);
  const isLost = () => {
    // One second lies past the 500 milliseconds that count as a double tap, and well within the
    // minute for which a warning is remembered.
    clock.advance(1000);
    return controller.mayLoseCar();
  };
  // A second tap at once is none after the warning.
  expect([isLost(), controller.mayLoseCar(), isLost()]).toEqual([false, false, true]);
  // It was not lost after all, as behind the login that the garage asks for.
  expect([isLost(), isLost()]).toEqual([false, true]);
  // The parts object stays the same here and only its look changes, which is enough to call for a
  // new warning.
  Renderer.currentCar.parts.current.colors.slug = 'blue';
  expect([isLost(), isLost()]).toEqual([false, true]);
  // Now the look stays blue but the parts object is another, so the earlier warning does not carry
  // over.
  Renderer.currentCar = createCar('blue');
  expect([isLost(), isLost()]).toEqual([false, true]);
  // One warning for each pair that began with false; the quick second tap added none.
  expect(alert).toHaveBeenCalledTimes(4);
  // A warning of long ago counts no more.
  clock.advance(60_000);
  expect([isLost(), isLost()]).toEqual([false, true]);
});
