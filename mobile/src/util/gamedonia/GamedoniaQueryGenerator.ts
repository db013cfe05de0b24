const escapePattern = (word: string) => word.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');

/** Finds players one of whose names has one of the words in it. */
export function GamedoniaQueryGenerator({ searchTerm }: { searchTerm: string }): string {
  if (!searchTerm) return '{}';
  const words = searchTerm.split(/\s+/).map(escapePattern).join('|');
  const condition = { $regex: words, $options: 'i' };
  return JSON.stringify({ $or: [{ 'profile.nameFirst': condition }, { 'profile.nameLast': condition }] });
}
