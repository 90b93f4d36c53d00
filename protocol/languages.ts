/**
 * The app's languages. Each has its name in its own language, so that everybody can find it. `lang/README.md` explains
 * how to add one.
 */
export const languages = {
  CN: { name: '中文', html: 'zh-CN' }, // not translated
  EN: { name: 'English', html: 'en' },
  KOR: { name: '한국어', html: 'ko' },
  RUS: { name: 'Русский', html: 'ru' },
  JA: { name: '日本語', html: 'ja' }, // not translated
} as const;

export type LangCode = keyof typeof languages;
export const langCodes = Object.keys(languages) as LangCode[];

/** Key of the shared value that stores the pupil's language, in its field `langmkstudent`. */
export const languageKey = 'user-language-config';
