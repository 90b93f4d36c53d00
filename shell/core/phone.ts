import { app } from './app';
import { showFocus } from './keyboard';
import { remember } from '../../protocol/storage';

/**
 * The phone's functions that the app uses. In a browser they use web standards or do nothing. Plug-ins are only loaded
 * on phones.
 */
export interface DeviceInfo {
  /** Name and version of the native bridge. */
  bridge: [name: string, version: string];
  uuid: string;
  model: string;
  platform: string;
  version: string;
  manufacturer: string;
  isVirtual: boolean;
  serial: string;
}

export type Orientation = 'landscape' | 'portrait' | OrientationType;
/** Where to share: with all friends, or in a chat with one. */
export type ShareScene = 'timeline' | 'session';
/** Result of sharing a picture: another app received it, or it was only saved on this device. */
export type Shared = 'shared' | 'saved';
type PhoneEvent = 'back' | 'pause' | 'resume';
type Listener = () => void;

/** Plug-ins that a phone build may add. */
interface OwnPlugins {
  Updates?: { sync(): Promise<void>; setAutomatic(options: { on: boolean }): Promise<unknown> };
  TextZoom?: { set(options: { value: number }): Promise<void> };
  QuestionAudio?: { releaseAll(): Promise<void> };
  Custom?: { share(picture: Record<'type' | 'imageUrl' | 'scene' | 'title' | 'description', string>): Promise<void> };
}

interface Native {
  isNativePlatform(): boolean;
  getPlatform(): string;
}
const native = () => {
  const bridge = (globalThis as { Capacitor?: Native }).Capacitor;
  return bridge?.isNativePlatform() ? bridge : undefined;
};

const listeners: Record<PhoneEvent, Set<Listener>> = { back: new Set(), pause: new Set(), resume: new Set() };
const emit = (event: PhoneEvent) => [...listeners[event]].forEach((listener) => listener());

/**
 * Reasons why the app is paused. It resumes when none is left. For example, the phone may be turned while another app
 * is open.
 */
const reasons = new Set<string>();
function standStill(reason: string, stands: boolean) {
  const before = reasons.size;
  if (stands) reasons.add(reason);
  else reasons.delete(reason);
  if (!before !== !reasons.size) emit(before ? 'resume' : 'pause');
}

let own: OwnPlugins = {};
let info: DeviceInfo | undefined;
let awake: WakeLockSentinel | undefined;
let wantsAwake = false;

/** Returns this installation's random id, because browsers have no device id. */
function browserId() {
  const stored = localStorage.getItem('deviceUuid');
  if (stored) return stored;
  const id = Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) => byte.toString(16).padStart(2, '0')).join(
    '',
  );
  remember('deviceUuid', id);
  return id;
}

async function startNative() {
  const [{ Capacitor, registerPlugin }, { App }, { Device }] = await Promise.all([
    import('@capacitor/core'),
    import('@capacitor/app'),
    import('@capacitor/device'),
  ]);
  const plugin = <K extends keyof OwnPlugins>(name: K) =>
    Capacitor.isPluginAvailable(name) ? registerPlugin<NonNullable<OwnPlugins[K]>>(name) : undefined;
  own = {
    Updates: plugin('Updates'),
    TextZoom: plugin('TextZoom'),
    QuestionAudio: plugin('QuestionAudio'),
    Custom: plugin('Custom'),
  };
  // Text keeps its size, because the app scales whole screens. Android's web view would enlarge only the text, whatever
  // the styles say.
  await own.TextZoom?.set({ value: 1 }).catch((error) => console.info('[phone TextZoom]', error));
  await App.addListener('backButton', () => emit('back'));
  await App.addListener('pause', () => standStill('away', true));
  await App.addListener('resume', () => standStill('away', false));
  const [id, device, about] = await Promise.all([Device.getId(), Device.getInfo(), App.getInfo()]);
  app.platform = Capacitor.getPlatform() as typeof app.platform;
  app.platformVersion = device.osVersion;
  app.version = about.version;
  info = {
    bridge: ['capacitor', about.build],
    uuid: id.identifier,
    model: device.model,
    platform: device.operatingSystem,
    version: device.osVersion,
    manufacturer: device.manufacturer,
    isVirtual: device.isVirtual,
    serial: 'unknown',
  };
}

/** In a browser, Escape and the browser's back button act as the back key. */
function escape(event: KeyboardEvent) {
  if (event.key !== 'Escape' || event.defaultPrevented) return;
  // Otherwise the same key press would also close a dialog, even one that it has just opened.
  event.preventDefault();
  // The key may have been pressed inside a game's frame, where only this function listens.
  showFocus();
  emit('back');
}

function startBrowser() {
  addEventListener('keydown', escape);
  document.addEventListener('visibilitychange', () => {
    standStill('away', document.hidden);
    // Browsers release the wake lock of a page in the background, so it is requested again.
    if (!document.hidden && wantsAwake) void phone.keepAwake(true);
  });
  info = {
    bridge: ['browser', '1'],
    uuid: browserId(),
    model: 'browser',
    platform: 'web',
    version: '',
    manufacturer: '',
    isVirtual: false,
    serial: 'unknown',
  };
}

