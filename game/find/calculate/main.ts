import { $_GET } from '../../kit/records';
import { startPage } from '../../kit/start';
import { GameParams, setParams } from '../../play/calculation-round';
import { settingsScreens } from '../../play/calculation-settings';

const screens = new Map(Object.entries(settingsScreens));

void startPage({
  preload: ['bg/meadow'],
  later: ['bg/night'],
  first(param) {
    setParams(GameParams, param);
    const Screen = screens.get($_GET.type ?? '') ?? settingsScreens.plus;
    return new Screen();
  },
});
