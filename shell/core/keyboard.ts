/**
 * Marks the page while the pupil uses the keyboard, so that `styles.css` can show which button has the focus. After a
 * tap, nothing is outlined. `:focus-visible` isn't enough, because Safari also applies it to the button that a dialog
 * focuses when a tap opens it.
 */
export function watchKeyboard(): void {
  addEventListener('keydown', showFocus, true);
  addEventListener('keydown', holdOnce);
  addEventListener('pointerdown', () => delete document.documentElement.dataset.keyboard, true);
}

/** A held Enter presses a button only once. Otherwise it would open a dialog and close it before it can be read. */
function holdOnce(event: KeyboardEvent): void {
  const { target, key, repeat } = event;
  if (repeat && key === 'Enter' && target instanceof Element && target.matches('button:not([data-quick])'))
    event.preventDefault();
}

export function showFocus(): void {
  document.documentElement.dataset.keyboard = '';
}
