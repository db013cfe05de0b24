/** Cars stand here until they are taken elsewhere. */
export const FIRST_ENVIRONMENT = 'tarmac';
/** What the lists of surroundings call a real place. */
export const STREET_VIEW_ITEM = 'simpleSphere';
