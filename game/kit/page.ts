import type { PageInfo } from '../pages/types';

/** What a page knows of itself: its row of the registry, which the build writes into it. */
export interface OwnPage extends PageInfo {
  /** What other pages call it. */
  id: string;
  /** Its name on the server. */
  name: string;
  version: string;
  /** Ids of the pages that `changeGame` can open. */
  others: readonly string[];
}

const unknown: OwnPage = {
  path: '',
  english: '',
  id: '',
  family: 'drill',
  name: '',
  version: '1',
  title: '',
  icon: '',
  others: [],
};

const text = globalThis.document?.getElementById('page')?.textContent;
export const ownPage: OwnPage = text ? (JSON.parse(text) as OwnPage) : unknown;
