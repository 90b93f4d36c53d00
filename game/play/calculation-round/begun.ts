import type { TypedCells } from '../../../protocol/messages';
import { recordIn, remember } from '../../../protocol/storage';
import { $_configs, $_GET } from '../../kit/records';
import type { GameParams } from './params';
import type { QuestionRequest } from './request';
import type { RoundQuestion } from './types';

/** A round with unfinished tables. */
export interface BegunTables {
  params: GameParams;
  request: QuestionRequest;
  /** The unfinished tables. */
  questions: readonly RoundQuestion[];
  cells?: TypedCells;
  /** Milliseconds spent on the first of these tables so far. */
  used: number;
  /**
   * The tables answered before, with the pupil's answers, and the milliseconds they took. They are sent as a separate
   * result, but the end of the round counts them too. Missing in rounds that an earlier version has stored.
   */
  done?: readonly RoundQuestion[];
  doneTime?: number;
  hearts?: number;
}

/** Each settings screen of a page has its own key. */
const key = () => `${$_configs.userId ?? ''}_${$_configs.name}_tables:${$_GET.type ?? ''}`;

/** Stores unfinished tables on the phone, because a table takes minutes and the app may be closed at any time. */
export const keepTables = (tables: BegunTables): void => remember(key(), JSON.stringify(tables));

export const dropTables = (): void => localStorage.removeItem(key());

export function keptTables(): BegunTables | undefined {
  const tables = recordIn(localStorage.getItem(key())) as Partial<BegunTables>;
  return tables.questions?.length && tables.params && tables.request ? (tables as BegunTables) : undefined;
}
