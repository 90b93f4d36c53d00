import { app } from './app';
import { versionLess } from './lib';
import { ask } from './notice';
import { phone } from './phone';
import { getLang } from './texts';

const HOUR = 3_600_000;

interface Latest {
  latest: { version: string; url: string };
}

/**
 * Looks for a newer version of the app: a hot code update on Android, the store's version on iOS. Browsers always load
 * the newest.
 */
export const Upgrade: {
  isAppFrequently: boolean;
  appCheckInterval: number;
  appCheckFrequently: number;
  appCheckTimer: number;
  startAppCheck(frequently?: boolean): void;
  stopAppCheck(): void;
  appCheck(): Promise<unknown>;
  fetchIOSVersion(): Promise<Latest>;
} = {
  isAppFrequently: true,
  appCheckInterval: 6 * HOUR,
  /** Milliseconds between checks after a start or a failed check, until one succeeds. */
  appCheckFrequently: HOUR / 6,
  appCheckTimer: 0,

  startAppCheck(frequently: boolean = Upgrade.isAppFrequently): void {
    Upgrade.stopAppCheck();
    Upgrade.isAppFrequently = frequently;
    const interval = frequently ? Upgrade.appCheckFrequently : Upgrade.appCheckInterval;
    if (!interval) {
      console.info('[Upgrade startAppCheck] start, interval:', interval);
      return;
    }
    Upgrade.appCheckTimer = window.setInterval(async () => {
      // An update, or a question about one, would interrupt the pupil's game.
      if (!app.allowInstall) return;
      try {
        await Upgrade.appCheck();
        if (!Upgrade.isAppFrequently) return;
        console.info('[Upgrade startAppCheck] appCheck,检测正常，高频检测切换成正常的低频检测 frequently:', frequently);
        Upgrade.startAppCheck(false);
      } catch (error) {
        console.warn('[Upgrade startAppCheck]', error);
      }
    }, interval);
  },

  stopAppCheck(): void {
    clearInterval(Upgrade.appCheckTimer);
  },

  async appCheck(): Promise<unknown> {
    console.info('[Upgrade appCheck]');
    if (app.platform === 'android') {
      await phone.updates?.sync();
      return;
    }
    if (app.platform !== 'ios') return new Promise(() => {});
    const { latest } = await Upgrade.fetchIOSVersion();
    if (versionLess(app.version, latest.version)) {
      const yes = await ask({
        title: getLang('发现新版本，马上更新？'),
        ok: getLang('更新'),
        cancel: getLang('以后再说'),
      });
      if (yes) await phone.openOutside(latest.url);
    }
    return '';
  },

  /** Loads the latest version in the store. The address is a setting of the build. */
  async fetchIOSVersion(): Promise<Latest> {
    const address = import.meta.env.VITE_IOS_VERSION;
    if (!address) return { latest: { version: app.version, url: '' } };
    return (await fetch(address, { credentials: 'omit' })).json();
  },
};
