/*
 * Turns the settings of a game into the fields that the question service receives. `buildRequest`
 * first lists every field, where a field that doesn't apply gets undefined or false, and then
 * removes those in one pass. `groupOf` multiplies the number of questions here, and
 * `initQuestions` uses it again to split the reply, so both must agree on the size of a table.
 */
import { $_configs } from '../../kit/records';
import { GameParams } from './params';

/** Parameters of a request to the question service. */
export type QuestionRequest = Record<string, string | number>;

/** Returns how many questions are answered together. */
export const groupOf = (mode: string): number => (mode === 'table' ? 3 : 1);

/**
 * Returns the question request for these settings. Rounds send it, and settings screens pass it to other games. Fields
 * that aren't set are left out.
 */
export function buildRequest(params: GameParams = GameParams): QuestionRequest {
  const { mode } = params;
  const flashed = mode === 'light';
  const spoken = mode === 'listen';
  const moving = mode === 'mental';
  // `condition && (value || undefined)` gives false in the wrong mode and undefined for 0 or an
  // empty text, so both cases disappear below. Fields without `|| undefined`, such as `place1` or
  // `ansDecimal`, are sent even when they are 0.
  const request: Record<string, string | number | undefined | false> = {
    reqFrom: $_configs.name,
    from: params.from,
    type: params.types || params.type,
    levelId: params.levelId,
    qcount: (params.isSports ? params.qcount_sp : params.qcount) * groupOf(mode),
    place1: params.place1,
    place2: params.place2,
    place3: params.place3,
    place4: params.place4,
    place5: params.place5,
    place6: params.place6,
    place7: params.place7,
    place8: params.place8,
    op1: params.op1,
    op2: params.op2,
    decimal: params.decimal,
    decimal1: params.decimal1,
    decimal2: params.decimal2,
    minBit: params.minBit,
    maxBit: params.maxBit,
    ncount: params.ncount,
    nums: params.nums || undefined,
    divisible: params.divisible,
    qorder: params.qorder,
    placeFirst: params.placeFirst,
    mode,
    interval: (spoken || flashed) && (params.interval || undefined),
    scroll: moving && (params.scroll || undefined),
    speed: spoken && (params.speed || undefined),
    disturb: flashed && (params.disturb || undefined),
    stay: moving && (params.stay || undefined),
    isScroll: params.isScroll || undefined,
    ansDecimal: params.from === 'round' && params.ansDecimal,
    op1SameNumber: params.op1SameNumber || undefined,
    op2SameNumber: params.op2SameNumber || undefined,
    place: params.place || undefined,
    limit: params.limit || undefined,
  };
  // The filter compares with undefined and false instead of testing for truth, because a 0 must
  // get through. Only texts and numbers are left, which is what the cast relies on.
  return Object.fromEntries(
    Object.entries(request).filter(([, value]) => value !== undefined && value !== false),
  ) as QuestionRequest;
}
