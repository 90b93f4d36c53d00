import type { ArtIndex } from '../../../art/types';
import { tokens } from '../../../art/tokens';
import { loader, stage, startStage } from '../../../engine';
import { CrowdView } from './crowd';
import { NodesView } from './view';

await startStage({ background: tokens.color.paper });
const { art, start } = (await (await fetch('version.json')).json()) as { art: ArtIndex; start: string[] };
loader.use(art);
await loader.load(start);

function open(): void {
  const view = new NodesView();
  view.on('again', view, () => {
    view.destroy();
    open();
  });
  stage.views.add(view);
}

const address = new URLSearchParams(location.search);
// `?crowd` measures the speed, and `?motion` shows animations.
if (address.has('crowd')) stage.views.add(new CrowdView());
else if (address.has('motion')) stage.views.add(new (await import('./motion')).MotionView());
else open();
