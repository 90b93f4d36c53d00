import { stage, type View } from '../../engine';
import { GApi } from '../kit/GApi';
import { startPage, type PageStart } from '../kit/start';
import { RoundButton } from './buttons';

/** Puts a screen onto the stage in place of those that are there; they can come back later. */
export function showScreen<V extends View>(view: V): V {
  for (const old of [...stage.views.children]) if (old !== view) old.remove();
  stage.views.add(view);
  return view;
}

/** Starts a page that has a first screen. Where nobody else shows a back button, it brings one, above all screens. */
export const startGame = (page: PageStart & Required<Pick<PageStart, 'first'>>): Promise<void> =>
  startPage({
    ...page,
    first(param) {
      if (GApi.closesItself)
        stage.effects.add(new RoundButton({ name: 'close', icon: 'back', x: 40, y: 32 }).on('click', GApi, GApi.back));
      return page.first(param);
    },
  });
