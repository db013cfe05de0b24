/**
 * The one shared controller of the app. Its members are made by the decorators and controllers that it is
 * composed of; each of them declares what it adds, beside its own code, by augmenting this class:
 *
 *     declare module './ViewsAndUI' {
 *       interface ViewsAndUI {
 *         camera: OrbitCamera;
 *       }
 *     }
 */
export class ViewsAndUI {
  /** The scene of car and environment must be drawn anew; set by whoever changes it. */
  _view3dChanged = false;

  /** Shared, never copied, by whatever copies the records that carry it. */
  readonly dontClone = true;

  toString(): string {
    return '[Object ViewsAndUIController]';
  }
}
