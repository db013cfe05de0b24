/** The asset tree, some of which may still be being made. */
export interface Assets {
  /** The folder that holds the tree. */
  folder: string;
  /** Waits for a file that is on its way. */
  whenReady(path: string): Promise<unknown>;
}
