// Mends what the linter and the formatter can mend. Each has its turn, also where the other one finds more than that.
import { run } from './run';

const fail = () => void (process.exitCode = 1);
await run('eslint', ['--fix', '.']).catch(fail);
await run('prettier', ['--write', '--log-level', 'warn', '.']).catch(fail);
