/*
 * Merges the four groups of lists into one object, in which a later group would win if two had a
 * member of the same name.
 */
import type { ViewsAndUI } from '../../ViewsAndUI';
import { accountLists } from './accountLists';
import { captureLists } from './captureLists';
import { customizerLists } from './customizerLists';
import { raceLists } from './raceLists';

/** What makes the items of each list. */
export const listMembers = (controller: ViewsAndUI) => ({
  ...customizerLists(controller),
  ...accountLists(controller),
  ...raceLists(controller),
  ...captureLists(controller),
});

export type ListMembers = ReturnType<typeof listMembers>;
