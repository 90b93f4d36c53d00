import { Box, Image, stage, View } from '../../../engine';
import { tokens } from '../../../art/tokens';
import { SoundManager } from '../../kit/SoundManager';
import { evenTiles, RoundButton, Tile } from '../../ui/buttons';
import { LevelGrid } from '../../ui/level-grid';
import { fitMiddle } from '../../ui/middle';
import { Pill } from '../../ui/pills';
import { Text } from '../../ui/text';
import type { Mode, ThinkingGame } from './game';
import type { LevelRecords } from './records';

const { type } = tokens;
const EDGE = 40;
const MODE = { width: 250, height: 120, gap: 22 };

/** A game's modes and levels. It lives as long as the page. */
export class LevelScreen extends View {
  private readonly grid: LevelGrid;
  private readonly modes: readonly { mode: Mode; tile: Tile }[];
  private readonly modeBox = new Box();
  private readonly tip = new Text();
  private readonly name_ = new Text();
  private readonly total = new Pill('', 'common/star-on');
  private readonly music = new RoundButton({ name: 'music', icon: 'sound' });

  constructor(
    private readonly game: ThinkingGame,
    private readonly records: LevelRecords,
    choose: (level: number) => void,
    private readonly leave: () => void,
  ) {
    super();
    const { ground, friends, modes = [], title, starless } = game;
    const bg = new Image();
    bg.set({ name: 'bg', skin: ground, centerX: 0, bottom: 0 });
    this.grid = new LevelGrid({
      count: records.count,
      friends: friends?.slice(0, 4),
      state: (level) => records.state(records.at(level)),
      stars: (level) => (starless ? undefined : records.stars(records.at(level))),
      choose,
    });
    this.modes = modes.map((mode) => {
      const tile = new Tile({ name: mode.id, words: mode.label, size: 50, width: MODE.width, height: MODE.height });
      return { mode, tile: tile.on('click', this, this.chooseMode, mode) };
    });
    this.modeBox.add(...this.modes.map(({ tile }) => tile));
    this.name_.set({
      name: 'title',
      words: title,
      font: 'title',
      size: type.size.title,
      height: 108,
      valign: 'middle',
    });
    this.tip.set({
      name: 'tip',
      size: 40,
      bold: true,
      align: 'center',
      height: 60,
      valign: 'middle',
      mouseEnabled: false,
    });
    this.music.on('click', this, this.toggleMusic);
    this.total.visible = !starless;
    this.add(bg, this.name_, this.total, this.music, this.grid, this.modeBox, this.tip);
    records.changed = () => this.update();
    this.on('added', this, this.update);
    this.on('resize', this, this.lay);
    void records.refresh();
  }

  override onBack(): void {
    this.leave();
  }

  /** Shows what the pupil has won, and the mode. */
  update(): void {
    const { records } = this;
    this.grid.update();
    const all = records.all();
    this.total.words = `${all.reduce((sum, choice) => sum + records.stars(choice), 0)} / ${3 * all.length}`;
    for (const { mode, tile } of this.modes) tile.look = mode.id === records.mode ? 'chosen' : 'paper';
    const mode = this.modes.find((one) => one.mode.id === records.mode)?.mode;
    this.tip.words = mode?.tip ?? this.game.tip ?? '';
    this.music.set({ selected: !SoundManager.playing(), icon: SoundManager.playing() ? 'sound' : 'mute' });
    this.lay();
  }

  private chooseMode(mode: Mode): void {
    if (mode.id === this.records.mode) return;
    this.records.choose(mode.id);
    this.update();
  }

  private toggleMusic(): void {
    if (SoundManager.playing()) SoundManager.pauseMusic();
    else SoundManager.resumeMusic();
    this.update();
  }

  private lay(): void {
    const { width, height } = stage;
    const edge = width > 2100 ? tokens.stage.safeSide : EDGE;
    const { music, total, name_, grid, modeBox, tip, modes } = this;
    music.set({ x: width - edge - music.width, y: 32 });
    total.set({ x: music.x - 20 - total.width, y: 36 });
    name_.set({ x: edge + 140, y: 32, width: total.x - edge - 180 });
    const low = (modes.length ? MODE.height + 16 : 0) + (tip.words === '' ? 0 : 70);
    fitMiddle(grid, { width, height }, { top: 96, bottom: low + (low ? 24 : 60), side: 40 });
    if (modes.length) {
      const pitch = Math.min(MODE.width + MODE.gap, (width - 2 * EDGE) / modes.length);
      modes.forEach(({ tile }, i) => tile.set({ x: i * pitch, width: pitch - MODE.gap }));
      evenTiles(modes.map(({ tile }) => tile));
      modeBox.set({ x: (width - pitch * modes.length + MODE.gap) / 2, y: height - low });
    }
    tip.set({ x: EDGE, width: width - 2 * EDGE, y: height - 82 });
  }
}
