import { Button, register } from '../../engine';
import { CLICK } from './screen';
import { SoundManager } from './SoundManager';

/** A picture as a button: it clicks and grows while it is pressed. */
export class ScaleImageBtn extends Button {
  constructor(skin?: Button['skin']) {
    super();
    this.effect = 'zoom';
    this.stateNum = 1;
    if (skin) this.skin = skin;
    this.on('press', this, this.playClick);
  }

  private playClick(): void {
    SoundManager.playSound(CLICK);
  }
}

register('game.utils.ScaleImageBtn', ScaleImageBtn);
