import type { PageInfo } from '../pages/types';

/** The page's own data: its row in the page registry, which the build writes into the page. */
export interface OwnPage extends PageInfo {
  /** The name that other pages use for it. */
  id: string;
  /** Name of the page on the server. */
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
