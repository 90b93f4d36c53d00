// Shared parts of the practice pages: catalogues, courses, and settings for how questions are shown.
export * from './catalog';
export * from './contents';
export * from './courses';
export * from './modes';
export * from './level-test';
export * from './rising';
