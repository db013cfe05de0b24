type AnyFunction = (this: unknown, ...args: never[]) => unknown;

/** Names of the members of an object that can be called. */
type MethodName<T> = {
  [K in keyof T]-?: NonNullable<T[K]> extends (...args: never[]) => unknown ? K : never;
}[keyof T];
type Method<T, K extends keyof T> = Extract<NonNullable<T[K]>, (...args: never[]) => unknown>;
type Arguments<T, K extends keyof T> = Parameters<Method<T, K>>;

export interface Decoration<T> {
  object: T;
  methodName: keyof T;
  originalMethod: unknown;
}

/** Called on the object that the method is called on, with the same arguments. */
type Beside<T, K extends keyof T> = (this: T, ...args: Arguments<T, K>) => unknown;

function replace<T extends object, K extends keyof T>(
  object: T,
  methodName: K,
  wrap: (method: (...args: Arguments<T, K>) => ReturnType<Method<T, K>>) => Beside<T, K>,
): Decoration<T> {
  const originalMethod = object[methodName] as AnyFunction | undefined;
  if (!originalMethod) throw new Error('There is no method here to decorate.');
  const method = (...args: unknown[]) => originalMethod.apply(object, args as never[]);
  object[methodName] = wrap(method as never) as T[K];
  return { object, methodName, originalMethod };
}

/** Runs something more after a method, with the same arguments; the wrapper returns nothing. */
export function decorateMethod<T extends object, K extends MethodName<T>>(
  object: T,
  methodName: K,
  more: (...args: Arguments<T, K>) => void,
  receiver: unknown = object,
): Decoration<T> {
  return replace(object, methodName, (method) => (...args) => {
    method(...args);
    more.apply(receiver, args);
  });
}

/** Runs something more after a method, which keeps its result. */
export function decorateMethodAfter<T extends object, K extends MethodName<T>>(
  object: T,
  methodName: K,
  more: () => void,
): void {
  replace(object, methodName, (method) => (...args) => {
    const result = method(...args);
    more();
    return result;
  });
}

export function decorateMethodBefore<T extends object, K extends MethodName<T>>(
  object: T,
  methodName: K,
  first: Beside<T, K>,
): Decoration<T> {
  return decorateMethodBeforeAndAfter(object, methodName, first, () => {});
}

export function decorateMethodBeforeAndAfter<T extends object, K extends MethodName<T>>(
  object: T,
  methodName: K,
  before: Beside<T, K>,
  after: Beside<T, K>,
): Decoration<T> {
  return replace(
    object,
    methodName,
    (method) =>
      function (...args) {
        before.apply(this, args);
        const result = method(...args);
        after.apply(this, args);
        return result;
      },
  );
}

/** Runs a method only when the screen lets the call through. */
export function decorateMethodWithScreeningMethod<T extends object, K extends MethodName<T>>(
  object: T,
  methodName: K,
  screen: Beside<T, K>,
): Decoration<T> {
  return replace(
    object,
    methodName,
    (method) =>
      function (...args) {
        return screen.apply(this, args) ? method(...args) : undefined;
      },
  );
}
