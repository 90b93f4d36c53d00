import type { Rows } from './table';

/** Second translations, requested with `TEP: 2`. They are used beside a caption that says what is counted. */
export const TEP2: Rows = {
  '【-x1-】题': ['【-x1-】', '【-x1-】문제', '【-x1-】', '【-x1-】もん'],
};

/** Tables of sums. */
export const tables: Rows = {
  序号: ['No.', '번호', '№', '番ごう'],
  合计: ['Total', '합계', 'Итого', '合計'],
  答案: ['Answer', '정답', 'Ответ', '答え'],
};

/** The result sheet after a round. */
export const sheet: Rows = {
  '过关啦！': ['You made it!', '해냈어요!', 'Получилось!', 'クリア！'],
  '全对啦！': ['All correct!', '모두 맞혔어요!', 'Всё верно!', 'ぜんぶせいかい！'],
  '全部做完！': ['All done!', '다 풀었어요!', 'Всё решено!', 'ぜんぶおわったよ！'],
  '时间到！': ['Time is up!', '시간이 다 됐어요!', 'Время вышло!', '時間だよ！'],
  '爱心用完了，看看错在哪里吧': [
    'No hearts left. Let us see what went wrong.',
    '하트를 다 썼어요. 어디가 틀렸는지 볼까요?',
    'Сердечки кончились. Посмотрим, где ошибка.',
    'ハートがなくなったよ。どこがちがったか見てみよう。',
  ],
  总题数: ['Questions', '문제 수', 'Примеров', 'もんだいの数'],
  '做对:': ['Right:', '맞음:', 'Верно:', 'せいかい：'],
  '做错:': ['Wrong:', '틀림:', 'Ошибок:', 'まちがい：'],
  '总时长:': ['Time:', '시간:', 'Время:', 'タイム：'],
  '平均用时:': ['Average:', '평균 시간:', 'В среднем:', '1もんの時間：'],
  看错题: ['My mistakes', '틀린 문제 보기', 'Мои ошибки', 'まちがいを見る'],
  错题查看: ['Look at my mistakes', '틀린 문제 보기', 'Мои ошибки', 'まちがいを見る'],
  错题本: ['My mistakes', '오답 노트', 'Мои ошибки', 'まちがいノート'],
};
