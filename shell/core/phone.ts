import { app } from './app';
import { remember } from '../../protocol/storage';

/**
 * Everything the phone does for the app. In a browser a service either does the web's own thing or is absent; the
 * plug-ins are loaded on phones only.
 */
export interface DeviceInfo {
  /** The phone bridge's name and version. */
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
/** The feed of all friends, or a chat with one. */
export type ShareScene = 'timeline' | 'session';
type PhoneEvent = 'back' | 'pause' | 'resume';
type Listener = () => void;

/** Services that a phone build brings along as plug-ins of its own. */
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

/** Why everything stands still; it goes on when nothing of it is left, as when a phone is turned behind another app. */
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

/** A browser has no device id: each installation draws its own once. */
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
  // Screens grow as a whole. Android's web view enlarges letters alone, whatever the page's styles say.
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

/** In a browser Escape and the browser's back button are the back key. */
function escape(event: KeyboardEvent) {
  if (event.key !== 'Escape' || event.defaultPrevented) return;
  // Else the same press would also close the dialog that is open, or that it opens.
  event.preventDefault();
  emit('back');
}

function startBrowser() {
  addEventListener('keydown', escape);
  document.addEventListener('visibilitychange', () => {
    standStill('away', document.hidden);
    // Pages in the background lose their lock.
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
 * One history entry lies below the app's own: the browser's back button leads there, we return at once and take it for
 * the back key. It is laid down by the first touch, since browsers skip entries that a page made unasked.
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
      // Only now: the entry that we have left must not get the next screen's address.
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
  /** Seven items, as the server's device list reads them. */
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
  /** Keys that are pressed inside a frame don't come to us by themselves. */
  watchKeys(frame: Window | null | undefined) {
    try {
      if (!native()) frame?.addEventListener('keydown', escape);
    } catch {
      // The frame shows a page of another origin, an error page for one.
    }
  },
  /** The app's own screens may let everything stand still, too. */
  standStill,
  get standsStill() {
    return reasons.size > 0;
  },
  on(event: PhoneEvent, listener: Listener) {
    listeners[event].add(listener);
    return () => void listeners[event].delete(listener);
  },
  /** Closes the app. A browser page is left for what was open before it; without such a page its tab closes. */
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
      // A page in the background or a low battery gets no lock: the screen just dims as usual.
    }
  },
  /** A page outside the app. */
  async openOutside(url: string) {
    if (native()) await (await import('@capacitor/browser')).Browser.open({ url });
    else open(url, '_blank', 'noopener');
  },
  /** Gives a picture to all friends or to one; where only the system can share, it asks. */
  async shareTo(scene: ShareScene, imageUrl: string, picture: File, title: string) {
    if (!own.Custom) return phone.share(picture, title);
    await own.Custom.share({ type: 'wechatImage', imageUrl, scene, title: 'title', description: 'description' });
  },
  /** Offers a picture to other apps; where there is no such thing, it is saved. Rejects when the pupil stops it. */
  async share(picture: File, title: string) {
    if (navigator.canShare?.({ files: [picture] })) return navigator.share({ files: [picture], title });
    const link = document.createElement('a');
    link.href = URL.createObjectURL(picture);
    link.download = picture.name;
    link.click();
    setTimeout(() => URL.revokeObjectURL(link.href), 10_000);
  },
  /** The hot code update service, where the build has one. */
  get updates() {
    return own.Updates;
  },
  /** Frees the native players of question audio. */
  async releaseAudio() {
    await own.QuestionAudio?.releaseAll().catch((error) => console.warn('[phone releaseAudio]', error));
  },
};
