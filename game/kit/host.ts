import { GApi } from './GApi';
import { $_GET } from './records';

/** Returns the address of the surrounding page's files. Returns '' if there is no such page, or if it can't be read. */
function hostBase(): string {
  try {
    return String(globalThis.parent?.app?.static ?? '');
  } catch {
    return '';
  }
}

/**
 * Tells a surrounding lesson that this page is closing, so that it shows its own guide again. Returns whether there was
 * one.
 */
export function tellHost(guide: 'finger' | 'think'): boolean {
  const base = hostBase();
  if ($_GET.runEnv === 'ketang' && base.includes('/ketang')) void GApi.post('openFlash', guide);
  else if (guide === 'finger' && base.includes('/jiaoxue2')) void GApi.post('closeFlash', 'JiaoxueFinger');
  else return false;
  return true;
}
