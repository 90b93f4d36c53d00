/*
 * Combines the first page, which `useLoading` loads and reloads, with the rows that `next`
 * appends. Both parts feed `records` and `hasMore`, and a successful reload drops the appended
 * rows, so the list starts again from page 1.
 */
import { computed, ref, shallowRef } from 'vue';
import { useLoading } from './loading';
import { catchErrorMessage } from './notice';
import { initPageSize } from './practice';

/** Loads a long list from the server, one screenful of rows at a time. */
export function usePages<Entry>(
  load: (page: { pageNum: number; pageSize: number }) => Promise<{ payload: { total: number; records: Entry[] } }>,
  { name, more = 0 }: { name: string; more?: number },
) {
  const pageSize = initPageSize(innerWidth, innerHeight) + more;
  /** The rows after the first page, and the total that came with the latest ones. */
  const further = shallowRef<{ total: number; records: Entry[] }>();
  const isBusy = ref(false);
  const { data, isAway, reload } = useLoading(
    async () => {
      const { payload } = await load({ pageNum: 1, pageSize });
      // Cleared only after the reply has come, so a failed reload leaves the appended rows in
      // place.
      further.value = undefined;
      return payload;
    },
    { name },
  );
  const records = computed(() => [...(data.value?.records ?? []), ...(further.value?.records ?? [])]);
  const hasMore = computed(() => records.value.length < ((further.value ?? data.value)?.total ?? 0));
  async function next() {
    if (isBusy.value) return;
    isBusy.value = true;
    try {
      // The page follows from the rows already shown: with 16 rows and a page size of 8, page 3 is
      // next.
      const pageNum = Math.floor(records.value.length / pageSize) + 1;
      const { total, records: rows } = (await load({ pageNum, pageSize })).payload;
      further.value = { total, records: [...(further.value?.records ?? []), ...rows] };
    } catch (error) {
      await catchErrorMessage(error);
    } finally {
      isBusy.value = false;
    }
  }
  return { records, isLoaded: computed(() => Boolean(data.value)), isAway, reload, hasMore, next };
}
