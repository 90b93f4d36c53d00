// Plays a round with the settings in the address: "?mode=watch&type=multiply&op1=3&op2=2".
import { $_GET } from '../../kit/records';
import { startPage } from '../../kit/start';
import { defaultParams, setParams, startRound } from '../../play/calculation-round';

void startPage({
  preload: ['bg/night'],
  first() {
    const params = defaultParams();
    setParams(params, $_GET);
    return startRound({ params });
  },
});
