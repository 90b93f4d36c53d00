import { pages } from '../pages';

/** Whether the app has this page, by the name that `changeGame` takes. */
export const hasPage = (name: string): boolean =>
  pages.some(({ path, development }) => !development && path.replace(/^(find|thought)\//, '') === name);
