import type { Node } from '../../engine/node';

/** The parts of a screen that react to messages from the shell. */
export interface ScreenView {
  /** Whether others play at the same time. The screen then continues while the app is in the background. */
  isLive?: boolean;
  onBack?(): boolean | void;
  onPause?(): void;
  onResume?(): void;
  doAgainBtnClickHandle?(): void;
}

export interface TextStyle {
  font: string;
  fontSize: number;
  bold?: boolean;
}

/**
 * Everything that the kit needs from the stage and the network. `startPage` provides the engine, and tests provide
 * their own version.
 */
export interface Platform {
  /** All screens from bottom to top. */
  views(): readonly ScreenView[];
  /** Layer for the windows of `WindowFactory`. */
  windows(): Pick<Node, 'add'>;
  readonly width: number;
  readonly height: number;
  readonly visible: boolean;
  onVisibility(run: () => void): void;
  measure(text: string, style: TextStyle): { width: number; height: number };
  fetch: typeof fetch;
}

export let platform: Platform = {
  views: () => [],
  windows: () => {
    throw new Error('Windows can only be opened after the stage was created.');
  },
  width: 1920,
  height: 1080,
  visible: true,
  onVisibility: () => {},
  measure: (text, { fontSize }) => ({
    width: countStrToBit(text) * (fontSize / 2),
    height: text.split('\n').length * fontSize,
  }),
  fetch: (...request) => fetch(...request),
};

export function usePlatform(engine: Platform): void {
  platform = engine;
}

/**
 * Returns a text's width in half-width characters: 2 for each Chinese, Japanese or Korean character, 1 for any other.
 */
export function countStrToBit(text: string): number {
  let units = 0;
  for (const sign of text) units += /[\u3000-\u30ff\u3400-\u9fff\uac00-\ud7af\uff00-\uffef]/.test(sign) ? 2 : 1;
  return units;
}
