/** Numbers for each vertex, by the attribute's name. */
export const bufferElementCountLegend: Readonly<Record<string, number>> = {
  index: 1,
  position: 3,
  normal: 3,
  uv: 2,
  color: 3,
};
