import { Box, Image } from '../../../engine';
import { ownPage } from '../../kit/page';
import { Option, shortTime, Text, TitleCards } from '../../ui';
import type { Mode } from './rules';

const WIDTH = 1000;
const CARD = { y: 440, height: 560 };
const ways: Record<Mode, { sign: string; how: string }> = {
  normal: { sign: '+', how: '点几个灯笼，让它们加起来等于24。攒够十颗星星！' },
  signs: { sign: '+ - × ÷', how: '先点一个灯笼，再点符号，再点另一个。四个数字都要用上，算出24！' },
};

/** The game's name, how it is played, and whether with sums or with all signs. */
export class StartCard extends Box {
  private readonly how = new Text();
  private readonly best = new Text();
  private readonly options: readonly { mode: Mode; option: Option }[];

  constructor(
    choose: (mode: Mode) => void,
    private readonly bestOf: (mode: Mode) => number | undefined,
  ) {
    super();
    const card = new Image().set({ skin: 'common/card', y: CARD.y, width: WIDTH, height: CARD.height });
    const title = new TitleCards(ownPage.title, ['sum24/lantern-1', 'sum24/lantern-2', 'sum24/lantern-3'], WIDTH);
    this.how.set({ name: 'how', flows: true, size: 46, align: 'center', valign: 'middle' });
    this.how.set({ x: 60, y: CARD.y + 40, width: WIDTH - 120, height: 190 });
    this.best.set({ name: 'best', size: 40, align: 'center', valign: 'middle' });
    this.best.set({ x: 60, y: CARD.y + CARD.height - 96, width: WIDTH - 120, height: 60 });
    this.options = (Object.keys(ways) as Mode[]).map((mode, i) => {
      const option = new Option({ name: mode, words: ways[mode].sign, size: 92, width: 420, height: 180 });
      option.set({ x: 60 + i * 460, y: CARD.y + 256 }).on('click', this, choose, mode);
      return { mode, option };
    });
    this.add(card, title, this.how, this.best, ...this.options.map(({ option }) => option));
    this.set({ name: 'startCard', width: WIDTH, height: CARD.y + CARD.height });
  }

  show(mode: Mode): void {
    for (const one of this.options) one.option.state = one.mode === mode ? 'chosen' : 'open';
    this.how.words = ways[mode].how;
    const best = this.bestOf(mode);
    this.best.words = best === undefined ? '' : { text: '最快【-x1-】', values: [shortTime(best)] };
  }
}
