import { $_GET } from '../../kit/records';
import { startPage } from '../../kit/start';
import { setParams, startRound } from '../../play/calculate';

void startPage({
  family: 'calculate',
  name: 'zoro-redidirid',
  version: '1.0.0',
  preload: ['bg/night'],
  first(param) {
    setParams(param);
    setParams($_GET);
    return startRound();
  },
});
