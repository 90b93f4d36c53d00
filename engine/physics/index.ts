// Physics for things that fall, roll and bounce. Only pages that import this folder load it.
export { Body, type BodyOptions } from './body';
export { World, type WorldOptions } from './world';
