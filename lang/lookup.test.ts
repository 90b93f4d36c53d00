/*
 * Checks how texts are looked up in one shared table, first in a small table that `beforeAll`
 * fills and finally in a real language file. The rows of the big test cover the fallbacks to
 * Chinese, the choice of a second wording, and the filling of placeholders. The last test replaces
 * the table, so tests that need the small one have to run before it.
 */
import { beforeAll, expect, test } from 'vitest';
import { loadLanguage } from './load';
import { getLang, getLangArr, setLangArr } from './lookup';
import type { LangOptions } from './lookup';
import type { LangCode } from '../protocol/records';

/**
 * Without `second` there is no `TEP2` at all, so a request for it falls back to the Chinese key.
 */
const entry = (CN: string, EN: string, second?: string) => ({
  TEP1: { CN, EN },
  ...(second ? { TEP2: { CN, EN: second } } : {}),
});

// The repeated key 确定 is intended: the later pair replaces the earlier one, so 'Confirm' is
// expected and never 'OK'.
beforeAll(() => {
  setLangArr([
    ['确定', entry('确定', 'OK')],
    ['确定', entry('确定', 'Confirm', 'Enter')],
    ['取消', entry('取消', 'Cancel')],
    ['胜利', entry('胜利', 'Victory')],
    ['失败', entry('失败', 'Defeat')],
    ['第【-x1-】题', entry('第【-x1-】题', 'Question 【-x1-】')],
    ['【-x1-】秒', entry('【-x1-】秒', '【-x1-】s')],
    ['【-x1-】月【-x2-】日', entry('【-x1-】月【-x2-】日', '【-x2-】.【-x1-】')],
    ['长长的说明', entry('说明', 'Note')],
  ]);
});

// An empty value leaves its marker in place, but 0 is inserted, because values become text before
// they are tested. With ['', 5] the pattern 【-x2-】.【-x1-】 therefore gives 5.【-x1-】.
test.each<[LangCode, string, LangOptions | undefined, string]>([
  ['EN', '', undefined, ''],
  ['EN', ' 确定 ', undefined, 'Confirm'],
  ['EN', '确定', { TEP: 2 }, 'Enter'],
  ['EN', '取消', { TEP: 2 }, '取消'],
  ['CN', '第【-x1-】题', undefined, '第【-x1-】题'],
  ['CN', '第【-x1-】题', { customize: [3], returnSelfIfCN: 'always' }, '第3题'],
  ['EN', '第【-x1-】题', { customize: [3] }, 'Question 3'],
  ['EN', '第【-x1-】题', { customize: [0] }, 'Question 0'],
  ['EN', '第【-x1-】题', { customize: [''] }, 'Question 【-x1-】'],
  ['EN', '【-x1-】月【-x2-】日', { customize: ['', 5] }, '5.【-x1-】'],
  ['EN', '【-x1-】月【-x2-】日', { customize: ['<b>', '$&'], html: true }, '$&amp;.&lt;b&gt;'],
  ['EN', '【-x1-】 秒', { customize: [12], ignoreSpace: true, returnSelfIfCN: 'always' }, '12s'],
  ['CN', '【-x1-】 秒', { customize: [12], ignoreSpace: true, returnSelfIfCN: 'always' }, '12 秒'],
  ['CN', '长长的说明', undefined, '长长的说明'],
  ['CN', '长长的说明', {}, '说明'],
  ['EN', '胜利,失败, 平局 ', { split: ',' }, 'Victory,Defeat, 平局 '],
  ['DE' as LangCode, '确定', undefined, '确定'],
])('in %s, %j with the options %j is translated as %j', (code, key, options, text) => {
  expect(getLang(code, key, options)).toBe(text);
});

test('`getLangArr` translates each text of a list', () => {
  expect(getLangArr('EN', ['确定', '没有'])).toEqual(['Confirm', '没有']);
});

// 取消 comes back in Chinese for EN, because loading RUS has removed the English texts of the small
// table.
test('a language file contains only its own language, with alternative wordings', async () => {
  await loadLanguage('RUS');
  expect([getLang('RUS', '取消'), getLang('RUS', '确定', { TEP: 2 }), getLang('EN', '取消')]).toEqual([
    'Отмена',
    'ГОТОВО',
    '取消',
  ]);
});
