// Fixes everything that the linter and the formatter can fix. Both run, even if one of them finds more errors.
import { run } from './run';

const fail = () => void (process.exitCode = 1);
await run('eslint', ['--fix', '.']).catch(fail);
await run('prettier', ['--write', '--log-level', 'warn', '.']).catch(fail);
