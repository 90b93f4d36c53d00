/** A section of the app. Schools can switch sections off, and some only open later. */
export interface Column {
  key: string;
  title: string;
  child: Column[];
}

const column = (key: string, title: string, child: Column[] = []): Column => ({ key, title, child });

export const columns: readonly Column[] = [
  column('homework', '作业'),
  column('practice', '练习'),
  column('levelTest', '考级'),
  column('games', '游戏', [
    column('calculate', '计算'),
    column('memory', '记忆'),
    column('think', '思维'),
    column('story', '故事'),
  ]),
  column('contest', '比赛', [column('classpk', '班级比赛'), column('paperless', '现场比赛')]),
  column('house', '我的小屋'),
];

export const columnKeys = columns.flatMap(({ key, child }) => [key, ...child.map((inner) => inner.key)]);
