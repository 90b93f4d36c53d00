import { Box, Image, measureText, ProgressBar, tween, type Picture } from '../../engine';
import { tokens } from '../../art/tokens';
import { say, Text, type Words } from '../ui';

const { color } = tokens;
const HEIGHT = 122;
const HEAD = 96;
const SIDE = 10;
const SIZE = 34;
const GAP = 8;

/** Shows hit points: those of the wall at the left, and mirrored those of a monster. */
export class BloodBox extends Box {
  private readonly ground = new Image();
  private readonly blood = new ProgressBar();
  private readonly hpLabel = new Text();
  private readonly nameLabel = new Text();
  private readonly avatarBox = new Box();
  private readonly avatar = new Image();

  constructor(
    name: string,
    private readonly isMirrored = false,
  ) {
    super();
    const { ground, blood, hpLabel, nameLabel, avatarBox, avatar } = this;
    ground.set({ skin: 'common/plate-paper-normal', height: HEIGHT });
    blood.set({ name: 'blood', height: 30, value: 1, color: isMirrored ? color.gold : color.rightBright });
    blood.set({ bgColor: color.paperDeep, scaleX: isMirrored ? -1 : 1 });
    hpLabel.set({ name: 'hpLabel', font: 'title', size: SIZE, height: 44, valign: 'middle' });
    nameLabel.set({ name: 'nameLabel', font: 'title', size: SIZE, height: 44, valign: 'middle' });
    avatarBox.set({ name: 'avatarBox', width: HEAD, height: HEAD, y: 8 });
    avatar.set({ name: 'avatar', width: HEAD, height: HEAD });
    avatarBox.add(avatar);
    this.add(ground, avatarBox, blood, hpLabel, nameLabel);
    this.set({ name, width: 480, height: HEIGHT, mouseEnabled: false, visible: false });
    this.on('resize', this, this.lay);
    this.lay();
  }

  /** Shows the box, and moves the bar to its new length. */
  show(hp: number, max: number, name: Words, avatar: Picture): void {
    const value = max > 0 ? Math.min(1, Math.max(0, hp / max)) : 0;
    const isNew = !this.visible || this.avatar.skin !== avatar;
    this.hpLabel.words = `HP: ${hp}/${max}`;
    this.nameLabel.words = name;
    this.avatar.skin = avatar;
    this.visible = true;
    this.lay();
    if (isNew) this.blood.value = value;
    else tween(this.blood, { value }, 300);
  }

  private lay(): void {
    const { ground, blood, hpLabel, nameLabel, avatarBox, width, isMirrored } = this;
    const left = isMirrored ? SIDE + 8 : SIDE + HEAD + 12;
    const room = width - HEAD - 2 * SIDE - 16;
    // Divides the width by the texts' lengths, because names may be long and both texts should have the same size.
    const [name, hp] = [nameLabel, hpLabel].map(
      ({ words, font }) => measureText(say(words), { font, fontSize: SIZE }).width,
    );
    const share = (name! + 1) / (name! + hp! + 2);
    const free = room - GAP;
    ground.width = width;
    avatarBox.x = isMirrored ? width - SIDE - HEAD : SIDE;
    blood.set({ x: isMirrored ? left + room : left, y: 66, width: room });
    const [first, second] = isMirrored ? [hpLabel, nameLabel] : [nameLabel, hpLabel];
    const wide = free * (isMirrored ? 1 - share : share);
    first.set({ x: left, y: 14, width: wide, align: 'left' });
    second.set({ x: left + wide + GAP, y: 14, width: free - wide, align: 'right' });
  }
}
