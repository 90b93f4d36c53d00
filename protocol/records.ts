/** Yes and no as they are stored and sent. */
export type Flag = 'T' | 'F';

export type LangCode = 'CN' | 'EN' | 'KOR' | 'RUS' | 'JA';

/**
 * One question: `q` holds the terms with their signs, joined by commas ("44,33,-77", "12,*3", "84,/4").
 * The page adds the pupil's answer `u` and the mark `r`.
 */
export interface Question {
  id: string;
  t: string;
  q: string;
  a: string;
  u?: string;
  r?: Flag;
}

/** An answer: as typed, its mark, the milliseconds used; a redo adds all attempts, the newest included. */
export interface Reply {
  u: string;
  r: Flag;
  m: number;
  h?: Reply[];
}
