// Gives each test file new modules and the globals of a new process. The files share a few processes, because starting
// one for each file would take a third of the time.
import { vi } from 'vitest';

const shared = globalThis as typeof globalThis & {
  __vitest_mocker__: { reset(): void };
  /** The globals before the first test file of this process. */
  __firstGlobals?: PropertyDescriptorMap;
};
const isKept = (name: string | symbol) => /^__(vitest|firstGlobals)/.test(String(name));

shared.__vitest_mocker__.reset();
vi.resetModules();
const before = (shared.__firstGlobals ??= Object.getOwnPropertyDescriptors(globalThis));
for (const name of Reflect.ownKeys(globalThis)) {
  if (isKept(name)) continue;
  if (Object.hasOwn(before, name)) Object.defineProperty(globalThis, name, before[name as string]!);
  else Reflect.deleteProperty(globalThis, name);
}
