import { clock } from '../../engine/clock';
import { isLangCode } from '../../lang/load';
import { defaultListening, type Listening } from '../../protocol/listening';
import type { LangCode } from '../../protocol/records';

export type Query = Readonly<Record<string, string | undefined>>;

/** The address's parameters as they stand there: not decoded, and only up to a second "=". */
export function parseQuery(search: string): Query {
  const query: Record<string, string | undefined> = Object.create(null);
  for (const part of search.replace(/^\?/, '').split('&')) {
    const [name = '', value] = part.split('=');
    if (name) query[name] = value;
  }
  return query;
}

export const $_GET = parseQuery(globalThis.location?.search ?? '');

/** The page's language. */
export let FONT_TYPE: LangCode = isLangCode($_GET.lang) ? $_GET.lang : 'CN';

export function setFontType(code: LangCode): void {
  FONT_TYPE = code;
}

export interface Domains {
  www: string;
  api: string;
  login: string;
  tts: string;
  jjpt: string;
}

/** The page's settings; games add fields of their own by extending this interface. */
export interface Configs {
  /** Development behaviour is on. */
  debug: boolean;
  /** The game's name on the server. */
  name: string;
  version: string;
  env: 'prod' | 'dev' | 'local';
  domain: Domains;
  /** Base address of the static site. */
  url: string;
  /** Width / height of the screen, rounded up to hundredths. */
  screenScale: number;
  /** The layout class that is used for it. */
  screenAdapt: 1.34 | 1.6 | 1.78 | 2;
  deviceUuid: string;
  token?: string;
  /** The app the page runs in; results are stored by it. */
  app: string;
  /** When the page's script began, on the page's clock. */
  starttime: number;
  isMobile: boolean;
  userId?: string | number;
  /** Sent as `gameParams` of visits and results. */
  params: Record<string, unknown>;
  /** Test builds answer contests by themselves: right in so many of 100. */
  autoSubmitRate?: number;
  /** How the pupil hears questions and writes answers. */
  userset: Listening;
}

/** The app's own name for the student edition: results then go to the practice service. */
export const STUDENT_APP = 'mkstudent-app';

export const NO_DEVICE = 'f'.repeat(32);

const origin = globalThis.location?.origin ?? '';

export const $_configs: Configs = {
  debug: false,
  name: '',
  version: '',
  env: 'prod',
  domain: { www: origin, api: origin, login: origin, tts: origin, jjpt: `${origin}/jjpt` },
  url: origin,
  screenScale: 1.78,
  screenAdapt: 1.78,
  deviceUuid: NO_DEVICE,
  app: 'pelora-app',
  starttime: clock.now(),
  isMobile: /Android|webOS|iPhone|iPod|BlackBerry/i.test(globalThis.navigator?.userAgent ?? ''),
  params: {},
  userset: defaultListening,
};

/** The round's parameters, which games change while they play. */
export interface Params {
  mode?: string;
  levelId?: number;
  type?: string | number;
  /** The level's time limit and the time used; -1 = no limit. */
  finishLimit?: number;
  finishTime?: number;
  [more: string]: unknown;
}

export const $_params: Params = {};

/** Records of this page's game by mode and level ("normal_3"), "recently", and whatever pages keep beside them. */
export const $_cache: Record<string, unknown> = {};

/** The question request that the page which opened this one handed over; the address's `qtype` comes first. */
export let $_qparams: Record<string, unknown> = {};
/** How its calculations are shown: in a line ("tra") or in a column ("ver"). */
export let $_qtype: 'tra' | 'ver' | undefined;

export function setQparams(param: Record<string, unknown>): void {
  $_qparams = param;
  const type = $_GET.qtype ?? param.qtype;
  $_qtype = type === 'tra' || type === 'ver' ? type : undefined;
}

/** Things of the waste sorting game: category and number. */
export const grabageIds: readonly string[] = [10, 6, 6, 4].flatMap((count, category) =>
  Array.from({ length: count }, (_, i) => `${category + 1}_${i + 1}`),
);
