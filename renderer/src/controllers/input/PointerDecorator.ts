import { UnifiedPointers } from '@talvino/input';
import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    pointers: UnifiedPointers;
  }
}

/** Fingers and mouse; releases count wherever on the page they happen. */
export function PointerDecorator(controller: ViewsAndUI): void {
  const { domMode, canvasContainer } = controller.view;
  controller.pointers = new UnifiedPointers(domMode === 'fullscreen' ? document : canvasContainer, document);
}
