/** Writes one file; its path is relative to the asset tree. */
export type Write = (path: string, content: Uint8Array | string) => void;

/** One kind of file in the asset tree, and how to make it. */
export interface AssetKind {
  name: string;
  /** `first`: the first screens wait for it. */
  stage: 'first' | 'later';
  /** `import.meta.url` of the module that exports this kind. It is made again when that or an import changes. */
  module: string;
  /** Kinds whose files it reads. */
  needs?: AssetKind[];
  /**
   * Of large tables it may read a few records only. Then these count as its source, in place of the tables, which
   * are named by the ends of their paths.
   */
  reads?: { tables: string[]; records: unknown };
  /** Lists what other kinds have made: whoever needs it is not made again because the list has grown. */
  isList?: true;
  /** The tree that it writes to, when it is not the main one. */
  tree?: 'assets2';
  /** Every path that it promises. One that ends in "/" promises a folder of files that only making them tells. */
  files(): string[];
  make(write: Write, options: MakeOptions): void | Promise<void>;
}

export interface MakeOptions {
  /** Reads a file of a kind that this one needs. */
  read(path: string): Buffer;
}
