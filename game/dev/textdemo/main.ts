// Shows long texts on common buttons and labels, to check that they fit in every language.
import { stage, View, type Tree } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { Backwards, GApi, onClickPlaySound, replaceTextAll, SApi, startPage } from '../../kit';

const { color, type } = tokens;

const label = (text: string, x: number, y: number, width: number, fontSize: number): Tree => ({
  type: 'Label',
  props: { text, x, y, width, height: fontSize * 1.4, fontSize, valign: 'middle', color: color.ink },
});
const plate = (name: string, text: string, x: number, y: number, width: number): Tree => ({
  type: 'Button',
  props: { name, skin: 'common/plate-paper-normal', label: text, labelSize: 48, x, y, width, height: 116 },
});

/** Covers the texts, and handles the back key itself. */
class Note extends View {
  static override uiView: Tree = {
    type: 'View',
    child: [
      { type: 'Image', props: { skin: 'common/card', centerX: 0, centerY: 0, width: 900, height: 420 } },
      {
        type: 'Label',
        props: { name: 'note', text: '再想一想', centerX: 0, centerY: 0, width: 700, align: 'center', fontSize: 72 },
      },
    ],
  };

  constructor() {
    super();
    replaceTextAll(this);
  }

  override onBack(): void {
    this.destroy();
  }
}

class Texts extends View {
  static override uiView: Tree = {
    type: 'View',
    child: [
      {
        type: 'Box',
        props: { name: 'box', centerX: 0, top: 0, width: 1360, height: 1080 },
        child: [
          {
            type: 'Label',
            props: { text: '重新加载', font: 'title', fontSize: type.size.title, x: 160, y: 40, width: 420 },
          },
          label('最佳用时', 40, 190, 240, 42),
          label('正确答案', 40, 270, 240, 42),
          label('梁下四颗珠', 40, 350, 480, 42),
          label('网络出错了，请稍后重试或联系管理员', 40, 430, 1280, 42),
          plate('again', '重新开始', 40, 540, 300),
          plate('next', '下一题', 370, 540, 260),
          plate('stay', '不退出', 660, 540, 260),
          plate('kind', '综合', 950, 540, 200),
          plate('rod', '千万位档', 40, 700, 300),
          plate('speed', '特快', 370, 700, 180),
          {
            type: 'Button',
            props: {
              name: 'start',
              skin: 'common/main-normal',
              label: '再玩一次',
              labelSize: 52,
              x: 660,
              y: 690,
              width: 420,
            },
          },
        ],
      },
    ],
  };

  constructor() {
    super();
    replaceTextAll(this);
    onClickPlaySound(this);
    const box = this.child('box');
    box?.child('start')?.on('click', this, () => Backwards.play(() => {}));
    box?.child('next')?.on('click', this, () => stage.views.add(new Note()));
  }

  override onBack(): boolean {
    if (!Backwards.playing) return false;
    Backwards.stop();
    return true;
  }
}

const tools = { GApi, SApi, Backwards };
declare global {
  /** For the browser's console and for tests. */
  var kitTools: typeof tools;
}
globalThis.kitTools = tools;

await startPage({
  background: color.paper,
  visit: 'never',
  first: () => new Texts(),
});
