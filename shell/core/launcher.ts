import { onMounted, onUnmounted, type Ref } from 'vue';
import { tileKey } from '../../protocol/outbox';
import type GameFrame from '../components/GameFrame.vue';
import { app } from './app';
import { takeBackKey } from './backKey';
import { columnState, tellClosed } from './columns';
import { findGame, gameAddress, tiles } from './games';
import { alert } from './notice';
import { phone } from './phone';
import { router } from './router';
import { useUser } from './stores/user';
import { remember } from '../../protocol/storage';

/** Sets whether a downloaded update may install itself now. It may not while a pupil plays. */
export function isAllowInstall(allow: boolean) {
  app.allowInstall = allow;
  if (app.platform !== 'ios' || !app.deviceready) return;
  phone.updates
    ?.setAutomatic({ on: allow })
    .then((answer) => console.info('[isAllowInstall]', answer))
    .catch((error) => console.warn('[isAllowInstall]', error));
}

const lastGame = () => `lastGame:${useUser().userId}`;
/** Returns the tile that the pupil last tapped on this phone. */
export function recentTile() {
  const last = localStorage.getItem(lastGame()) ?? '';
  // Earlier versions stored a page's id instead of an address.
  return tiles.find(({ address }) => address === last) ?? tiles.find(({ path }) => path === findGame(last)?.page.path);
}

/**
 * Shared by the home screen and the launcher screens: opens games in the screen's frame, and closes them with the back
 * key.
 */
export function useLauncher(
  frame: Ref<InstanceType<typeof GameFrame> | undefined>,
  leave: () => unknown,
  /** Reloads the screen's data, including the stars. */
  reload: () => unknown,
) {
  /**
   * Opens a page. `path` is its path with its query, and `tile` is the address that gets the stars. The column must be
   * open to the pupil, unless `usePublicBackBtn` is false.
   */
  function openGame(path: string, columnId: string, usePublicBackBtn = true, tile = path) {
    const state = usePublicBackBtn ? columnState(columnId) : 'open';
    const game = findGame(path);
    if (!useUser().accessConfig || !game) return alert('权限加载失败，请重新打开APP', '', 'oops');
    if (state !== 'open') {
      console.warn('[openGame] column is closed:', columnId, state);
      return tellClosed(columnId);
    }
    // A screen that was tapped before the game would close it.
    router.stay();
    remember(lastGame(), tile);
    sessionStorage.setItem(tileKey, tile);
    isAllowInstall(false);
    return frame.value
      ?.open({
        address: gameAddress(game),
        portrait: game.page.portrait,
        backStyle: game.id === 'link' ? 4 : 1,
      })
      .catch(() => {});
  }

  /** Opens the game again, once, after the login was lost in it. */
  async function reopen() {
    const { path, query } = router.current;
    const { game: name, ...others } = query;
    const game = typeof name === 'string' && findGame(name);
    if (!game) return;
    await router.replace({ path, query: others });
    const last = recentTile();
    const tile = [last, ...tiles].find((one) => one?.path === game.page.path) ?? last;
    if (tile) await openGame(String(name), tile.shelf, true, tile.address);
  }
  onMounted(reopen);

  /**
   * Called when a game was closed. Reloads the data, because the pupil may have earned new stars, even in a round whose
   * result the server doesn't have yet.
   */
  function closed() {
    isAllowInstall(true);
    sessionStorage.removeItem(tileKey);
    void reload();
  }

  async function back() {
    if (!(await frame.value?.back())) await leave();
  }
  onUnmounted(takeBackKey(back));

  return { openGame, closed, back };
}
