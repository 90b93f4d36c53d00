import { burst } from '../../draw/animate';
import type { Timeline } from '../../types';

/** A lantern disappears with sparks and falling paper. */
const explode: Timeline = {
  width: 320,
  height: 320,
  ms: 800,
  parts: burst(160, 160, { count: 9, reach: 140, ms: 800 }),
};

export default { btn_explode: explode };
