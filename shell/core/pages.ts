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
  const further = shallowRef<Entry[]>([]);
  const isBusy = ref(false);
  const { data, isAway, reload } = useLoading(
    async () => {
      const { payload } = await load({ pageNum: 1, pageSize });
      further.value = [];
      return payload;
    },
    { name },
  );
  const records = computed(() => [...(data.value?.records ?? []), ...further.value]);
  const hasMore = computed(() => records.value.length < (data.value?.total ?? 0));
  async function next() {
    if (isBusy.value) return;
    isBusy.value = true;
    try {
      const pageNum = Math.floor(records.value.length / pageSize) + 1;
      further.value = [...further.value, ...(await load({ pageNum, pageSize })).payload.records];
    } catch (error) {
      await catchErrorMessage(error);
    } finally {
      isBusy.value = false;
    }
  }
  return { records, isLoaded: computed(() => Boolean(data.value)), isAway, reload, hasMore, next };
}
