import { CoveringCell } from '../common/CoveringCell';

/** A picture only. */
export class BasicCell extends CoveringCell {}
