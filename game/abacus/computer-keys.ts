import { Button, clock, stage, type Node } from '../../engine';
import { corrections } from './corrections';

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

/** Keys with which browsers leave the page or open their search. They do neither during a round with a keypad. */
const BROWSER = ['Tab', '/', "'"];

/** The last key that a keypad has used. It isn't meant for another keypad that it has opened. */
let used: KeyboardEvent | undefined;

/** Returns the keys of a keypad that a finger could press. */
const keysOf = (panel: Node): Button[] =>
  panel.children.filter(
    (node): node is Button => node instanceof Button && node.visible && node.mouseEnabled !== false,
  );

/** Returns the keypad's key for a key of the keyboard. */
function keyFor(panel: Node, { key, code }: KeyboardEvent): Button | undefined {
  // Without the number lock, the keys of the numeric block have other names. They still type numbers.
  const digit = /^(?:Digit|Numpad)(\d)$/.exec(code)?.[1];
  const possible = (code === 'NumpadDecimal' ? names['.'] : names[key]) ?? [/^\d$/.test(key) ? key : digit];
  return keysOf(panel).find((node) => possible.some((name) => node.name === `keyboardBtn${name}Node`));
}

/**
 * Whether nothing covers the keypad. Otherwise none of its keys counts, because half an answer would be wrong. A list
 * that listens to 'typing' can close itself, and then the keypad is free.
 */
function isFree(panel: Node): boolean {
  const cover = stage.coverOf(panel, keysOf(panel));
  if (!cover) return true;
  for (let node: Node | undefined = cover; node; node = node.parent) node.emit('typing');
  return !stage.coverOf(panel, keysOf(panel));
}

function isShown(node: Node): boolean {
  return node === stage || (node.visible && !!node.parent && isShown(node.parent));
}

/**
 * Lets a computer's keyboard press the keys of a keypad. A key only counts while fingers could use the keypad. If the
 * pressed key is disabled, it emits 'refused'. For Tab, the keypad emits 'tab' with 1, or -1 to go back.
 */
export function typeOn(panel: Node): void {
  stage.on('keydown', panel, press, panel);
}

/** Notes a digit that no keypad has used, because a child may still be correcting the last answer. */
function noteUnused(event: KeyboardEvent): void {
  if (event !== used && /^\d$/.test(event.key)) corrections.takes(event.key, true);
}

function press(panel: Node, event: KeyboardEvent): void {
  // Keys with these belong to the browser.
  if (event === used || event.ctrlKey || event.altKey || event.metaKey || !panel.onStage) return;
  if (BROWSER.includes(event.key)) event.preventDefault();
  if (!isShown(panel)) return void queueMicrotask(() => noteUnused(event));
  const isTab = event.key === 'Tab';
  const key = keyFor(panel, event);
  if (event.repeat || clock.stands || !(key || isTab) || !isFree(panel)) return;
  event.preventDefault();
  used = event;
  if (!key) return void panel.emit('tab', event.shiftKey ? -1 : 1);
  const isRefused = key.disabled;
  // Enter doesn't wait until the key is released, because a quick typist has pressed the next digit by then.
  stage.pressByKey(key, event.key === 'Enter');
  if (isRefused) key.emit('refused');
}
