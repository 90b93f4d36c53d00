/** Groups the whole part's digits: "-1234.5678" becomes "-1,234.5678". */
export function thousandSeparator(number: number | string): string {
  const text = String(number);
  const point = text.indexOf('.');
  const whole = point < 0 ? text : text.slice(0, point);
  return whole.replace(/\d(?=(?:\d{3})+$)/g, '$&,') + text.slice(whole.length);
}
