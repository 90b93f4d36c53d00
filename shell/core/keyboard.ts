/**
 * Marks the page while the pupil uses the keyboard, so that `styles.css` can show which button has the focus. After a
 * tap, nothing is outlined. `:focus-visible` isn't enough, because Safari also applies it to the button that a dialog
 * focuses when a tap opens it.
 */
export function watchKeyboard(): void {
  const { dataset } = document.documentElement;
  addEventListener('keydown', () => (dataset.keyboard = ''), true);
  addEventListener('pointerdown', () => delete dataset.keyboard, true);
}
