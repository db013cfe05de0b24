export { type ElementArray, elementTypes } from './elementTypes';
export { inflateAside } from './inflateAside';
export { bufferElementCountLegend } from './legend';
export { readGeometry, setDebugLevel } from './readGeometry';
export { type GeometryRecord, writeGeometry } from './writeGeometry';
