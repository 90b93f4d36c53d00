import { Box, stage } from '../../../engine';
import { ownPage } from '../../kit/page';
import { evenTiles, Footnote, LevelGrid, Tile } from '../../ui';
import type { Mode, ThinkingGame } from './game';
import { MenuScreen } from './menu';
import type { Choice, LevelRecords } from './records';

const EDGE = 40;
const MODE = { width: 250, height: 120, gap: 22, picture: 92 };

/** Shows a game's modes, and the levels of the chosen one. */
export class GameLevelView extends MenuScreen {
  private readonly grid: LevelGrid;
  private readonly modes: readonly { mode: Mode; tile: Tile }[];
  private readonly modeBox = new Box();
  private readonly tip: Footnote;
  /** Height of modes and tip at the bottom. */
  private readonly low: number;

  constructor(
    game: ThinkingGame,
    records: LevelRecords,
    choose: (choice: Choice) => void,
    leave: () => boolean | void,
  ) {
    super(game, records, leave);
    const { friends, modes = [], rows, wonMark, opensWithLevels, how, tip = opensWithLevels && how } = game;
    const hasTip = !!tip || modes.some((mode) => mode.tip !== undefined);
    this.low = (modes.length ? MODE.height + 16 : 0) + (hasTip ? Footnote.room : 0);
    this.grid = new LevelGrid(
      {
        count: records.count,
        friends: friends?.slice(0, 4),
        rows,
        wonMark,
        state: (level) => records.state(records.at(level)),
        stars: (level) => (ownPage.starless ? undefined : records.stars(records.at(level))),
        choose: (level) => choose(records.at(level)),
      },
      { top: 108, bottom: this.low + (this.low ? 24 : 60) },
    );
    this.modes = modes.map((mode) => {
      const tile = new Tile({ name: mode.id, words: mode.label, size: 50, width: MODE.width, height: MODE.height });
      tile.set({ icon: mode.picture ?? '', iconWidth: MODE.picture });
      return { mode, tile: tile.on('click', this, this.chooseMode, mode) };
    });
    this.modeBox.add(...this.modes.map(({ tile }) => tile));
    // The first screen shouldn't have to wait for another font.
    this.tip = new Footnote('tip', !opensWithLevels);
    this.tip.visible = hasTip;
    this.add(this.grid, this.modeBox, this.tip);
  }

  override resetLevelStatus(): void {
    const { records, modes, game } = this;
    this.grid.update();
    for (const { mode, tile } of modes) tile.look = mode.id === records.mode ? 'chosen' : 'paper';
    const mode = modes.find((one) => one.mode.id === records.mode)?.mode;
    const { tip = game.opensWithLevels ? game.how : '' } = game;
    this.tip.words = mode?.tip ?? (typeof tip === 'string' ? tip : tip(records.next()?.level ?? records.count));
    super.resetLevelStatus();
  }

  protected override lay(): void {
    super.lay();
    const { width, height } = stage;
    const { modeBox, tip, modes, low } = this;
    const hasPictures = modes.some(({ mode }) => mode.picture);
    if (modes.length) {
      const pitch = Math.min(
        MODE.width + MODE.gap + (hasPictures ? MODE.picture : 0),
        (width - 2 * EDGE) / modes.length,
      );
      modes.forEach(({ tile }, i) => tile.set({ x: i * pitch, width: pitch - MODE.gap }));
      evenTiles(modes.map(({ tile }) => tile));
      modeBox.set({ x: (width - pitch * modes.length + MODE.gap) / 2, y: height - low });
    }
    tip.lay();
  }

  private chooseMode(mode: Mode): void {
    if (mode.id === this.records.mode) return;
    this.records.choose(mode.id);
    this.grid.turnToNext();
    this.resetLevelStatus();
  }
}
