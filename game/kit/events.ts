// An event channel between screens. It is part of the kit's public interface and meant for pages written against that.
// This app's own screens use functions or their own events instead.
import { Emitter, lasting, type Method } from '../../engine/events';

const bus = new Emitter();
// Destroyed screens are removed from the channel.
lasting.add(bus);

/** The page's event channel, for screens that don't know each other. */
export const Dispatcher = {
  addEventListener(type: string, caller: object, listener: Method, args: readonly unknown[] = []): void {
    bus.on<string>(type, caller, listener, ...args);
  },
  removeEventListener(type: string, caller?: object, listener?: Method): void {
    bus.off(type, caller, listener);
  },
  /** Passes an array as separate arguments. Returns whether there was a listener. */
  dispatchEvent(event: string, data?: unknown): boolean {
    return bus.emit<string>(event, ...(Array.isArray(data) ? data : data === undefined ? [] : [data]));
  },
  hasEventListener: (type: string): boolean => bus.listens(type),
};

const names = <const Names extends readonly string[]>(...list: Names) =>
  Object.fromEntries(list.map((name) => [name, name])) as { readonly [Name in Names[number]]: Name };

export const EventName = {
  ...names(
    'GAME_EXIT',
    'GAME_START',
    'GAME_OVER',
    'GAME_PAUSE',
    'GAME_CONTINUE',
    'GAME_TIME',
    'GAME_SCORE',
    'GAME_TIPS',
    'GAME_WIN',
    'GAME_FAIL',
    'GAME_RESTART',
    'GAME_ANSWER',
    'GAME_CHECK',
    'GAME_NEXT',
    'GAME_READY',
    'GAME_LOSE_LIFE',
    'GAME_TO_WELCOME',
    'GAME_TO_FAIL',
    'QUESTION_LOAD_FINISH',
    'QUESTION_NUM',
    'CHANGE_QUESTION',
    'ANSWERBOX_AGAIN',
    'PROGRESS_CHANGE',
    'HIDE_PROGRESS',
    'WAITING_BOARD',
    'BALL_COLLISION',
    'BALL_CHANGE_NUM',
    'BALL_CHANGE_COLOR',
    'BALL_CLEAN',
    'SHOW_HAMMER',
    'HIDE_HAMMER',
    'Add_MOLE',
    'REMOVE_NUM',
    'RELOOP_NUM',
    'LOSE_LIFE',
    'RefRankWindowInfo',
    'GetPlayerRankInfo',
  ),
  RefMainWindow_UI: '刷新主界面', // not translated
  OpenMainWindow_UI: '打开主界面', // not translated
} as const;
