import type { TypedCells } from '../templates/controller';
import { $_RANK, $_USER } from './records';

/** The table that is being filled: its cells, and its slot. */
const CELLS = 'tableCacheExam';
const CURRENT = 'tableCacheCurrent';

const owner = () => `${$_RANK.roundId}_${$_USER.id}`;

export function keepTable(slot: number, cells: TypedCells): void {
  if ($_RANK.mode === 'test') return;
  try {
    localStorage.setItem(CELLS, JSON.stringify({ owner: owner(), ...cells }));
    localStorage.setItem(CURRENT, String(slot));
  } catch (error) {
    console.warn('[table]', error);
  }
}

/** Only this child's, of this round. */
export function tableKept(slot: number): TypedCells | undefined {
  try {
    if (localStorage.getItem(CURRENT) !== String(slot)) return undefined;
    const kept = JSON.parse(localStorage.getItem(CELLS) ?? 'null') as (TypedCells & { owner: string }) | null;
    return kept?.owner === owner() && kept.texts ? kept : undefined;
  } catch {
    return undefined;
  }
}

export function dropTable(): void {
  localStorage.removeItem(CELLS);
  localStorage.removeItem(CURRENT);
}
