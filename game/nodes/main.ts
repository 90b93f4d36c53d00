import type { ArtIndex } from '../../art/types';
import { build, loader, stage, startStage } from '../../engine';

await startStage({ background: '#FDF8F2' });
const { art } = (await (await fetch('version.json')).json()) as { art: ArtIndex };
loader.use(art);
await loader.load(Object.keys(art.groups));

stage.views.add(
  build({
    type: 'View',
    child: [
      { type: 'Label', props: { text: '节点 Nodes 123', font: 'title', fontSize: 72, x: 200, y: 40 } },
      { type: 'Button', props: { skin: 'common/main-normal', label: '开始', x: 200, y: 200 } },
      { type: 'Button', props: { skin: 'common/main-normal', label: '开始 365', x: 700, y: 200, width: 300 } },
      { type: 'Button', props: { skin: 'common/plate-paper-normal', label: '返回', x: 200, y: 400, width: 260 } },
      { type: 'Image', props: { skin: 'common/card', right: 64, top: 40, width: 500, height: 600 } },
      { type: 'NumberLabel', props: { text: '7305', x: 200, y: 600, fontSize: 180 } },
      { type: 'Label', props: { text: '7305', font: 'tvhand', x: 800, y: 600, fontSize: 180 } },
    ],
  }),
);
