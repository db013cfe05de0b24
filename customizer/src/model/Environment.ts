/**
 * Copies a loose record into the fields of an Environment, taking _id before id and thumbnail
 * before sprite. A missing slug becomes empty text, so the upper-case text needs no check.
 */
export interface EnvironmentSource {
  _id?: string;
  id?: string;
  name?: string;
  slug?: string;
  dataPath?: string;
  thumbnail?: string;
  sprite?: string;
}

/** Where a car stands. */
export class Environment {
  readonly id?: string;
  readonly name?: string;
  readonly dataPath?: string;
  readonly sprite?: string;
  slug: string;

  constructor(record: EnvironmentSource) {
    this.id = record._id ?? record.id;
    this.name = record.name;
    this.slug = record.slug ?? '';
    this.dataPath = record.dataPath;
    this.sprite = record.thumbnail ?? record.sprite;
  }

  get text(): string {
    return this.slug.toUpperCase();
  }
}
