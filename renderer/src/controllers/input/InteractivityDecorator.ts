/*
 * Works out in each frame whether the 3D view may take gestures, from the current section and the
 * layers that could lie over it, and tells listeners when the answer changes.
 */
import { Signal } from '@talvino/signal';
import type { ViewsAndUI } from '../ViewsAndUI';

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    /** Whether the 3D view takes gestures in this frame. */
    interactive: boolean;
    onInteractivityChangedSignal: Signal<[interactive: boolean]>;
    changeInteractivity(interactive: boolean): void;
    enableInteractivity(): void;
    disableInteractivity(): void;
  }
}

/**
 * A section missing here loses interactivity with the next frame, even after enableInteractivity.
 */
const INTERACTIVE_SECTIONS: ReadonlySet<string> = new Set([
  'customizerUI',
  'garageUi',
  'garageUiFull',
  'streetView',
  'streetViewFull',
  'capture',
  'captureUI',
  'communityCarDetailsDeepUI',
  'emptyInteractive',
]);

export function InteractivityDecorator(controller: ViewsAndUI): void {
  controller.interactive = false;
  controller.onInteractivityChangedSignal = new Signal();
  controller.changeInteractivity = (interactive) => {
    // The frame listener below calls this all the time; without the check it would dispatch in
    // each frame.
    if (controller.interactive === interactive) return;
    controller.interactive = interactive;
    controller.onInteractivityChangedSignal.dispatch(interactive);
  };
  // Both settings hold until the next frame signal, when the listener below works the value out
  // again.
  controller.enableInteractivity = () => controller.changeInteractivity(true);
  controller.disableInteractivity = () => controller.changeInteractivity(false);

  // The section comes first: until the first one is entered, the layers asked behind it do not exist.
  controller.onEnterFrameSignal.add(() => {
    controller.changeInteractivity(
      INTERACTIVE_SECTIONS.has(controller.navigation.getCurrentSectionName() ?? '') &&
        !controller.preloaderVisible() &&
        controller.rightPageOverlay.isShowing(null) &&
        controller.grid.isShowing(null) &&
        !controller.pleaseWait.visible &&
        !controller.waitingForPart &&
        !controller.streetView.isCarGrabbed(),
    );
  });
}
