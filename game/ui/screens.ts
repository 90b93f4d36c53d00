import { stage, View } from '../../engine';
import { GApi } from '../kit/GApi';
import { RoundButton } from './buttons';

/** Puts a screen onto the stage in place of those that are there; they can come back later. */
export function showScreen<V extends View>(view: V): V {
  for (const old of [...stage.views.children]) if (old !== view) old.remove();
  stage.views.add(view);
  return view;
}

/** The shell's back button, for a page that was opened by itself: above all screens, hidden inside the shell. */
export function addBackButton(): RoundButton {
  const button = new RoundButton({ name: 'close', icon: 'back', x: 40, y: 32, visible: GApi.alone });
  button.on('click', button, () =>
    stage.views.topmost<View>((node) => node instanceof View && !!node.onBack)?.onBack!(),
  );
  stage.effects.add(button);
  return button;
}
