// Things that fall, roll and bounce. Only pages that import it load it.
export { Body, type BodyOptions } from './body';
export { World, type WorldOptions } from './world';
