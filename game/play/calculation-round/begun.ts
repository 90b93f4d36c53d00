import type { TypedCells } from '../../../protocol/messages';
import { recordIn, remember } from '../../../protocol/storage';
import { $_configs, $_GET } from '../../kit/records';
import type { GameParams } from './params';
import type { QuestionRequest } from './request';
import type { RoundQuestion } from './types';

/** Tables that aren't filled yet. What was answered before them counts as a result of its own. */
export interface BegunTables {
  params: GameParams;
  request: QuestionRequest;
  questions: readonly RoundQuestion[];
  cells?: TypedCells;
  /** Milliseconds that the first one has taken so far. */
  used: number;
  hearts?: number;
}

/** Each settings screen of a page has its own. */
const key = () => `${$_configs.userId ?? ''}_${$_configs.name}_tables:${$_GET.type ?? ''}`;

/** A table takes minutes, and an app may be closed at any moment. */
export const keepTables = (tables: BegunTables): void => remember(key(), JSON.stringify(tables));

export const dropTables = (): void => localStorage.removeItem(key());

export function keptTables(): BegunTables | undefined {
  const tables = recordIn(localStorage.getItem(key())) as Partial<BegunTables>;
  return tables.questions?.length && tables.params && tables.request ? (tables as BegunTables) : undefined;
}
