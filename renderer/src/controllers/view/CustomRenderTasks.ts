/** Something that draws by itself, after the layers of its part of the screen. */
export interface CustomRenderTask {
  render(): void;
  visible(): boolean;
  changed(): boolean;
}

/** What draws by itself in one part of the screen. */
export class CustomRenderTasks {
  private readonly entries: { task: CustomRenderTask; visible: boolean }[] = [];

  readonly add = (task: CustomRenderTask): void => {
    if (!task.render || !task.visible || !task.changed) {
      throw new Error('Custom render task is missing something. Needs render(), visible() and changed().');
    }
    this.entries.push({ task, visible: false });
  };

  /** Answers whether any of them has changed. */
  poll(): boolean {
    let hasChanged = false;
    for (const entry of this.entries) {
      entry.visible = entry.task.visible();
      if (entry.visible && entry.task.changed()) hasChanged = true;
    }
    return hasChanged;
  }

  draw(): void {
    for (const { task, visible } of this.entries) if (visible) task.render();
  }
}
