export { GameOverView, showResult } from './view';
