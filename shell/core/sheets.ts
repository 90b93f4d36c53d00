import { download } from '../../protocol/download';

/** One that didn't come at all can't be read; it is asked for again when its own screen opens. */
function isEmpty({ sheet }: HTMLLinkElement) {
  try {
    return sheet?.cssRules.length === 0;
  } catch {
    return false;
  }
}

/**
 * A network that wants a login answers everything with a page of its own; browsers take that for an empty style sheet,
 * and keep it. Such sheets are loaded anew before a screen shows without them. Rejects when they still don't come.
 */
export async function mendSheets(): Promise<void> {
  const sheets = document.querySelectorAll<HTMLLinkElement>('link[rel=stylesheet][href*="/assets/"]');
  await Promise.all(
    Array.from(sheets)
      .filter(isEmpty)
      .map(async (link) => {
        // Else the browser's store would answer as before.
        await download(link.href, 4000, 1, 'reload');
        const next = link.cloneNode() as HTMLLinkElement;
        await new Promise((resolve, reject) => {
          next.onload = resolve;
          next.onerror = reject;
          link.replaceWith(next);
        });
        if (isEmpty(next)) throw new Error(`${link.href} is no style sheet`);
      }),
  );
}
