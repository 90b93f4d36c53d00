import type { Rows } from './table';

// The castle's defence: the choice of roles, the battle and its result. What the roles say: `castle-roles.ts`.
export const castle: Rows = {
  选择角色: ['Choose a role', '역할 고르기', 'Выбери героя', '役を選ぼう'],
  选择职业: ['Who will you be?', '직업 선택', 'Кем будешь?', '職業を選ぶ'],
  选择: ['Choose', '선택', 'Выбрать', '選ぶ'],
  这个位置已经有人了: ['Somebody is there already', '이미 누가 있어요', 'Это место уже занято', 'もうだれかがいるよ'],
  '守住了！': ['We held the wall!', '성벽을 지켰어요!', 'Стена устояла!', '守りきった！'],
  '差一点点！挡住了【-x1-】波': [
    'So close! 【-x1-】 waves held off',
    '아쉬워요! 【-x1-】번 막았어요',
    'Почти! Отбито волн: 【-x1-】',
    'おしい！【-x1-】回ふせいだよ',
  ],
  '第【-x1-】波！': ['Wave 【-x1-】!', '【-x1-】번째 공격!', 'Волна 【-x1-】!', '第【-x1-】波！'],
  城墙: ['City wall', '성벽', 'Стена', '城壁'],
  生命值耗尽: ['No hearts left', '하트가 없어요', 'Сердечек нет', 'ハートがなくなった'],
  '您已无法继续答题，请等待其他用户作答结束': [
    'You cannot answer now. Wait for the others',
    '지금은 답할 수 없어요. 다른 친구를 기다려요',
    'Отвечать пока нельзя. Подожди остальных',
    '今は答えられないよ。みんなを待とう',
  ],
  贡献榜: ['Deeds', '공헌', 'Вклад', '貢献'],
  答题榜: ['Answers', '정답', 'Ответы', '解答'],
  姓名: ['Name', '이름', 'Имя', '名前'],
  输出: ['Strikes', '공격', 'Удар', '攻撃'],
  控制: ['Control', '방해', 'Помеха', '足止め'],
};
