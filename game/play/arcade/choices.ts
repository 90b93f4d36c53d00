import { Image, type Node } from '../../../engine';
import { Option } from '../../ui';
import { NumberStepper } from '../settings-screen/box';
import type { ArcadeGame, Choice, ChoiceRow } from './game';

const WIDTH = 760;
const EDGE = 50;
const GAP = 24;
/** A number stays for 0.1 to 10 seconds. */
const TENTHS = { least: 1, most: 100 };

function secondsBox(choice: Choice): Node {
  const tenths = () => Math.round(choice.seconds * 10);
  const box = new NumberStepper(
    {
      name: 'seconds',
      tip: '每个数',
      value: () => ({ text: '【-x1-】秒', values: [choice.seconds.toFixed(1)] }),
      step: (by) => void (choice.seconds = Math.max(TENTHS.least, Math.min(TENTHS.most, tenths() + by)) / 10),
      ends: () => ({ min: tenths() <= TENTHS.least, max: tenths() >= TENTHS.most }),
    },
    WIDTH - 2 * EDGE,
    () => box.update(),
  );
  box.update();
  return box.node;
}

function rowOf({ name, values, pictures }: ChoiceRow, choice: Choice, y: number, height: number): Node[] {
  const width = (WIDTH - 2 * EDGE - GAP * (values.length - 1)) / values.length;
  const options = values.map((value, i) => {
    const option = new Option({ name: `${name}${value}`, picture: pictures[i], width, height });
    return option.set({ x: EDGE + i * (width + GAP), y }).on('click', choice, () => {
      choice[name] = value;
      mark();
    });
  });
  const mark = () => options.forEach((option, i) => (option.state = values[i] === choice[name] ? 'chosen' : 'open'));
  mark();
  return options;
}

/** The controls of a game's choices, laid out on the card of its first screen. */
export function choiceNodes({ rows, hasSeconds, how }: ArcadeGame, choice: Choice, height = 640): Node[] {
  const top = hasSeconds ? 172 : how ? 370 : 44;
  const each = (height - top - 36) / rows.length;
  return [
    ...(how ? [new Image().set({ skin: how, x: EDGE, y: 44 })] : []),
    ...(hasSeconds ? [secondsBox(choice).set({ x: EDGE, y: 48 })] : []),
    ...rows.flatMap((row, i) => rowOf(row, choice, top + i * each, each - GAP)),
  ];
}
