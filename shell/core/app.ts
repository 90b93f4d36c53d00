import type { LangCode } from '../../protocol/records';

/** The app's global record. Pages in our frames read `static` from it through their parent window. */
export interface AppRecord {
  /** Base address of the app's files, relative to the shell page. */
  static: string;
  /** Build stamp of twelve digits; goes out as `gameVersion` of every access record. */
  release: string;
  /** The store's version. */
  version: string;
  platform: 'android' | 'ios' | 'web';
  platformVersion: string;
  runEnv?: string;
  name: string;
  /** The language on the screen; at first that of a phone on which none was chosen. */
  lang: LangCode;
  supports: { wechatLogin: boolean; wechatShare: boolean };
  deviceready: boolean;
  /** Whether a downloaded update may install itself now. */
  allowInstall: boolean;
}

declare global {
  interface Window {
    app?: Partial<AppRecord>;
  }
}

/** The shell page's own script has set `static` and `release`; a phone build may set more before us. */
const given = (window.app ??= {});

export const app: AppRecord = Object.assign(given, {
  static: './',
  release: '',
  version: '0.1.0',
  platform: 'web',
  platformVersion: '',
  name: 'mkstudent-app',
  lang: 'CN',
  supports: { wechatLogin: false, wechatShare: false },
  deviceready: false,
  allowInstall: true,
  ...given,
} as const);

/** The shell's name in access records. */
export const accessName = 'mkstudent';
