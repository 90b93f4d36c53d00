import type { Sound } from '../../art/addresses';
import { tokens } from '../../art/tokens';
import type { ArtIndex } from '../../art/types';
import { clock, loader, measureText, stage, startStage, View } from '../../engine';
import { awaitedPictures } from '../../engine/image';
import { changeDrawnTexts, useFonts } from '../../engine/text';
import { loadLanguage } from '../../lang/load';
import { setLangArr, type LangPair } from '../../lang/lookup';
import { playThoughSilent } from '../../protocol/browser/audible';
import { drawnNumbers } from '../../protocol/digits';
import { download } from '../../protocol/browser/download';
import { pupilKey } from '../../protocol/outbox';
import { asksFor } from '../../protocol/sorts';
import { applyEnvironment } from './environment';
import { families, type FamilySettings } from './families';
import { GApi } from './GApi';
import { onLogout } from './http';
import { getUserSet } from './listening';
import { usePlatform } from './platform';
import { $_configs, $_GET, $_params, FONT_TYPE, setQparams, STUDENT_APP } from './records';
import { ownPage } from './page';
import { loadStored } from './results';
import { design, getScreenAdapt, getScreenScale } from './screen';
import { outbox, SApi, uploads } from './SApi';
import { SoundManager } from './SoundManager';
import { setLangSpeed } from './speech';
import { isOnline } from './waiting';
import { within } from './within';

/** Settings of a page that aren't in the page registry. */
export interface PageStart extends Partial<FamilySettings> {
  /** Files to load besides the page's picture groups: backgrounds, sounds, data. */
  preload?: readonly string[];
  /** Art that only later screens need. It loads after the first screen is visible. */
  later?: readonly string[];
  /**
   * Creates the first screen, which is then added to the stage. `param` comes from the page that opened this one.
   * Question players don't have this function, because they start with `init`.
   */
  first?: (param: Record<string, unknown>) => View | void | Promise<View | void>;
}

/**
 * Longest time to wait for the shell, in milliseconds. It normally answers immediately; otherwise the page continues
 * without its answer.
 */
const SHELL_LIMIT = 3000;
/** Longest time that the first screen waits for the server, in milliseconds. */
const SERVER_LIMIT = 1500;

async function askLanguage(): Promise<void> {
  try {
    const text = GApi.alone ? undefined : await within(SHELL_LIMIT, GApi.post('getLanguageResource'));
    if (text) setLangArr(JSON.parse(text) as LangPair[]);
    else await loadLanguage(FONT_TYPE);
  } catch (error) {
    console.error('[startPage] Texts stay Chinese because their translation failed to load.', error);
  }
}

async function askLogin(): Promise<void> {
  const device = within(SHELL_LIMIT, GApi.post('getUUID'));
  $_configs.token = $_GET.token || (await within(SHELL_LIMIT, GApi.post('getToken'))) || $_configs.token;
  $_configs.deviceUuid = (await device) || $_configs.deviceUuid;
}

async function askParam(): Promise<Record<string, unknown>> {
  const param = await within(SHELL_LIMIT, GApi.post('getParam'));
  return param && typeof param === 'object' ? { ...param } : {};
}

type Files = Record<'start' | 'later', string[]> & { art: ArtIndex };

/**
 * Loads the page's list of files. A network with a login page answers with that page instead, so the request is
 * repeated until the real file arrives.
 */
async function askFiles(cache?: RequestCache): Promise<Files> {
  const response = await download('version.json', 4000, 10, cache);
  try {
    return (await response.json()) as Files;
  } catch {
    await new Promise((resolve) => setTimeout(resolve, 2000));
    return askFiles('reload');
  }
}

async function tellVisit(): Promise<void> {
  const accessParams = {
    gameName: $_configs.name,
    gameVersion: $_configs.version,
    gameParams: JSON.stringify($_configs.params),
    loadTime: Math.round(clock.now() - $_configs.starttime),
    timestamp: Date.now(),
  };
  const { data } = await SApi.add_game_access(accessParams);
  if (data) $_configs.userId = data;
}

/** Fills the global records from the page's address and family. */
function fillRecords(settings: FamilySettings & PageStart) {
  const { name, version } = ownPage;
  const { app, environment, params, practice, loginOnLogout } = settings;
  $_configs.name = name;
  $_configs.version = version;
  $_configs.app = practice !== 'none' && $_GET.app === STUDENT_APP ? STUDENT_APP : app;
  applyEnvironment($_configs, environment, location.href, $_GET);
  if (FONT_TYPE === 'JA') document.documentElement.lang = 'ja';
  $_configs.screenScale = getScreenScale(innerWidth, innerHeight);
  $_configs.screenAdapt = getScreenAdapt();
  $_configs.userId = sessionStorage.getItem(pupilKey) ?? undefined;
  Object.assign($_params, params);
  if ($_GET.mode) $_params.mode = $_GET.mode;
  if ($_GET.levelId) $_params.levelId = parseInt($_GET.levelId);
  uploads.practice = practice;
  onLogout.login = loginOnLogout;
}

/** Returns the source and type of the questions, as the page's address defines them. */
function questionSource(): Record<string, unknown> {
  const { from = '', type = '' } = $_GET;
  return {
    from: /level|formula/.test(from) ? from : 'custom',
    type: asksFor(type, 'multiply', 'divide') ? type : 'plus,minus',
  };
}

