// not translated: teachers read these. It belongs to the shell's interface; no screen of this app shows them.
import type { QuestionTemplate } from '../../protocol/records';

/** Describes a setting of a question, for example "1位3笔+2位2笔，连加，2.5秒(0.63秒/字)". */
export function templateDescription(
  template: Partial<Omit<QuestionTemplate, 'type'>> & { type?: string; [place: `place${number}`]: unknown },
  timing: { t?: number; tn?: number } = {},
): string {
  const round = (value: number) => Math.round(value * 100) / 100;
  const places = Array.from({ length: 20 }, (_, i) => [i + 1, template[`place${i + 1}`]] as const)
    .filter(([, terms]) => terms)
    .map(([places, terms]) => `${places}位${terms}笔`);
  const kind = { plus: '连加，', minus: '加减，' }[template.type ?? ''] ?? '';
  const time = timing.t ? `${round(timing.t)}秒` : '';
  const each = timing.tn ? `(${round(timing.tn)}秒/字)` : '';
  return (places.length ? `${places.join('+')}，` : '') + kind + time + each;
}
