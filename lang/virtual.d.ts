/**
 * Tells TypeScript that modules under `virtual:lang/` export a string by default.
 */
declare module 'virtual:lang/*' {
  const table: string;
  export default table;
}
