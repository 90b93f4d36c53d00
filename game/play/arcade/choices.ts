import { Box, Image, type Node, type Picture } from '../../../engine';
import { Option, optionGroup } from '../../ui';
import { StepperGroup } from '../settings-screen/group';
import type { ArcadeGame, Choice, ChoiceRow } from './game';

/** Limits of the time for which a number is shown, in tenths of a second. */
const TENTHS = { least: 1, most: 100 };
const HOW = 180;

function secondsGroup(choice: Choice): Node {
  const tenths = () => Math.round(choice.seconds * 10);
  const group: StepperGroup = new StepperGroup(
    {
      name: 'seconds',
      tip: '每个数',
      value: () => ({ text: '【-x1-】秒', values: [choice.seconds.toFixed(1)] }),
      step: (by) => void (choice.seconds = Math.max(TENTHS.least, Math.min(TENTHS.most, tenths() + by)) / 10),
      ends: () => ({ min: tenths() <= TENTHS.least, max: tenths() >= TENTHS.most }),
    },
    () => group.update(),
  );
  group.update();
  return group;
}

function groupOf({ name, values, pictures }: ChoiceRow, choice: Choice): Node {
  const options = values.map((value, i) =>
    new Option({ name: `${name}${value}`, picture: pictures[i] }).on('click', choice, () => {
      choice[name] = value;
      mark();
    }),
  );
  const mark = () => options.forEach((option, i) => (option.state = values[i] === choice[name] ? 'chosen' : 'open'));
  mark();
  return optionGroup(options);
}

/** The picture is as high as the choices beside it. */
function howGroup(skin: Picture): Node {
  const picture = new Image().set({ skin, mouseEnabled: false });
  const scale = HOW / picture.height;
  return new Box().set({ width: picture.width * scale, height: HOW }).add(picture.set({ scale }));
}

/** Returns the controls for a game's choices, as groups for its first screen. */
export const choiceNodes = ({ how, rows, hasSeconds }: ArcadeGame, choice: Choice): Node[] => [
  ...(how ? [howGroup(how)] : []),
  ...(hasSeconds ? [secondsGroup(choice)] : []),
  ...rows.map((row) => groupOf(row, choice)),
];
