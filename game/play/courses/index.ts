// What the pages behind the building of practices have in common: catalogues, courses, and how questions are shown.
export * from './catalog';
export * from './contents';
export * from './courses';
export * from './modes';
export * from './level-test';
export * from './rising';
