// Shared parts of the practice pages: catalogues, courses, and settings for how questions are shown. The level tests
// aren't exported here, because every page that imports this file would load them.
export * from './catalog';
export * from './contents';
export * from './courses';
export * from './modes';
