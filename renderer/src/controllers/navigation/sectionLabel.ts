import { capitalizeFirstLetter } from '../../util/text-case';

/** What a section is called when the user is told what it needs. */
export function sectionLabel(name: string): string {
  if (name === 'gameWinsLosses') return 'Wins/Losses';
  let label = name;
  if (label.includes('UiFull')) label = label.replace('UiFull', '');
  else if (label.includes('Ui')) label = label.replace('Ui', '');
  else if (label.includes('gifMaker')) label = label.replace('gifMaker', 'Gif Maker');
  else label = label.replace('game', '');
  return capitalizeFirstLetter(label.replace(/(?<!^|\s)[A-Z]/g, ' $&'));
}
