import { operations, type OperationName } from '../../protocol/operations';
import { app } from './app';

/** Addresses of the services. Without a setting, the app uses the server that it was loaded from. */
const settings = {
  production: import.meta.env.VITE_SERVICES ?? '',
  development: import.meta.env.VITE_SERVICES_DEV ?? import.meta.env.VITE_SERVICES ?? '',
  developmentHosts: (import.meta.env.VITE_DEV_HOSTS ?? 'localhost,127.0.0.1,[::1]').split(','),
  /** The company's web site, which has the legal pages. */
  site: import.meta.env.VITE_SITE ?? '',
  /** Names of other apps that share the pupil's phone number, joined by "、". */
  sisterApps: import.meta.env.VITE_SISTER_APPS ?? '',
};

let forced: boolean | undefined;
function detect(): boolean {
  if (settings.developmentHosts.includes(location.hostname)) {
    console.info('[Api.Urls] 检测到hostname是测试hostname，使用内网API接口 forceDebug = true');
    return true;
  }
  if (app.runEnv !== 'dev') return false;
  console.info('[Api.Urls] 检测到本地运行环境参数，使用内网API接口 forceDebug = true, app.runEnv:', app.runEnv);
  return true;
}

export const Urls = {
  /** Whether the development services are used. */
  get forceDebug(): boolean {
    return (forced ??= detect());
  },
  /** False if the app uses the development services. Game pages get the same setting. */
  checkEnv: () => !Urls.forceDebug,
  of: (name: OperationName) => Urls.at(operations[name].path),
  at: (path: string) =>
    new URL((Urls.forceDebug ? settings.development : settings.production) + path, location.href).href,
  sisterApps: settings.sisterApps,
  legal: (name: string, query: string) => `${settings.site}/legal/${name}.html?${query}`,
  /** Whether an address belongs to our own services. Only they may receive the token. */
  isOwn: (url: string) => {
    const { origin } = new URL(url, location.href);
    return [settings.production, settings.development, ''].some(
      (base) => new URL(base || '/', location.href).origin === origin,
    );
  },
};
