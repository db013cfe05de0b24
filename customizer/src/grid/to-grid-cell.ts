import type { CarPart } from '@talvino/renderer/car-types';

export interface LayoutCell {
  slug: string;
  category?: string;
  part?: CarPart;
  customData?: object | string;
}

/** What a cell of the layout asks the renderer to show. */
export function toGridCell({ slug, category, part, customData }: LayoutCell) {
  const isPart = Boolean(part?.meshId);
  return {
    slug,
    isPart,
    meshId: part?.meshId ?? null,
    ...(customData !== undefined && { customData }),
    category: isPart || customData !== undefined ? category : slug,
    updateRender: true,
  };
}
