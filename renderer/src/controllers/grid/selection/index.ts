import type { ViewsAndUI } from '../../ViewsAndUI';
import { accountSelection } from './accountSelection';
import { captureSelection } from './captureSelection';
import { customizerSelection } from './customizerSelection';
import { raceSelection } from './raceSelection';

/** What choosing a cell does, list by list. The model and the phone replace some of these. */
export const selectionMembers = (controller: ViewsAndUI) => ({
  ...customizerSelection(controller),
  ...accountSelection(controller),
  ...raceSelection(controller),
  ...captureSelection(controller),
});

export type SelectionMembers = ReturnType<typeof selectionMembers>;
