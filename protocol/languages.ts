/**
 * The app's languages. Each by its own name: who can't read the current one still finds theirs. `lang/README.md` says how
 * to add one.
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

/** The shared value that holds the pupil's language, as `langmkstudent`. */
export const languageKey = 'user-language-config';
