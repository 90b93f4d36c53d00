import type { Node } from '../../engine/node';

/** A screen on the stage, as far as the shell's requests reach it. */
export interface ScreenView {
  /** Others play at the same time: it goes on while this phone is away. */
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

/** All that the kit needs of the stage and the network. The page's start puts the engine in; tests put in their own. */
export interface Platform {
  /** The screens from the bottom to the top. */
  views(): readonly ScreenView[];
  /** Where windows of the games' UI packages lie. */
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
    throw new Error('There is no stage yet.');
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

/** A text's width in half ems: 2 for a Chinese, Japanese or Korean sign, 1 for any other. */
export function countStrToBit(text: string): number {
  let units = 0;
  for (const sign of text) units += /[\u3000-\u30ff\u3400-\u9fff\uac00-\ud7af\uff00-\uffef]/.test(sign) ? 2 : 1;
  return units;
}
