import type { ArtIndex } from '../../art/types';
import { tokens } from '../../art/tokens';
import { loader, stage, startStage } from '../../engine';
import { NodesView } from './view';

await startStage({ background: tokens.color.paper });
const { art } = (await (await fetch('version.json')).json()) as { art: ArtIndex };
loader.use(art);
await loader.load(Object.keys(art.groups));
stage.views.add(new NodesView());
