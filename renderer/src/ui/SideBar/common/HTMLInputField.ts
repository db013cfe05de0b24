/*
 * Reserves a menu row and owns the DOM input meant to lie over it. The menu's calls store the
 * widths and raise onUpdateSignal, on which an owner can move the element. Typing and the Enter
 * key come out as two further signals, both with the current text.
 */
import { Signal } from '@talvino/signal';
import type { WidgetOptions } from '../../controllers/visibility';
import type { SideBarChildOptions } from '../types';
import { Blank } from './Blank';

/** Keeps room in a menu for an input of the page, which its owner places over it. */
export class HTMLInputField extends Blank {
  readonly element = document.createElement('input');
  readonly inputSignal = new Signal<[text: string]>();
  readonly searchSignal = new Signal<[text: string]>();
  /** The room may have moved. */
  readonly onUpdateSignal = new Signal();
  outerWidth = 0;
  innerWidth = 0;

  constructor(options: WidgetOptions & SideBarChildOptions = {}) {
    // A height of 0 is kept; just a missing one becomes 40.
    super({ ...options, height: options.height ?? 40 });
    const { element } = this;
    element.type = 'text';
    element.addEventListener('input', () => this.inputSignal.dispatch(element.value));
    element.addEventListener('keydown', (event) => {
      if (event.key !== 'Enter') return;
      // Keeps Enter from submitting a form that may surround the input.
      event.preventDefault();
      this.searchSignal.dispatch(element.value);
    });
  }

  /**
   * Leaves the old parent first; without a new one the element just goes, which is how detach
   * works.
   */
  appendTo(parent?: HTMLElement): void {
    this.element.remove();
    parent?.append(this.element);
  }

  detach(): void {
    this.appendTo();
  }

  /**
   * Setting the value from code raises no input event, so inputSignal stays silent.
   */
  changeText(text: string): void {
    this.element.value = text;
  }

  getText(): string {
    return this.element.value;
  }

  override setWidth(outerWidth: number, innerWidth = outerWidth): void {
    this.outerWidth = outerWidth;
    this.innerWidth = innerWidth;
  }

  override updateLayout(): void {
    this.onUpdateSignal?.dispatch();
  }

  override animationUpdate(): void {
    super.animationUpdate();
    // The base class asks before there is a signal.
    this.onUpdateSignal?.dispatch();
  }
}
