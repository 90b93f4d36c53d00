import { Button, register } from '../../engine';
import { clicks } from './screen';

/** A picture as a button: it clicks and grows while it is pressed. */
export class ScaleImageBtn extends Button {
  constructor(skin?: Button['skin']) {
    super();
    this.effect = 'zoom';
    this.stateNum = 1;
    if (skin) this.skin = skin;
    clicks(this);
  }
}

register('game.utils.ScaleImageBtn', ScaleImageBtn);
