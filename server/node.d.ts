// Methods that Node.js has but phones may lack.
interface Int16Array {
  findLastIndex(test: (value: number, index: number) => unknown): number;
}
interface Float32Array {
  findLastIndex(test: (value: number, index: number) => unknown): number;
}
