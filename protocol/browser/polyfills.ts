/**
 * Polyfills for the oldest supported browsers (Chrome 92, Safari 15.4). Other missing features can't be used by
 * mistake, because the types only allow the language of 2022, and the linter forbids the rest.
 */
declare global {
  interface ReadonlyArray<T> {
    findLast<S extends T>(test: (value: T, index: number, array: readonly T[]) => value is S): S | undefined;
    findLast(test: (value: T, index: number, array: readonly T[]) => unknown): T | undefined;
    findLastIndex(test: (value: T, index: number, array: readonly T[]) => unknown): number;
  }
  interface Array<T> {
    findLast<S extends T>(test: (value: T, index: number, array: T[]) => value is S): S | undefined;
    findLast(test: (value: T, index: number, array: T[]) => unknown): T | undefined;
    findLastIndex(test: (value: T, index: number, array: T[]) => unknown): number;
  }
}

export {};

type Test = (value: unknown, index: number, array: unknown[]) => unknown;

/** Adds a missing method. It isn't enumerable, so loops over an object's fields skip it. */
function lend(to: object | undefined, name: string, value: unknown): void {
  if (to && !(name in to)) Object.defineProperty(to, name, { value, writable: true, configurable: true });
}

function findLastIndex(this: unknown[], test: Test): number {
  let i = this.length - 1;
  while (i >= 0 && !test(this[i], i, this)) i--;
  return i;
}
lend(Array.prototype, 'findLastIndex', findLastIndex);
lend(Array.prototype, 'findLast', function (this: unknown[], test: Test) {
  return this[findLastIndex.call(this, test)];
});

lend(Object, 'hasOwn', (object: object, key: PropertyKey) => Object.prototype.hasOwnProperty.call(object, key));

// We only copy plain data, so JSON is enough.
lend(globalThis, 'structuredClone', (value: unknown) => JSON.parse(JSON.stringify(value)) as unknown);

lend(
  globalThis.CanvasRenderingContext2D?.prototype,
  'roundRect',
  function (this: CanvasRenderingContext2D, x: number, y: number, width: number, height: number, radius: number) {
    const [right, bottom] = [x + width, y + height];
    this.moveTo(x + radius, y);
    this.arcTo(right, y, right, bottom, radius);
    this.arcTo(right, bottom, x, bottom, radius);
    this.arcTo(x, bottom, x, y, radius);
    this.arcTo(x, y, right, y, radius);
    this.closePath();
  },
);
