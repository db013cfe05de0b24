/*
 * Holds the race categories and makes the lists built from them: one of labels and one of a side's
 * points. Both lists take their rows from the same table in the same order, so an index means the
 * same category in each. The points list starts from the current data and then rewrites single
 * rows as their values change.
 */
import type { VisibilitySettings } from '../../../controllers/visibility';
import { ListWidget, type ListWidgetOptions } from '../../common/ListWidget';
import type { MenuParams } from '../../types';
import type { BarFactoryOptions } from './BarFactoryOptions';

/** What a race is judged by, and how the points for it begin in the user's data. */
export const RACE_CATEGORIES = [
  { label: 'PERFECT LAUNCH', key: 'perfectLaunch' },
  { label: 'SHIFTING', key: 'shifting' },
  { label: 'TOP SPEED', key: 'topSpeed' },
  { label: 'STOPPING DISTANCE', key: 'stoppingDistance' },
] as const;

type Tools = Pick<BarFactoryOptions, 'controller' | 'renderRegion' | 'camera'>;
type Look = Omit<ListWidgetOptions, keyof MenuParams> & VisibilitySettings;

/**
 * Grows text on taller regions, from 1 up to 1.5. A height of 375 gives 0.825 and so stays at 1,
 * 400 gives 1.2, and from 420 on it is 1.5, which makes the labels 12 and the points 22.5.
 */
const scaleFor = ({ renderRegion }: Tools) => Math.max(1, 0.015 * Math.min(100, renderRegion.height - 320));

export const createLabelList = (tools: Tools, look: Look): ListWidget =>
  new ListWidget({
    ...tools,
    margin: { x: 0, y: 0 },
    list: RACE_CATEGORIES.map(({ label }) => label),
    fontSize: 8 * scaleFor(tools),
    ...look,
  });

/** Follows the points of one side. */
export function createPointsList(
  tools: Tools,
  side: 'User' | 'Opponent',
  align: 'left' | 'right',
  look?: Look,
) {
  const { userData } = tools.controller;
  const textOf = (points: number) => `${points} PTS`;
  const list = new ListWidget({
    ...tools,
    margin: { x: 0, y: 0 },
    list: RACE_CATEGORIES.map(({ key }) => textOf(userData.data[`${key}${side}`])),
    fontSize: 15 * scaleFor(tools),
    align,
    pivot: { x: align === 'left' ? 0 : 1, y: 0.65 },
    ...look,
  });
  RACE_CATEGORIES.forEach(({ key }, i) => {
    // Listens per category, so a change rewrites its own row and no other.
    userData.listenTo(`${key}${side}`, (points) => list.updateItem(i, textOf(points)));
  });
  return list;
}
