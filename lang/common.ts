/*
 * Gives one Chinese key two wordings, chosen by `short` in `say`.
 */
import type { Rows } from './table';

export const TEP2: Rows = {
  确定: ['Enter', '확인', 'ГОТОВО', '決定'],
};

export const buttons: Rows = {
  确定: ['Confirm', '확인', 'Подтвердить', '確定'],
  取消: ['Cancel', '취소', 'Отмена', 'キャンセル'],
};
