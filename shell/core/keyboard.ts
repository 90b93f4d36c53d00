/**
 * Marks the page while the pupil uses the keyboard, so that `styles.css` can show which button has the focus. After a
 * tap, nothing is outlined. `:focus-visible` isn't enough, because Safari also applies it to the button that a dialog
 * focuses when a tap opens it.
 */
export function watchKeyboard(): void {
  addEventListener('keydown', showFocus, true);
  addEventListener('pointerdown', () => delete document.documentElement.dataset.keyboard, true);
}

export function showFocus(): void {
  document.documentElement.dataset.keyboard = '';
}
