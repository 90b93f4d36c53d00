/*
 * Maps the Chinese texts of a jigsaw game, from its name and instructions to a button-like short
 * phrase, to their translations in the order English, Korean, Russian, Japanese.
 */
import type { Rows } from './table';

/**
 * Keys are compared character by character, so a key must repeat the text in the code exactly,
 * including its punctuation.
 */
export const puzzle: Rows = {
  小小拼图: ['Little Jigsaw', '꼬마 퍼즐', 'Пазлик', 'ちびジグソー'],
  '小朋友们，请仔细观察画面，把凌乱的拼图拼凑出一副完的画面，发挥你们的记忆力与还原能力吧!': [
    'Have a good look at the picture. It falls to pieces: push them together again!',
    '그림을 잘 봐요. 그림이 조각나면 다시 맞춰요!',
    'Хорошенько рассмотри картинку. Она рассыплется — собери её снова!',
    '絵をよく見よう。バラバラになったら、元どおりにつなげよう！',
  ],
  '拼图让孩子看到部分怎样组成整体，训练记忆力、观察力、专注力、推理能力和手眼协调，完成的画面带来自信。': [
    'Children see how parts make a whole. It trains memory, observation, patience and steady hands, and a finished picture makes them proud.',
    '부분이 모여 전체가 되는 것을 배워요. 기억력, 관찰력, 집중력, 손과 눈의 협응을 기르고 완성의 기쁨을 느껴요.',
    'Ребёнок видит, как из частей получается целое. Развивает память, внимание и точность рук, а готовая картинка придаёт уверенности.',
    '部分が集まって全体になることがわかります。記憶力、観察力、集中力、手先の力をきたえ、完成した絵が自信になります。',
  ],
  我记住了: ['I remember it', '다 외웠어요', 'Помню!', 'おぼえた！'],
};
