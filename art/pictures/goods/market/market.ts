// Additional goods for the market with five stalls.
import { goods } from '../goods';

export default goods(
  'bell-pepper leafy-green lemon ice-cream soft-ice-cream lollipop ' +
    'glass-of-milk beverage-box bubble-tea cup-with-straw hot-beverage teacup-without-handle ' +
    'teapot mate tropical-drink coconut honey-pot baby-bottle ' +
    'egg cut-of-meat meat-on-bone poultry-leg bacon oyster cheese-wedge',
);
