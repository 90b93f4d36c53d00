/**
 * A decimal text without needless zeros: -007.50 is -7.5. Works on the text, so no digit is lost in long numbers or
 * small decimals.
 */
export function plainNumber(text: string): string {
  const [whole = '', decimals = ''] = text.replace('-', '').split('.');
  const digits = whole.replace(/^0+(?=\d)/, '') || '0';
  const rest = decimals.replace(/0+$/, '');
  const number = rest ? `${digits}.${rest}` : digits;
  return text.startsWith('-') && number !== '0' ? `-${number}` : number;
}
