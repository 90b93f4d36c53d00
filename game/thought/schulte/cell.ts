import { Button } from '../../../engine';
import { tokens } from '../../../art/tokens';

/** A cell of the table; a found one is grey in practice. */
export function cell(sign: string, width: number, labelSize: number): Button {
  const { white } = tokens.color;
  return new Button().set({
    name: `cell${sign}`,
    skin: 'schulte/cell-normal',
    width,
    height: width,
    label: sign,
    labelSize,
    labelFont: 'tvhand',
    labelColors: `${white},${white},${white},#4f4f4f`,
  });
}
