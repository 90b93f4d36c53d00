/*
 * Translates the bonus questions and, as a separate export, the names of colours. Both exports end
 * up in the same first set of translations, because `index.ts` treats only the name `TEP2`
 * differently. Placeholders go by number and not by position: 3 found of 5 reads "3 of 5 found" in
 * English, while Korean names the 5 first.
 */
import type { Rows } from './table';

// Games with a bonus question after each calculation, about colours or about lollipops in boxes.
export const bonus: Rows = {
  辨别颜色: ['Which Colour?', '무슨 색일까?', 'Какой цвет?', '何色かな？'],
  找棒棒糖: ['Find the Lollipop', '막대사탕 찾기', 'Найди леденец', 'キャンディーさがし'],
  记住颜色: ['Remember colours', '색 기억하기', 'Запомни цвет', '色をおぼえる'],
  认出颜色: ['See colours', '색 알아보기', 'Узнай цвет', '色を見分ける'],
  '请选择刚才选项中的文字颜色？': [
    'Which colour was this word written in?',
    '이 글자는 무슨 색으로 쓰여 있었나요?',
    'Каким цветом было написано это слово?',
    'この文字は何色で書いてあった？',
  ],
  '下面的文字是什么颜色的？': [
    'Which colour is this word written in?',
    '이 글자는 무슨 색으로 쓰여 있나요?',
    'Каким цветом написано это слово?',
    'この文字は何色で書いてある？',
  ],
  '颜色选对:': ['Colours right:', '맞힌 색:', 'Верные цвета:', '色のせいかい：'],
  '找到了【-x1-】个，共【-x2-】个': [
    '【-x1-】 of 【-x2-】 found',
    '【-x2-】개 중 【-x1-】개 찾음',
    'Найдено 【-x1-】 из 【-x2-】',
    '【-x2-】このうち、【-x1-】こ見つけたよ',
  ],
};

/**
 * The Chinese key 青 is teal here, but the same character is the Japanese word for blue in the row
 * of 蓝.
 */
export const colours: Rows = {
  红: ['Red', '빨강', 'Красный', '赤'],
  橙: ['Orange', '주황', 'Оранжевый', 'オレンジ'],
  黄: ['Yellow', '노랑', 'Жёлтый', '黄色'],
  绿: ['Green', '초록', 'Зелёный', 'みどり'],
  青: ['Teal', '청록', 'Бирюзовый', '青みどり'],
  蓝: ['Blue', '파랑', 'Синий', '青'],
  紫: ['Purple', '보라', 'Фиолетовый', 'むらさき'],
  青色: ['Teal', '청록', 'Бирюзовый', '青みどり'],
};
