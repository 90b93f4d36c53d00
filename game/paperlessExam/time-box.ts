import { Box, Image, ProgressBar } from '../../engine';
import { tokens } from '../../art/tokens';
import { Text } from '../ui';

const { color } = tokens;

/** Shows the time left on a map, as a bar. */
export class TimeBox extends Box {
  private readonly pkProgressBar = new ProgressBar();

  constructor() {
    super();
    const ground = new Image();
    ground.set({ skin: 'common/pill-paper', width: 400, height: 64 });
    const time = new Text();
    time.set({ name: 'time', words: '剩余时间', font: 'title', size: 30, x: 26, width: 150, height: 56 });
    time.valign = 'middle';
    this.pkProgressBar.set({ name: 'pkProgressBar', x: 180, y: 15, width: 196, height: 28, bgColor: color.paperDeep });
    this.add(ground, time, this.pkProgressBar);
    this.set({ name: 'pkProgressBox', width: 400, height: 64, mouseEnabled: false });
  }

  /** `part`: share of the time that is left, from 1 to 0. */
  show(part: number, isHurrying: boolean): void {
    this.pkProgressBar.set({ value: part, color: isHurrying ? color.wrongBright : color.rightBright });
  }
}
