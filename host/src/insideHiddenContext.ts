import { type ContextCall, type ContextFunctions, listenForCalls } from './contextCalls';

/** For the hidden page itself: offers its functions to the app and greets it. */
export function joinApp(functions: ContextFunctions): void {
  listenForCalls(parent, functions);
  callApp('hello');
}

/** Calls a function that the app offers to the hidden page. */
export function callApp(name: string, ...args: unknown[]): void {
  const message: ContextCall = { call: name, args };
  parent.postMessage(message, location.origin);
}
