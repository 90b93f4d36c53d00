/*
 * Opens the settings screen for the type in $_GET.
 */
import { $_GET } from '../../kit/records';
import { GameParams, setParams } from '../../play/calculation-round';
import { settingsScreens } from '../../play/calculation-settings/screens';
import { startGame } from '../../ui';

/**
 * A Map has no inherited keys, so even 'constructor' counts as unknown and gets the plus screen.
 */
const screens = new Map(Object.entries(settingsScreens));

void startGame({
  preload: ['bg/meadow'],
  later: ['bg/night'],
  first(param) {
    setParams(GameParams, param);
    const Screen = screens.get($_GET.type ?? '') ?? settingsScreens.plus;
    return new Screen();
  },
});
