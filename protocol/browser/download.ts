declare global {
  /** When the page last received data, as `performance.now()`. */
  var lastHeard: number | undefined;
  /**
   * Watches the loading of scripts for as long as `isAwaited` returns `true`. If they don't arrive, it requests them
   * again and calls `restart`, which reloads the page by default.
   */
  var awaitCode: ((isAwaited: () => boolean, restart?: () => void) => void) | undefined;
}

/**
 * Downloads a complete file. On mobile connections single requests can get lost. If the page has received no data at
 * all for `silence` milliseconds, the file is requested again. As long as any data arrives, the connection is only
 * slow. Rejects after the last of `tries` attempts.
 *
 * The build copies this function into the HTML of each page, so it can't use anything from outside.
 */
export async function download(url: string, silence = 4000, tries = 3, cache?: RequestCache): Promise<Response> {
  const given = new AbortController();
  const began = performance.now();
  const watch = setInterval(() => {
    if (performance.now() - Math.max(began, globalThis.lastHeard ?? 0) > silence) given.abort();
  }, 250);
  try {
    const response = await fetch(url, { signal: given.signal, cache });
    const reader = response.body?.getReader();
    const parts: Uint8Array<ArrayBuffer>[] = [];
    for (;;) {
      globalThis.lastHeard = performance.now();
      const part = await reader?.read();
      if (!part || part.done) return new Response(new Blob(parts), response);
      parts.push(part.value);
    }
  } catch (error) {
    if (tries <= 1) throw error;
    // Waits a moment if the request failed immediately.
    if (!given.signal.aborted) await new Promise((resolve) => setTimeout(resolve, 1000));
  } finally {
    clearInterval(watch);
  }
  // "reload" sends a new request. Otherwise the browser would keep waiting for the old one.
  return download(url, silence * 2, tries - 1, 'reload');
}

/**
 * Defines `awaitCode`. The build copies this function into the HTML of each page. A page can't request a pending script
 * again. Instead, this function downloads the missing files into the browser's cache and then reloads the page.
 */
export function watchCode(bring: typeof download): void {
  const entry = document.querySelector<HTMLScriptElement>('script[src]')!;
  // Browsers that don't support "modulepreload" load these scripts at another time.
  const isKnown = document.createElement('link').relList.supports('modulepreload');
  const links = isKnown ? '[rel=modulepreload], [rel=stylesheet]' : '[rel=stylesheet]';
  const files = () => [entry.src, ...Array.from(document.querySelectorAll<HTMLLinkElement>(links), ({ href }) => href)];
  const here = new Set<string>();
  new PerformanceObserver((list) => {
    globalThis.lastHeard = performance.now();
    // A file that our own `fetch` has downloaded isn't part of the page yet.
    for (const { name, initiatorType } of list.getEntries() as PerformanceResourceTiming[])
      if (initiatorType !== 'fetch') here.add(name);
  }).observe({ type: 'resource', buffered: true });

  const startAnew = async (missing: string[], isNeeded: () => boolean, restart: () => void): Promise<void> => {
    try {
      const replies = await Promise.all(missing.map((file) => bring(file, 4000, 3, 'reload')));
      // Waits if a file is missing on the server. Otherwise a whole class would flood the server with requests.
      if (!replies.every(({ ok }) => ok)) await new Promise((resolve) => setTimeout(resolve, 5000));
      // On a slow connection, the script may have arrived in the meantime.
      if (isNeeded()) restart();
    } catch {
      return startAnew(missing, isNeeded, restart);
    }
  };
  const reload = () => location.reload();
  globalThis.awaitCode = (isAwaited, restart = reload) => {
    const missing = () => (isAwaited() ? files().filter((file) => !here.has(file)) : []);
    const began = performance.now();
    const watch = setInterval(() => {
      const isSilent = performance.now() - Math.max(began, globalThis.lastHeard ?? 0) > 4000;
      if (isAwaited() && !isSilent) return;
      clearInterval(watch);
      if (missing().length) void startAnew(missing(), () => missing().length > 0, restart);
    }, 250);
  };
  globalThis.awaitCode(() => !performance.getEntriesByName('started').length);
  entry.addEventListener('error', () => void startAnew(files(), () => true, reload));
}
