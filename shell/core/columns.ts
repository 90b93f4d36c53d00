import { columns as list, type Column } from '../../protocol/columns';
import { Api, succeeded } from './api';
import { alert } from './notice';
import { useUser } from './stores/user';
import { fill, getLang } from './texts';

/** Adds each column whose parts are all switched off. Looks only one level deep. */
export function getSelectedKeys(keys: readonly string[], tree: readonly Column[] = list): string[] {
  const parents = tree.filter(({ child }) => child.length && child.every(({ key }) => keys.includes(key)));
  return [...new Set([...keys, ...parents.map(({ key }) => key)])];
}

/** Loads the columns that the pupil's school has switched off. */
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

/** Returns the column with this key, and the one that it belongs to. */
const within = (key: string) =>
  list.filter((column) => column.key === key || column.child.some((one) => one.key === key));
/** Whether the column is switched off for the whole app. The server then also sends a note with the reason. */
const isDisabled = (key: string) =>
  [key, ...within(key).map((one) => one.key)].some((one) => useUser().disableFn.includes(one));

export function columnState(key: string): ColumnState {
  const keys = [key, ...within(key).map((one) => one.key)];
  if (!keys.every(hasPermission) || isDisabled(key)) return 'banned';
  const statusOf = (key: string) => useUser().accessConfig?.findApps.find(({ id }) => id === key)?.status;
  if (statusOf(key) === undefined) return 'unknown';
  return keys.some((one) => statusOf(one) === 2) ? 'later' : 'open';
}

/** Tells the pupil why a column can't be opened. */
export function tellClosed(key: string): Promise<void> {
  const state = columnState(key);
  if (state === 'unknown') return alert('权限加载失败，请重新打开APP', '', 'oops');
  if (state === 'later') return alert('该栏目暂未开放');
  const column = list.flatMap((one) => [one, ...one.child]).find((one) => one.key === key);
  const note = isDisabled(key) && useUser().disableNote;
  return alert(
    fill('【-x1-】今天不开放', getLang(column?.title ?? '')),
    note || '学校把这里关上了，问问老师吧。',
    'sleep',
  );
}
