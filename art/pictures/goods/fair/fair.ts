// Additional goods for the village market, which also has cakes and toys.
import { goods } from '../goods';

export default goods(
  'garlic onion banana peach candy pretzel cupcake chocolate-bar birthday-cake ' +
    'yo-yo puzzle-piece kite soccer-ball basketball roller-skate teddy-bear backpack kick-scooter',
);
