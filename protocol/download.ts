declare global {
  /** When the page heard from the network last, on the browser's own clock. */
  var lastHeard: number | undefined;
  /** For whoever loads code: helps it along as long as it is awaited, and may start the page anew for it. */
  var awaitCode: ((isAwaited: () => boolean, restart?: () => void) => void) | undefined;
}

/**
 * Fetches a file whole. On a phone's line single requests come to nothing: when the page hears nothing any more, what is
 * still awaited is asked again. As long as anything comes the line is only slow. Rejects when asking doesn't help.
 *
 * The heads of pages hold a copy of it, so it needs nothing from elsewhere.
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
    // A network that fails at once needs a moment.
    if (!given.signal.aborted) await new Promise((resolve) => setTimeout(resolve, 1000));
  } finally {
    clearInterval(watch);
  }
  // Else the browser waits for the request that it has already.
  return download(url, silence * 2, tries - 1, 'reload');
}

/**
 * Stands in each page's head, and makes `awaitCode`. Whoever awaits a script can't ask for it again: when nothing comes
 * any more, the browser's store gets it anew, and then the page starts once more.
 */
export function watchCode(bring: typeof download): void {
  const entry = document.querySelector<HTMLScriptElement>('script[src]')!;
  // Browsers that don't know these links load the scripts at another time.
  const isKnown = document.createElement('link').relList.supports('modulepreload');
  const links = isKnown ? '[rel=modulepreload], [rel=stylesheet]' : '[rel=stylesheet]';
  const files = () => [entry.src, ...Array.from(document.querySelectorAll<HTMLLinkElement>(links), ({ href }) => href)];
  const here = new Set<string>();
  new PerformanceObserver((list) => {
    globalThis.lastHeard = performance.now();
    // Our own requests don't bring it to the page.
    for (const { name, initiatorType } of list.getEntries() as PerformanceResourceTiming[])
      if (initiatorType !== 'fetch') here.add(name);
  }).observe({ type: 'resource', buffered: true });

  const startAnew = async (missing: string[], isNeeded: () => boolean, restart: () => void): Promise<void> => {
    try {
      const replies = await Promise.all(missing.map((file) => bring(file, 4000, 3, 'reload')));
      // A class must not storm a server that lacks a file.
      if (!replies.every(({ ok }) => ok)) await new Promise((resolve) => setTimeout(resolve, 5000));
      // On a slow line it may have come by itself.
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
