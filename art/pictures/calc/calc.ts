// What only the calculation game shows.
import { plain } from '../../draw';

export default {
  stopwatch: plain('stopwatch', 64),
  flash: plain('high-voltage', 64),
  target: plain('bullseye', 64),
};
