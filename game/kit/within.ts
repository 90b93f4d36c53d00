/** Resolves with the job's result, or with `undefined` after `ms` milliseconds. The job itself continues. */
export function within<T>(ms: number, job: Promise<T>): Promise<T | undefined> {
  let timer = 0;
  const limit = new Promise<undefined>((resolve) => (timer = window.setTimeout(resolve, ms)));
  return Promise.race([job, limit]).finally(() => clearTimeout(timer));
}
