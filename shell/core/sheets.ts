import { download } from '../../protocol/browser/download';

/**
 * Whether the style sheet is empty. One that failed to load can't be read and counts as not empty, because the router
 * requests it again.
 */
function isEmpty({ sheet }: HTMLLinkElement) {
  try {
    return sheet?.cssRules.length === 0;
  } catch {
    return false;
  }
}

/**
 * Reloads empty style sheets before a screen is shown, and rejects if that fails. They come from networks that want a
 * login and answer every request with their own page. Browsers then cache an empty style sheet.
 */
export async function mendSheets(): Promise<void> {
  const sheets = document.querySelectorAll<HTMLLinkElement>('link[rel=stylesheet][href*="/assets/"]');
  await Promise.all(
    Array.from(sheets)
      .filter(isEmpty)
      .map(async (link) => {
        // 'reload' bypasses the browser's cache, which would return the empty sheet again.
        await download(link.href, 4000, 1, 'reload');
        const next = link.cloneNode() as HTMLLinkElement;
        await new Promise((resolve, reject) => {
          next.onload = resolve;
          next.onerror = reject;
          link.replaceWith(next);
        });
        if (isEmpty(next)) throw new Error(`${link.href} isn't a style sheet`);
      }),
  );
}
