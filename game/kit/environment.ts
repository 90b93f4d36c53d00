import type { Configs, Domains, Query } from './records';

/** Where the system's services and its developers' machines are. All of it comes from the build's settings. */
export interface Deployment {
  /** Base addresses by environment; none = the page's own origin. */
  production: Partial<Domains>;
  development: Partial<Domains>;
  /** Hosts of the development server. */
  hosts: readonly string[];
  /** Beginnings of hosts inside the development network ("192.168."). */
  networks: readonly string[];
  /** Parts of addresses that only a developer's own machine has. */
  folders: readonly string[];
  /** Login of a development run that gets none. */
  token?: string;
}

/** Each by its own name: else the whole environment, with each build's stamp, would stand in this file. */
const settings: Record<string, string | undefined> = {
  WWW: import.meta.env.VITE_WWW,
  API: import.meta.env.VITE_API,
  LOGIN: import.meta.env.VITE_LOGIN,
  TTS: import.meta.env.VITE_TTS,
  DEV_WWW: import.meta.env.VITE_DEV_WWW,
  DEV_API: import.meta.env.VITE_DEV_API,
  DEV_LOGIN: import.meta.env.VITE_DEV_LOGIN,
  DEV_TTS: import.meta.env.VITE_DEV_TTS,
  SERVICES: import.meta.env.VITE_SERVICES,
  SERVICES_DEV: import.meta.env.VITE_SERVICES_DEV,
  DEV_HOSTS: import.meta.env.VITE_DEV_HOSTS,
  DEV_NETWORKS: import.meta.env.VITE_DEV_NETWORKS,
  DEV_FOLDERS: import.meta.env.VITE_DEV_FOLDERS,
  DEV_TOKEN: import.meta.env.VITE_DEV_TOKEN,
};
const setting = (name: string): string => settings[name] ?? '';
const list = (name: string) => setting(name).split(',').filter(Boolean);
/** `services` is where the shell finds the services, too. */
const domains = (prefix: string, services: string): Partial<Domains> => {
  const given = {
    www: setting(`${prefix}WWW`),
    api: setting(`${prefix}API`) || services,
    login: setting(`${prefix}LOGIN`) || services,
    tts: setting(`${prefix}TTS`),
  };
  return Object.fromEntries(Object.entries(given).filter(([, address]) => address));
};

export const deployment: Deployment = {
  production: domains('', setting('SERVICES')),
  development: domains('DEV_', setting('SERVICES_DEV') || setting('SERVICES')),
  hosts: list('DEV_HOSTS'),
  networks: list('DEV_NETWORKS'),
  folders: list('DEV_FOLDERS'),
  token: setting('DEV_TOKEN') || undefined,
};

/** Page families tell a development run apart in three ways. */
export type EnvironmentRule = 'exam' | 'game' | 'flash';

type Found = Pick<Configs, 'env' | 'debug'>;

export function detectEnvironment(
  rule: EnvironmentRule,
  address: string,
  runEnv: string | undefined,
  { hosts, networks, folders }: Deployment,
): Found {
  const { host, hostname } = new URL(address);
  const inFolder = folders.some((folder) => address.includes(folder));
  const inNetwork = networks.some((network) => hostname.startsWith(network));
  const asked = runEnv === 'dev';
  if (rule === 'flash') {
    if (inFolder) return { env: 'local', debug: true };
    return asked || inNetwork ? { env: 'dev', debug: true } : { env: 'prod', debug: false };
  }
  if (asked || hosts.includes(host)) return { env: 'dev', debug: false };
  if (inFolder || inNetwork) return { env: rule === 'exam' ? 'dev' : 'local', debug: true };
  return { env: 'prod', debug: false };
}

/** Fills in the environment, the services that go with it and, in a development run, its login. */
export function applyEnvironment(
  configs: Configs,
  rule: EnvironmentRule,
  address: string,
  query: Query,
  where = deployment,
): void {
  Object.assign(configs, detectEnvironment(rule, address, query.runEnv, where));
  const { production, development } = where;
  const given = {
    tts: production.tts ?? production.api,
    ...(configs.env === 'prod' ? production : development),
  };
  for (const [role, base] of Object.entries(given)) if (base) configs.domain[role as keyof Domains] = base;
  configs.domain.jjpt = `${configs.domain.api}/jjpt`;
  if (configs.debug) configs.token ??= where.token;
}
