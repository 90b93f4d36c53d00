/** Parses a stored JSON object. Returns an empty object if there is none or it can't be read. */
export function recordIn(text: string | null | undefined): Record<string, unknown> {
  try {
    const value: unknown = JSON.parse(text || '{}');
    return value && typeof value === 'object' ? { ...value } : {};
  } catch {
    return {};
  }
}

/** Prefix of the local storage keys for unfinished papers. The pupil and the paper follow. */
export const begunPrefix = 'paper-begun:';

/**
 * Deletes the oldest unfinished paper, except `other`, to make room in a full storage. Returns `false` if there is
 * none.
 */
export function dropBegunPaper(other?: string): boolean {
  const timeOf = (key: string) => Number(recordIn(localStorage.getItem(key)).time) || 0;
  const [oldest] = Object.keys(localStorage)
    .filter((key) => key.startsWith(begunPrefix) && key !== other)
    .sort((a, b) => timeOf(a) - timeOf(b));
  if (oldest) localStorage.removeItem(oldest);
  return Boolean(oldest);
}

/** Stores a small value on the phone. If there is no room, it is lost and the app continues. */
export function remember(key: string, value: string): void {
  try {
    localStorage.setItem(key, value);
  } catch (error) {
    console.warn(`[remember ${key}]`, error);
  }
}

/**
 * Replaces local and session storage if the browser forbids them. The values then last until the app is closed, and all
 * its pages share them. The build copies this function into the HTML of each page, so it can't use anything from
 * outside.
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
      // The browser forbids access.
    }
    const value = parent === window ? (Object.create(methods) as Storage) : parent[name];
    Object.defineProperty(window, name, { value });
  }
}
