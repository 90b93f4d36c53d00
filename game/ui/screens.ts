import { stage, type View } from '../../engine';
import { GApi } from '../kit/GApi';
import { startPage, type PageStart } from '../kit/start';
import { RoundButton } from './buttons';

/** Shows a screen in place of the current ones. These are kept, so that they can be shown again. */
export function showScreen<V extends View>(view: V): V {
  for (const old of [...stage.views.children]) if (old !== view) old.remove();
  stage.views.add(view);
  return view;
}

/**
 * Starts a page that has a first screen. If nothing else shows a back button, the page adds its own above all screens.
 */
export const startGame = (page: PageStart & Required<Pick<PageStart, 'first'>>): Promise<void> =>
  startPage({
    ...page,
    first(param) {
      if (GApi.closesItself)
        stage.effects.add(new RoundButton({ name: 'close', icon: 'back', x: 40, y: 32 }).on('click', GApi, GApi.back));
      return page.first(param);
    },
  });
