import type { Configs, Domains, Query } from './records';

/** Addresses of the system's services and of its developers' machines. They all come from the build's settings. */
export interface Deployment {
  /** Base address of each service. Default: the page's own origin. */
  production: Partial<Domains>;
  development: Partial<Domains>;
  /** Hosts of the development server. */
  hosts: readonly string[];
  /** Prefixes of hosts inside the development network, for example "192.168.". */
  networks: readonly string[];
  /** Parts of an address that only occur on a developer's own machine. */
  folders: readonly string[];
  /** Login token for development runs that aren't given one. */
  token?: string;
}

/** Each variable is named here, because otherwise the build would copy its whole environment into this file. */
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
/** `services` is the base address that the shell uses too. */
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

/** Page families have three different ways to recognise a development run. */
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

/** Sets the environment and its service addresses. In a development run also sets the login token. */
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
