/*
 * Starts the numbered game with a TrainStory; the hero is a single picture of the engine, centred
 * by its anchors.
 */
import { Image } from '../../../engine';
import { startNumbered } from '../../play/numbered/start';
import { TrainStory } from './story';

void startNumbered({
  story: () => new TrainStory(),
  ground: 'bg/game1021',
  preload: ['game1021/track'],
  music: { tune: 'game1021/tune' },
  hero: () => new Image().set({ skin: 'game1021/engine', anchorX: 0.5, anchorY: 0.5, scale: 1.2 }),
});
