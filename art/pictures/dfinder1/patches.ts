/*
 * Passes on the patches that are made for number 1.
 */
import { patches } from '../../games/dfinder/pictures';

export default patches(1);
