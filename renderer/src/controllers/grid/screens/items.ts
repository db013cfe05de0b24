/*
 * Makes picture and text cells from a record, which travels along whole as `data`; one without
 * labels gets a single blank one, and the two kinds differ only in their decorator.
 */
import type { CellData } from '../../../grid/types';

interface Source {
  name?: string;
  labels?: CellData['labels'];
  url?: string;
}

const plainItem = <S extends Source>(source: S, index: number) => ({
  name: source.name,
  labels: source.labels ?? [''],
  data: source,
  url: source.url,
  index,
});

export const pictureItem = <S extends Source>(source: S, index: number): CellData<S> => ({
  ...plainItem(source, index),
  cellDecorator: 'jpeg',
});

export const textItem = <S extends Source>(source: S, index: number): CellData<S> => ({
  ...plainItem(source, index),
  cellDecorator: 'textOnly',
});
