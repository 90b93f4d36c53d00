import { stage, View } from '../../engine';
import { GApi } from '../kit/GApi';
import { RoundButton } from './buttons';

/** Puts a screen onto the stage in place of those that are there; they can come back later. */
export function showScreen<V extends View>(view: V): V {
  for (const old of [...stage.views.children]) if (old !== view) old.remove();
  stage.views.add(view);
  return view;
}

/** The shell's back button, for a page that has to bring its own: above all screens, hidden inside the shell. */
export function addBackButton(): RoundButton {
  const button = new RoundButton({ name: 'close', icon: 'back', x: 40, y: 32, visible: GApi.closesItself });
  button.on('click', button, () => {
    const top = stage.views.topmost<View>((node) => node instanceof View && !!node.onBack);
    // A screen that doesn't take it leaves it to whoever opened the page.
    if (!top || top.onBack!() === false) GApi.leave();
  });
  stage.effects.add(button);
  return button;
}
