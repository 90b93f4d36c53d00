/*
 * Shares tasks among a limited number of worker threads. Each task waits in a queue until a thread
 * is idle or a new one may start, and the thread's answer settles the task's promise and fetches
 * the next task.
 */
import { availableParallelism } from 'node:os';
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { Worker } from 'node:worker_threads';

interface Job {
  task: unknown;
  resolve: (answer: never) => void;
  reject: (error: Error) => void;
}

const start = (file: string) =>
  file.endsWith('.ts')
    ? new Worker(path.join(import.meta.dirname, 'typed.js'), { workerData: pathToFileURL(file).href })
    : new Worker(file);

/**
 * Returns a pool of threads that run one task at a time. They start when they are first needed and end with `close`.
 */
export function threads(file: string, most = Math.min(6, availableParallelism())) {
  const waiting: Job[] = [];
  const idle: Worker[] = [];
  const all: Worker[] = [];
  const next = () => {
    const job = waiting.shift();
    if (!job) return;
    let worker = idle.pop();
    if (!worker && all.length < most) all.push((worker = start(file)));
    // All threads are busy: the job returns to the front, which keeps the order, and the next
    // answer calls `next` again.
    if (!worker) return void waiting.unshift(job);
    const mine = worker;
    // A reused thread still has the `error` listener of its previous job, which would reject the
    // wrong promise.
    mine.removeAllListeners('error').removeAllListeners('message');
    mine.once('error', job.reject);
    // An answer with `error` fails only its own job, and the thread stays in use.
    mine.once('message', (answer: { error?: string }) => {
      if (answer.error) job.reject(new Error(answer.error));
      else job.resolve(answer as never);
      idle.push(mine);
      next();
    });
    mine.postMessage(job.task);
  };
  return {
    run: <T>(task: unknown) =>
      new Promise<T>((resolve, reject) => {
        waiting.push({ task, resolve, reject });
        next();
      }),
    close: () => {
      idle.length = 0;
      return Promise.all(all.splice(0).map((worker) => worker.terminate()));
    },
  };
}