/**
 * Handles the loss of the graphics context, which makes the page black. The game pauses, and if the context doesn't
 * return soon, the page is reopened.
 */
function watchPicture(): void {
  const views = () => stage.views.drawn.filter((node) => node instanceof View);
  /** Whether the rounds were left since the context was lost, because the loss is reported repeatedly. */
  let hasLeft = false;
  stage.on('sight', stage, (isThere) => {
    hasLeft = false;
    if (isThere) clock.resume('black');
    else if (!views().some(({ isLive }) => isLive)) clock.pause('black');
  });
  stage.on('blind', stage, () => {
    if (!GApi.alone) void GApi.post('reopen');
    if (hasLeft) return;
    hasLeft = true;
    // Rounds store the answers given so far.
    for (const view of views() as { leaveNow?(): void }[]) view.leaveNow?.();
    if (GApi.alone) location.reload();
  });
}

/**
 * Reopens the page after the second failure to load code, if the server can be reached. Some browsers don't request a
 * failed script again until then.
 */
function watchImports(): void {
  let hasFailed = false;
  addEventListener('vite:preloadError', async () => {
    if (hasFailed && (await isOnline())) {
      if (GApi.alone) location.reload();
      else void GApi.post('reopen');
    }
    hasFailed = true;
  });
}

/**
 * Sounds that would be heard too late if they were only requested when needed. The sounds of each row load one after
 * another, so that half of the browser's connections stay free for the round.
 */
const earlySounds: readonly Sound[][] = [
  ['common/countdown', 'common/wrong-1', 'common/wrong-2'],
  ['common/click', 'common/key', 'common/bead', 'common/click-2'],
  ['common/right-1', 'common/right-2', 'common/right-3', 'common/right-4'],
];

/** Resolves after the next frame has been drawn. From then on the page reacts to taps. */
export const drawn = () => new Promise<void>((resolve) => requestAnimationFrame(() => setTimeout(resolve)));

/** Starts a page, from the first questions to the shell until the first screen is visible. Must be called only once. */
export async function startPage(page: PageStart): Promise<void> {
  playThoughSilent();
  watchImports();
  const family: FamilySettings = families[ownPage.family];
  const settings = { ...family, portrait: ownPage.portrait ?? family.portrait, ...page };
  fillRecords(settings);
  Object.assign(design, { height: undefined }, settings.design);
  const { init } = settings;
  GApi.init({ init });
  if (FONT_TYPE === 'JA') useFonts(tokens.type.japanese);
  changeDrawnTexts((text) => drawnNumbers(FONT_TYPE, text));

  // All these requests run at the same time, because they don't depend on each other.
  const pupil = askLogin().then(() => within(SERVER_LIMIT, getUserSet()));
  const answers = Promise.all([askParam(), pupil, askLanguage()]);
  // Starting the graphics blocks a slow phone, so the pictures are requested before that.
  const { art, start, later } = await askFiles();
  loader.use(art);
  const pictures = loader.load([...start, ...(page.preload ?? [])]);
  await startStage({
    width: settings.portrait ? 1080 : 1920,
    height: settings.portrait ? 1920 : 1080,
    fixed: settings.portrait ? 'width' : 'height',
    background: settings.background,
  });
  watchPicture();
  usePlatform({
    views: () => stage.views.drawn.filter((node) => node instanceof View),
    windows: () => stage.packages,
    get width() {
      return stage.width;
    },
    get height() {
      return stage.height;
    },
    get visible() {
      return stage.visible;
    },
    onVisibility: (run) => void stage.on('visibility', stage, run),
    measure: measureText,
    fetch: (...request) => fetch(...request),
  });
  for (const event of ['pause', 'resume', 'back'] as const) void GApi.post(`${event}AddEventListener`, event);
  if (settings.blackBack) GApi.styleBack({ color: '#000000' });
  const [param] = await answers;
  await pictures;

  setQparams(param);
  if (Number(param.speed)) {
    $_params.speed = Number(param.speed);
    setLangSpeed(Number(param.speed));
  }
  Object.assign($_configs.params, settings.environment === 'flash' && questionSource(), {
    width: stage.width,
    height: stage.height,
  });
  if (settings.visit !== 'never') {
    const told = tellVisit().catch((error: unknown) => console.warn('[startPage visit]', error));
    if (settings.visit === 'first') await within(SERVER_LIMIT, told);
  }
  if ($_configs.userId) loadStored($_configs.userId);

  loader.hold();
  const first = await page.first?.(param);
  if (first && !first.parent) stage.views.add(first);
  await within(SHELL_LIMIT, loader.load(awaitedPictures(stage.views)));
  void GApi.post('loaded');
  void drawn().then(() => {
    // `npm run bench` measures the time until this mark.
    performance.mark('started');
    void loader.loadLetters();
    loader.release();
    void loader.load([...later, ...(page.later ?? [])]).then(() => {
      for (const row of earlySounds) SoundManager.load(row);
    });
  });
  // Without a shell, nobody else would start the question player.
  if (GApi.alone) await init?.({});
  void outbox.flush();
}
