import { fork, type ChildProcess } from 'node:child_process';
import { ignoreClosedOutput } from '../server/crash';

export interface SupervisorOptions {
  args?: string[];
  env?: NodeJS.ProcessEnv;
  /** Milliseconds until the script is started again. Doubled each time it ends within a minute. */
  pause?: number;
  /** Seconds without a sign of life after which the script is killed. */
  patience?: number;
}

const LONGEST_PAUSE = 30_000;
const SETTLED = 60_000;
/** Milliseconds that the script has for ending after a request to stop. */
const FAREWELL = 10_000;

/**
 * Runs a script in its own process and restarts it whenever it ends unexpectedly. The script sends 'beat' when it is
 * ready, and then every second. A script that fails before its first 'beat' isn't restarted.
 */
export class Supervisor {
  process!: ChildProcess;
  /** Resolves with the exit code once the script has ended for good. */
  readonly ended: Promise<number>;
  private end!: (code: number) => void;
  private hasServed = false;
  private isStopping = false;
  private startedAt = 0;
  private pause: number;
  private next?: NodeJS.Timeout;

  constructor(
    private readonly script: string,
    private readonly options: SupervisorOptions = {},
  ) {
    this.pause = options.pause ?? 500;
    ignoreClosedOutput();
    this.ended = new Promise((resolve) => (this.end = resolve));
    this.start();
  }

  private start(): void {
    const { args = [], env = process.env, patience = 30 } = this.options;
    const child = fork(this.script, args, {
      execArgv: ['--import', 'tsx'],
      env: { ...env, ...(this.hasServed && { SERVED_BEFORE: '1' }) },
    });
    this.process = child;
    this.startedAt = performance.now();
    let silent = 0;
    let watch: NodeJS.Timeout | undefined;
    child.on('message', () => {
      silent = 0;
      if (watch) return;
      if (this.hasServed) console.error('The server is running again.');
      this.hasServed = true;
      // Counts seconds instead of comparing times, because after the computer has been asleep a long silence is normal.
      watch = setInterval(() => {
        if (++silent < patience) return;
        console.error("The server doesn't respond, so it is restarted.");
        child.kill('SIGKILL');
      }, 1000);
    });
    let isGone = false;
    const gone = (code: number | null) => {
      if (isGone) return;
      isGone = true;
      clearInterval(watch);
      // The process was asked to end.
      if (this.isStopping || code === 0) this.end(0);
      else if (this.hasServed) this.again();
      else this.end(code ?? 1);
    };
    child.on('exit', gone);
    child.on('error', () => gone(1));
  }

  private again(): void {
    if (performance.now() - this.startedAt > SETTLED) this.pause = this.options.pause ?? 500;
    console.error(`The server has stopped unexpectedly. It is restarted in ${this.pause / 1000} s.`);
    this.next = setTimeout(() => this.start(), this.pause);
    this.pause = Math.min(LONGEST_PAUSE, 2 * this.pause);
  }

  stop(): Promise<number> {
    if (!this.isStopping) console.log('Saving the data and stopping the server ...');
    this.isStopping = true;
    clearTimeout(this.next);
    if (this.process.exitCode !== null || this.process.signalCode !== null) this.end(0);
    // Windows has no signals. `kill` would end the process there before it has saved its data, so it is disconnected
    // instead.
    if (process.platform === 'win32' && this.process.connected) this.process.disconnect();
    else this.process.kill('SIGTERM');
    setTimeout(() => this.process.kill('SIGKILL'), FAREWELL).unref();
    return this.ended;
  }
}
