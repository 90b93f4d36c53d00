import { GApi } from '../../kit/GApi';
import { $_GET } from '../../kit/records';

/** Where the page around this one has its files; nothing when there is none, or a foreign one. */
function hostBase(): string {
  try {
    return String(globalThis.parent?.app?.static ?? '');
  } catch {
    return '';
  }
}

/** Lessons show their own abacus again when this page is left. Whether one of them took over. */
export function tellHost(): boolean {
  const base = hostBase();
  if ($_GET.runEnv === 'ketang' && base.includes('/ketang')) void GApi.post('openFlash', 'finger');
  else if (base.includes('/jiaoxue2')) void GApi.post('closeFlash', 'JiaoxueFinger');
  else return false;
  return true;
}
