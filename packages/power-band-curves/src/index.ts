export { createNormalizedRelationship } from './createNormalizedRelationship';
export { getEcho } from './getEcho';
export { type Anchor, Multi } from './Multi';
export { Ranged } from './Ranged';
export { type Point, UnitBezier } from './UnitBezier';
