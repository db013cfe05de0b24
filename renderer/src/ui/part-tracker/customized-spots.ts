import type { ViewsAndUI } from '../../controllers/ViewsAndUI';

/** These spots lead to no part. */
const WITHOUT_PART = ['default', 'rev-engine'];

/** The places of the car that can be changed, and whether the user has changed them. */
export const findPartSpots = ({ hotSpotsData, dataProvider }: ViewsAndUI) =>
  Object.entries(hotSpotsData)
    .filter(([name, { a: isEnabled }]) => isEnabled && !WITHOUT_PART.includes(name))
    .map(([name, data]) => ({ name, data, isCustomized: dataProvider.isPartCustomized(name) }));
