import { isNew } from './sight';

/**
 * Marks the page while the pupil uses the keyboard, so that `styles.css` can show which button has the focus. After a
 * tap, nothing is outlined. `:focus-visible` isn't enough, because Safari also applies it to the button that a dialog
 * focuses when a tap opens it.
 */
export function watchKeyboard(): void {
  addEventListener('keydown', showFocus, true);
  addEventListener('keydown', ignoreEnter);
  addEventListener('pointerdown', () => delete document.documentElement.dataset.keyboard, true);
}

/**
 * Ignores Enter on a button where it can't be meant. A held key presses a button only once. A dialog that has just
 * opened isn't pressed either, because a quick typist meant the question below.
 */
function ignoreEnter(event: KeyboardEvent): void {
  const { target, key, repeat } = event;
  if (key !== 'Enter' || !(target instanceof Element) || !target.matches('button:not([data-quick])')) return;
  const dialog = target.closest('dialog');
  if (repeat || (dialog && isNew(dialog))) event.preventDefault();
}

export function showFocus(): void {
  document.documentElement.dataset.keyboard = '';
}
