import { Button } from '../../../engine';
import { tokens } from '../../../art/tokens';

/** Makes a cell of the table. In practice, found cells turn grey. */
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
