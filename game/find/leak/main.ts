import { SettingsView } from '../../play/settings-screen';
import { startGame } from '../../ui';
import { startParams } from './params';
import { LeakRound } from './round';
import { leakPlan } from './settings';

void startGame({
  preload: ['bg/leak', 'bg/leak-fence', 'bg/meadow'],
  first() {
    const params = startParams();
    const start = () => new LeakRound(params, home).play();
    const home: SettingsView = new SettingsView(leakPlan(params), [{ name: 'startBtn', label: '开始', press: start }]);
    return home;
  },
});
