export { CustomBinaryGeometryReader, readAttributes, setDebugLevel } from './CustomBinaryGeometryReader';
export { type ElementArray, elementTypes } from './elementTypes';
export { bufferElementCountLegend } from './legend';
export { type GeometryRecord, writeGeometry } from './writeGeometry';
