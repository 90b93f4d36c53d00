// Starts a thread whose file is written in TypeScript. This file is plain JavaScript, because threads start without the
// TypeScript loader.
import { workerData } from 'node:worker_threads';
import { register } from 'tsx/esm/api';

register();
await import(workerData);
