import { tokens } from '../../../art/tokens';
import {
  addFont,
  ColorFilter,
  randomInt,
  stage,
  timers,
  tween,
  View,
  type Animation,
  type Box,
  type Button,
  Image,
  type Clip,
  type Drawing,
  type List,
  type Node,
  type NumberLabel,
  type Panel,
  type Picture,
  type ProgressBar,
  type Tree,
} from '../../../engine';
import { narrowScale } from '../../ui';
import { lists, numbers, press } from './trees';

const { color } = tokens;
addFont('sunset', { font: 'tvhand', colors: [color.gold, color.coralBright], stroke: color.ink, strokeWidth: 0.05 });
const animals = ['fox', 'frog', 'rabbit', 'penguin', 'hedgehog', 'owl', 'turtle', 'koala'] as const;

/** Shows all kinds of nodes. Each one moves or reacts to touches. */
export class NodesView extends View {
  static override uiView: Tree = {
    type: 'View',
    child: [
      { type: 'Drawing', props: { var: 'squares', cached: true } },
      { type: 'Label', props: { text: '节点', font: 'title', fontSize: 72, left: 200, top: 42 } },
      {
        type: 'Image',
        props: { skin: 'common/bead-small-gold', tiled: true, left: 460, right: 380, top: 76, height: 24 },
      },
      { type: 'NumberLabel', props: { var: 'clock', font: 'sunset', fontSize: 72, right: 64, top: 40 } },
      press,
      numbers,
      lists,
    ],
  };

  declare squares: Drawing;
  declare clock: NumberLabel;
  declare pressBox: Box;
  declare numbersBox: Box;
  declare listsBox: Box;
  declare startBtn: Button;
  declare changeBtn: Button;
  declare tabs: Box;
  declare timeBar: ProgressBar;
  declare beadClip: Clip;
  declare pie: Drawing;
  declare face: Image;
  declare greyFox: Image;
  declare cells: Box;
  declare mascot: Animation;
  declare ranking: List;
  declare shelf: Panel;

  private seconds = 0;

  constructor() {
    super();
    this.place();
    stage.on('resize', this, this.place);

    this.startBtn.on('click', this, this.start);
    this.changeBtn.on('click', this, this.toggleNumbers);
    for (const tab of this.tabs.children) tab.on('click', this, this.choose, tab as Button);
    const sound = this.pressBox.child<Button>('sound')!;
    sound.on('click', this, () => (sound.selected = !sound.selected));
    this.pressBox.child('redo')!.on('click', this, () => this.emit('again'));
    for (const bead of this.shelf.children) bead.on('click', this, this.hop, bead);

    this.face.mask = new Image().set({ skin: 'common/bead-white', y: 20, width: 130, height: 76 });
    this.greyFox.filters = [new ColorFilter({ saturation: 0 })];
    this.beadClip.play();
    this.mascot.play(0, true);

    this.ranking.renderItem = this.fillRow;
    this.ranking.data = Array.from({ length: 100 }, (_, i) => 9900 - i * 37);

    timers.loop(1000, this, this.tick);
    this.tick();
    this.start();
  }

  /** Places the three cards at the left, in the centre and at the right. On narrow screens they are smaller. */
  private place(): void {
    const scale = narrowScale();
    const top = 585 - 430 * scale;
    this.pressBox.set({ scale, left: 64 * scale, top });
    this.numbersBox.set({ scale, centerX: 0, top });
    this.listsBox.set({ scale, right: 64 * scale, top });
    this.squares.clear();
    for (let x = 0; x <= stage.width; x += 72) this.squares.line(x, 0, x, 1080, color.square, 4);
    for (let y = 0; y <= 1080; y += 72) this.squares.line(0, y, stage.width, y, color.square, 4);
  }

  private tick(): void {
    const two = (value: number) => String(value).padStart(2, '0');
    this.clock.text = `${two(Math.floor(this.seconds / 60))}:${two(this.seconds % 60)}`;
    const share = (this.seconds % 12) / 12;
    this.pie.clear().circle(0, 0, 46, { fill: color.paperDeep });
    if (share) this.pie.pie(0, 0, 46, -90, -90 + 360 * share, { fill: color.coralBright });
    this.pie.circle(0, 0, 46, { line: color.paperEdge, lineWidth: 4 });
    this.seconds++;
  }

  private start(): void {
    this.timeBar.value = 0;
    tween(this.timeBar, { value: 1 }, 10_000);
  }

  private choose(tab: Button): void {
    for (const other of this.tabs.children as Button[]) other.selected = other === tab;
  }

  private toggleNumbers(): void {
    this.changeBtn.selected = !this.changeBtn.selected;
    if (this.changeBtn.selected) timers.loop(25, this, this.changeNumbers);
    else timers.clear(this, this.changeNumbers);
  }

  private changeNumbers(): void {
    for (let i = 0; i < 25; i++) {
      const cell = this.cells.children[randomInt(0, this.cells.children.length - 1)] as NumberLabel;
      cell.set({ text: randomInt(0, 99), fontSize: randomInt(20, 40) });
    }
  }

  private hop(bead: Node): void {
    tween(bead, { y: 24 }, 120, 'quadOut', () => tween(bead, { y: 0 }, 300, 'backOut'));
  }

  private readonly fillRow = (row: Node, index: number): void => {
    row.child<Image>('animal')!.skin = `nodes/${animals[index % animals.length]!}` satisfies Picture;
    row.child<NumberLabel>('place')!.text = `第${index + 1}名`;
    row.child<NumberLabel>('points')!.text = this.ranking.data[index];
  };
}
