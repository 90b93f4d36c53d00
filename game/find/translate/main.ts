import { SettingsView } from '../../play/settings-screen';
import { startGame } from '../../ui';
import { TranslateRound } from './round';
import { refusal, startParams } from './rules';
import { translatePlan } from './settings';

const MESSAGE = 2500;

void startGame({
  preload: ['bg/translate', 'bg/meadow'],
  first() {
    const params = startParams();
    const start = () => {
      const refused = refusal(params);
      if (refused) home.tip(refused, MESSAGE);
      else new TranslateRound(params, home).play();
    };
    const home: SettingsView = new SettingsView(translatePlan(params), [
      { name: 'startBtn', label: '开始', press: start },
    ]);
    return home;
  },
});
