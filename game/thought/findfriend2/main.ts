import { Image } from '../../../engine';
import { startRounds } from '../../play/arcade/start';
import { toLauncher } from '../../play/launcher/leave';
import { Option, Text } from '../../ui';
import { FriendsRound } from './round';
import { targets, type Target } from './rules';

let target: Target = 5;

/** The choice of the sum that two friends must make. */
function choices() {
  const how = new Text();
  how.set({ name: 'content', words: '找呀找呀找朋友，数字朋友们都走散了，快来帮帮它们吧!', flows: true, size: 42 });
  how.set({ x: 60, y: 48, width: 640, height: 200, align: 'center', valign: 'middle' });
  const options = targets.map((one, i) => {
    const option = new Option({ name: `level${i + 1}`, words: `${one}的朋友`, size: 56, width: 318, height: 152 });
    option.set({ x: 50 + (i % 2) * 342, y: 268 + Math.floor(i / 2) * 172 });
    return option.on('click', option, () => {
      target = one;
      mark();
    });
  });
  const mark = () => options.forEach((option, i) => (option.state = targets[i] === target ? 'chosen' : 'open'));
  mark();
  return [how, ...options];
}

void startRounds({
  ground: 'bg/findfriend2',
  hero: () => new Image().set({ skin: 'findfriend2/hero', anchorX: 0.5, anchorY: 0.42 }),
  choices,
  round: (leave) => new FriendsRound(target, leave),
  leave: () => toLauncher('vurerEdov'),
});
