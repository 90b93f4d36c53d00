// Node.js knows more of the language than the phones do.
interface Int16Array {
  findLastIndex(test: (value: number, index: number) => unknown): number;
}
interface Float32Array {
  findLastIndex(test: (value: number, index: number) => unknown): number;
}
