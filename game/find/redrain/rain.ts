import { animate, Box, call, Image, pick, random, to, wait } from '../../../engine';
import { SoundManager } from '../../kit/SoundManager';
import { Air, type Flyer } from '../../play/drill/air';
import type { Hero } from '../../play/drill/view';
import { shake } from '../../ui';

const petals = ['redrain/petal-1', 'redrain/petal-2', 'redrain/petal-3'] as const;
const SIZE = 92;

/** Petals float down. Most of them stay beside the number. */
export class DisturbRain extends Air {
  readonly most = 24;

  protected launch(mayCross: boolean, isFirst: boolean): Flyer {
    const { number, width, height } = this;
    const left = Math.max(40, number.x - SIZE / 2);
    const right = Math.max(40, width - number.x - number.width - SIZE / 2);
    const crosses = mayCross && random() < 0.5;
    const side = random() * (left + right);
    const x = crosses ? number.x + random() * number.width : side < left ? side : width - (side - left);
    const petal = new Image().set({ skin: pick(petals), anchorX: 0.5, anchorY: 0.5, x });
    petal.set({ scale: 0.75 + random() * 0.25, y: isFirst ? random() * height : -SIZE, rotation: random() * 360 });
    this.add(petal);
    const speed = 0.16 + random() * 0.12;
    const turn = (random() - 0.5) * 0.16;
    let age = random() * 6000;
    const flyer: Flyer = {
      crosses,
      move(passed) {
        age += passed;
        const y = petal.y + speed * passed;
        petal.set({ x: x + 26 * Math.sin(age / 620), y, rotation: petal.rotation + turn * passed });
        if (y > number.y + number.height) flyer.crosses = false;
        if (y < height + SIZE) return true;
        petal.destroy();
        return false;
      },
    };
    return flyer;
  }
}

/** Position of the fox's nose. */
const NOSE = { x: 190, y: 216 };

/** A fox that stays dry. Each right answer drops a petal on its nose. */
export class Fox extends Box implements Hero {
  private readonly fox = new Image().set({ skin: 'redrain/fox' });
  private readonly petal = new Image().set({ skin: 'redrain/petal-3', anchorX: 0.5, anchorY: 0.5, scale: 0.6 });

  constructor() {
    super();
    this.set({ name: 'hero', width: this.fox.width, height: this.fox.height });
    this.petal.visible = false;
    this.add(this.fox, this.petal);
  }

  begin(): void {
    this.petal.visible = false;
  }

  /** The petal tickles, so the fox sneezes it away before the next numbers. */
  rest(): void {
    const { petal } = this;
    if (!petal.visible) return;
    SoundManager.playSound('comic/sneeze');
    animate(
      petal,
      to(petal, { x: NOSE.x - 160, y: NOSE.y - 90, rotation: -200, alpha: 0 }, 500, 'cubicOut'),
      call(() => (petal.visible = false)),
    );
  }

  answer(isRight: boolean): void {
    const { petal, fox } = this;
    if (!isRight) return shake(fox);
    petal.set({ visible: true, alpha: 1, x: NOSE.x + 150, y: -180, rotation: 160 });
    animate(
      petal,
      to(petal, { x: NOSE.x - 70, y: 40, rotation: 40 }, 420, 'sineOut'),
      to(petal, { ...NOSE, rotation: 0 }, 380, 'sineInOut'),
      call(() => SoundManager.playSound('comic/pop')),
    );
    animate(fox, wait(820), to(fox, { y: -26 }, 130, 'cubicOut'), to(fox, { y: 0 }, 130, 'cubicIn'));
  }
}
