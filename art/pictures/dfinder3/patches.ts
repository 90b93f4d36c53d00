/*
 * Passes on the patches that are made for number 3.
 */
import { patches } from '../../difference-scenes';

export default patches(3);