/**
 * Turns the browser's back button into the back key. It adds a history entry below the app's own. The back button leads
 * to it, and the app immediately returns and emits 'back'. The entry is added at the first touch, because browsers skip
 * entries that were added without one.
 */
export function trapBrowserBack() {
  const lay = () => {
    removeEventListener('pointerdown', lay, true);
    removeEventListener('keydown', lay, true);
    if (history.state?.above) return;
    history.replaceState({ ...history.state, below: true }, '');
    history.pushState({ ...history.state, below: false, above: true }, '');
  };
  if (native()) return;
  addEventListener('pointerdown', lay, true);
  addEventListener('keydown', lay, true);
  let returning = false;
  addEventListener(
    'popstate',
    (event) => {
      if (!returning && !event.state?.below) return;
      event.stopImmediatePropagation();
      returning = !returning;
      if (returning) history.forward();
      // Emits only after the return. Otherwise the entry that was just left would get the next screen's address.
      else emit('back');
    },
    true,
  );
}

export const phone = {
  get device() {
    return info;
  },
  get uuid() {
    return info?.uuid ?? '';
  },
  /** Seven items in the format that the server's device list expects. */
  get description() {
    if (!info) return '';
    const { bridge, model, platform, version, manufacturer, isVirtual, serial } = info;
    return Object.entries({ [bridge[0]]: bridge[1], model, platform, version, manufacturer, isVirtual, serial })
      .map(([key, value]) => `${key}:${value}`)
      .join(';');
  },
  async start() {
    try {
      await (native() ? startNative() : startBrowser());
    } catch (error) {
      console.error('[phone start]', error);
    }
    app.deviceready = true;
  },
  /** Also listens for keys inside a frame, whose events don't reach this window. */
  watchKeys(frame: Window | null | undefined) {
    try {
      if (!native()) frame?.addEventListener('keydown', escape);
    } catch {
      // The frame shows a page of another origin, for example an error page.
    }
  },
  /** The app's own screens may also pause everything. */
  standStill,
  get standsStill() {
    return reasons.size > 0;
  },
  on(event: PhoneEvent, listener: Listener) {
    listeners[event].add(listener);
    return () => void listeners[event].delete(listener);
  },
  /** Closes the app. A browser returns to the page before it. If there is none, the tab closes. */
  async exit() {
    if (native()) await (await import('@capacitor/app')).App.exitApp();
    else if (history.length <= 2) close();
    else if (history.state?.above) history.go(-2);
  },
  get orientation(): OrientationType | undefined {
    return globalThis.screen?.orientation?.type;
  },
  async lockOrientation(orientation: Orientation) {
    try {
      if (native()) {
        const { ScreenOrientation } = await import('@capacitor/screen-orientation');
        await ScreenOrientation.lock({ orientation });
      }
    } catch (error) {
      console.warn('[phone lockOrientation]', error);
    }
  },
  async keepAwake(on: boolean) {
    wantsAwake = on;
    try {
      if (native()) {
        const { KeepAwake } = await import('@capacitor-community/keep-awake');
        await (on ? KeepAwake.keepAwake() : KeepAwake.allowSleep());
      } else if (!on) {
        await awake?.release();
        awake = undefined;
      } else if (!awake || awake.released) {
        const lock = await navigator.wakeLock?.request('screen');
        if (wantsAwake) awake = lock;
        else await lock?.release();
      }
    } catch {
      // The browser refuses the lock in the background or with a low battery. The screen then dims as usual.
    }
  },
  /** Opens a page outside the app. */
  async openOutside(url: string) {
    if (native()) await (await import('@capacitor/browser')).Browser.open({ url });
    else open(url, '_blank', 'noopener');
  },
  /**
   * Shares a picture with all friends or with one. Without the phone's own plug-in, the system asks where to share it.
   */
  async shareTo(scene: ShareScene, imageUrl: string, picture: File, title: string): Promise<Shared> {
    if (!own.Custom) return phone.share(picture, title);
    await own.Custom.share({ type: 'wechatImage', imageUrl, scene, title: 'title', description: 'description' });
    return 'shared';
  },
  /** Offers a picture to other apps, or saves it if the browser can't share. Rejects if the pupil cancels. */
  async share(picture: File, title: string): Promise<Shared> {
    if (navigator.canShare?.({ files: [picture] })) {
      await navigator.share({ files: [picture], title });
      return 'shared';
    }
    const link = document.createElement('a');
    link.href = URL.createObjectURL(picture);
    link.download = picture.name;
    link.click();
    setTimeout(() => URL.revokeObjectURL(link.href), 10_000);
    return 'saved';
  },
  /** The service for hot code updates, if the build has one. */
  get updates() {
    return own.Updates;
  },
  /** Releases the native players of question audio. */
  async releaseAudio() {
    await own.QuestionAudio?.releaseAll().catch((error) => console.warn('[phone releaseAudio]', error));
  },
};
