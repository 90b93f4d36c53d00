import type { LangCode } from '../../protocol/records';

/** Global data of the app. Pages in frames read `static` from their parent window. */
export interface AppRecord {
  /** Base address of the app's files, relative to the shell page. */
  static: string;
  /** Build stamp of twelve digits. Access records send it as `gameVersion`. */
  release: string;
  /** Version in the app store. */
  version: string;
  platform: 'android' | 'ios' | 'web';
  platformVersion: string;
  runEnv?: string;
  name: string;
  /** The current language. At first it is the phone's, unless the pupil has chosen one. */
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

/** The HTML page's own script has already set `static` and `release`. Phone builds may set more. */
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

/** Name of this app in access records. */
export const accessName = 'mkstudent';
