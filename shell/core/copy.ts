/** Copies a text to the clipboard. Without https only the older way works, which copies from a selected text field. */
export async function copyText(text: string): Promise<void> {
  if (navigator.clipboard) return navigator.clipboard.writeText(text);
  const field = document.createElement('textarea');
  field.value = text;
  // Invisible, and large enough that phones don't zoom in on it.
  field.style.cssText = 'position: fixed; opacity: 0; font-size: 16px';
  field.readOnly = true;
  document.body.append(field);
  field.select();
  const isDone = document.execCommand('copy');
  field.remove();
  if (!isDone) throw new Error('nothing was copied');
}
