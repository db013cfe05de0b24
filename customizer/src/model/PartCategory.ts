/*
 * Copies a category record onto an object that starts with empty texts, and offers the record's
 * _id under the name id as well.
 */
import { copyData } from '../util/copyData';

export interface PartCategoryRecord {
  _id: string;
  slug: string;
  name: string;
  description?: string;
  /** Keeps the category out of the lists. */
  hidden?: boolean;
}

export class PartCategory implements PartCategoryRecord {
  readonly id: string;
  _id = '';
  slug = '';
  name = '';
  description = '';
  hidden?: boolean;

  constructor(record: PartCategoryRecord) {
    copyData(this, record);
    this.id = record._id;
  }
}
