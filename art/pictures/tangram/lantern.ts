/*
 * Exports the lantern picture on its own, 150 in size.
 */
import { plain } from '../../draw';

export default { lantern: plain('red-paper-lantern', 150) };
