import { columns as list, type Column } from '../../protocol/columns';
import { Api, succeeded } from './api';
import { useUser } from './stores/user';

/** A column is switched off with all of its parts. Looks one level deep. */
export function getSelectedKeys(keys: readonly string[], tree: readonly Column[] = list): string[] {
  const parents = tree.filter(({ child }) => child.length && child.every(({ key }) => keys.includes(key)));
  return [...new Set([...keys, ...parents.map(({ key }) => key)])];
}

/** The columns that the pupil's school has switched off. */
export async function getColumnLimit() {
  const user = useUser();
  try {
    const { payload } = await succeeded(
      Api.banUserPermissionListAll({ tvSchoolId: user.schoolId ?? 0, userId: Number(user.userId) }),
    );
    const keys = Array.isArray(payload) ? payload.flatMap((entry) => entry.permissionJson?.split(',') ?? []) : [];
    user.set({ columnLimit: getSelectedKeys([...new Set(keys.filter(Boolean))]) });
  } catch (error) {
    console.warn('[App getColumnLimit]', error);
    user.set({ columnLimit: [] });
  }
}

export const hasPermission = (key: string) => !useUser().columnLimit?.includes(key);

export type ColumnState = 'open' | 'banned' | 'later' | 'unknown';

export function columnState(key: string): ColumnState {
  const parent = list.find(({ child }) => child.some((one) => one.key === key));
  if (!hasPermission(key) || (parent && !hasPermission(parent.key))) return 'banned';
  const statusOf = (key?: string) => useUser().accessConfig?.findApps.find(({ id }) => id === key)?.status;
  if (statusOf(key) === undefined) return 'unknown';
  return statusOf(key) === 2 || statusOf(parent?.key) === 2 ? 'later' : 'open';
}
