import { animate, Box, Drawing, finishTweens, Image, inTurn, to, together } from '../../../engine';
import { isCalm } from '../../ui';
import { LEVELS } from './rules';

const HEIGHT = 112;
const ROAD = 84;
/** Space for the house and the school at the ends, in pixels. */
const ENDS = { left: 96, right: 110 };
const HOPS = 2;

/**
 * The way from home to school, shown above a question. It has a stone for each sign, and shows how far the dog has
 * come.
 */
export class Way extends Box {
  private readonly road = new Drawing();
  private readonly home = new Image();
  private readonly school = new Image();
  private readonly dog = new Image();

  /** `at` is the sign where the dog stands. `isPassed` tells whether another sign was passed. */
  constructor(
    private at: number,
    private readonly isPassed: (sign: number) => boolean,
  ) {
    super();
    const { road, home, school, dog } = this;
    home.set({ skin: 'security/home', anchorY: 1, y: HEIGHT, scale: 0.42 });
    school.set({ skin: 'security/school', anchorX: 1, anchorY: 1, y: HEIGHT, scale: 0.32 });
    dog.set({ name: 'walker', skin: 'security/dog', anchorX: 0.5, anchorY: 1, y: ROAD + 6, scale: 0.42 });
    this.set({ name: 'way', height: HEIGHT, mouseEnabled: false }).add(road, home, school, dog);
    this.on('resize', this, this.lay);
  }

  /** Moves the dog to the next sign, or into the school. */
  go(): void {
    const { dog } = this;
    this.at++;
    finishTweens(dog);
    const [x, y] = [dog.x, dog.y];
    const far = this.placeOf(this.at) - x;
    this.draw();
    if (isCalm()) return void (dog.x = x + far);
    const hop = (i: number) =>
      together(
        to(dog, { x: x + (far * (i + 1)) / HOPS }, 260, 'linear'),
        inTurn(to(dog, { y: y - 26 }, 130, 'quadOut'), to(dog, { y }, 130, 'cubicIn')),
      );
    animate(dog, ...Array.from({ length: HOPS }, (_, i) => hop(i)));
  }

  private lay(): void {
    this.school.x = this.width;
    this.dog.x = this.placeOf(this.at);
    this.draw();
  }

  private placeOf(sign: number): number {
    const start = ENDS.left + 40;
    return start + ((this.width - ENDS.right - 30 - start) * (sign - 1)) / LEVELS;
  }

  private draw(): void {
    const { road, width, at } = this;
    road.clear().rect(60, ROAD - 4, width - 120, 26, { fill: '#D6BE8C', radius: 13 });
    road.rect(60, ROAD - 8, width - 120, 24, { fill: '#F6E6C0', radius: 12 });
    for (let sign = 1; sign <= LEVELS; sign++)
      road.circle(this.placeOf(sign), ROAD + 4, 7, {
        fill: sign < at || this.isPassed(sign) ? '#FFC533' : '#D6BE8C',
      });
  }
}
