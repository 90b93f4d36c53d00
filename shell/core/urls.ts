import { operations, type OperationName } from '../../protocol/operations';
import { app } from './app';

/** Where the services are. Without a setting they are where the app came from. */
const settings = {
  production: import.meta.env.VITE_SERVICES ?? '',
  development: import.meta.env.VITE_SERVICES_DEV ?? import.meta.env.VITE_SERVICES ?? '',
  developmentHosts: (import.meta.env.VITE_DEV_HOSTS ?? 'localhost,127.0.0.1,[::1]').split(','),
  /** The maker's web site with the legal pages. */
  site: import.meta.env.VITE_SITE ?? '',
  /** Other apps that a pupil's phone number also belongs to, joined by "、". */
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
  /** False when the shell runs against the development services; game pages are told so. */
  checkEnv: () => !Urls.forceDebug,
  of: (name: OperationName) => Urls.at(operations[name].path),
  at: (path: string) =>
    new URL((Urls.forceDebug ? settings.development : settings.production) + path, location.href).href,
  sisterApps: settings.sisterApps,
  legal: (name: string, query: string) => `${settings.site}/legal/${name}.html?${query}`,
  /** Whether an address belongs to our own services: only they ever get the login. */
  isOwn: (url: string) => {
    const { origin } = new URL(url, location.href);
    return [settings.production, settings.development, ''].some(
      (base) => new URL(base || '/', location.href).origin === origin,
    );
  },
};
