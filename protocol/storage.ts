/** What was stored as a record's JSON; empty when nothing was, or when it can't be read. */
export function recordIn(text: string | null | undefined): Record<string, unknown> {
  try {
    const value: unknown = JSON.parse(text || '{}');
    return value && typeof value === 'object' ? { ...value } : {};
  } catch {
    return {};
  }
}

/** Papers in the middle stand here, by pupil and paper. */
export const begunPrefix = 'paper-begun:';

/** On a phone without room the one that has waited longest gives way. False when there is none. */
export function dropBegunPaper(other?: string): boolean {
  const timeOf = (key: string) => Number(recordIn(localStorage.getItem(key)).time) || 0;
  const [oldest] = Object.keys(localStorage)
    .filter((key) => key.startsWith(begunPrefix) && key !== other)
    .sort((a, b) => timeOf(a) - timeOf(b));
  if (oldest) localStorage.removeItem(oldest);
  return Boolean(oldest);
}

/** Keeps a small thing on the phone. One that has no room for it goes on without. */
export function remember(key: string, value: string): void {
  try {
    localStorage.setItem(key, value);
  } catch (error) {
    console.warn(`[remember ${key}]`, error);
  }
}

/**
 * Stands in each page's head. Where the browser forbids to keep anything, what the app keeps lasts until it ends; its
 * pages share it. It needs nothing from elsewhere.
 */
export function standInForStorage(): void {
  const methods: Pick<Storage, 'getItem' | 'setItem' | 'removeItem'> & ThisType<Record<string, string>> = {
    getItem(key) {
      return Object.hasOwn(this, key) ? this[key]! : null;
    },
    setItem(key, value) {
      this[key] = String(value);
    },
    removeItem(key) {
      delete this[key];
    },
  };
  for (const name of ['localStorage', 'sessionStorage'] as const) {
    try {
      if (window[name]) continue;
    } catch {
      // Forbidden.
    }
    const value = parent === window ? (Object.create(methods) as Storage) : parent[name];
    Object.defineProperty(window, name, { value });
  }
}
