import { Button, clock, stage, type Node } from '../../engine';

/** For keys of a computer's keyboard: the names that the same key of a keypad may have. */
const names: Readonly<Record<string, readonly string[]>> = {
  '.': ['Dot'],
  ',': ['Dot'],
  '-': ['Minus', 'Negative', '-'],
  '+': ['+'],
  '*': ['×'],
  '/': ['÷'],
  Backspace: ['Del'],
  Delete: ['Del'],
  Enter: ['Ok'],
};

/** Returns the keypad's key for a key of the keyboard. */
function keyFor(panel: Node, { key, code }: KeyboardEvent): Button | undefined {
  // Without the number lock, the keys of the numeric block have other names. They still type numbers.
  const digit = /^(?:Digit|Numpad)(\d)$/.exec(code)?.[1];
  const possible = (code === 'NumpadDecimal' ? names['.'] : names[key]) ?? [/^\d$/.test(key) ? key : digit];
  return panel.children.find(
    (node): node is Button => node instanceof Button && possible.some((name) => node.name === `keyboardBtn${name}Node`),
  );
}

/**
 * Lets a computer's keyboard press the keys of a keypad. A key only counts while a finger could touch the same key. If
 * that key is disabled, it emits 'refused'.
 */
export function typeOn(panel: Node): void {
  stage.on('keydown', panel, press, panel);
}

function press(panel: Node, event: KeyboardEvent): void {
  // Another keypad may have used the key and opened this one.
  if (event.defaultPrevented || event.repeat || clock.stands) return;
  // These belong to the browser.
  if (event.ctrlKey || event.altKey || event.metaKey) return;
  const key = keyFor(panel, event);
  const isRefused = key?.disabled;
  // Enter doesn't wait until the key is released, because a quick typist has pressed the next digit by then.
  if (!key || !stage.pressByKey(key, event.key === 'Enter')) return;
  event.preventDefault();
  if (isRefused) key.emit('refused');
}
