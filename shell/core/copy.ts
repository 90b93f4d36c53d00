/** Puts a text into the phone's clipboard. Over plain http there is only the older way, by a marked field. */
export async function copyText(text: string): Promise<void> {
  if (navigator.clipboard) return navigator.clipboard.writeText(text);
  const field = document.createElement('textarea');
  field.value = text;
  // Out of sight, and no phone zooms in on it.
  field.style.cssText = 'position: fixed; opacity: 0; font-size: 16px';
  field.readOnly = true;
  document.body.append(field);
  field.select();
  const isDone = document.execCommand('copy');
  field.remove();
  if (!isDone) throw new Error('nothing was copied');
}
