/**
 * The fish of the pond. They have eight colours, and eight shapes on their sides. The words are written and spoken;
 * Japanese uses `kana`.
 */
export const fishColors = {
  red: { word: '红色', kana: 'あか', face: '#E0321F', shade: '#B32414' },
  yellow: { word: '黄色', kana: 'きいろ', face: '#FFE14D', shade: '#E8BE22' },
  blue: { word: '蓝色', kana: 'あお', face: '#1F66C4', shade: '#154A91' },
  green: { word: '绿色', kana: 'みどり', face: '#2E9E6B', shade: '#1F7650' },
  white: { word: '白色', kana: 'しろ', face: '#FFFFFF', shade: '#D3DEE9' },
  black: { word: '黑色', kana: 'くろ', face: '#3A4356', shade: '#222938' },
  orange: { word: '橙色', kana: 'オレンジ', face: '#F58A1F', shade: '#CC6A08' },
  purple: { word: '紫色', kana: 'むらさき', face: '#B98AF0', shade: '#9563D1' },
} as const;

/** The shapes, 60 pixels wide and drawn around their middle. */
export const fishShapes = {
  circle: { word: '圆形', kana: 'まる', d: 'M-27 0A27 27 0 1 0 27 0A27 27 0 1 0 -27 0Z' },
  square: { word: '正方形', kana: 'しかく', d: 'M-24 -24H24V24H-24Z' },
  triangle: { word: '三角形', kana: 'さんかく', d: 'M0 -27L29 23H-29Z' },
  star: { word: '五角星', kana: 'ほし', d: 'M0 -31L9 -10L31 -9L14 6L20 28L0 16L-20 28L-14 6L-31 -9L-9 -10Z' },
  heart: {
    word: '爱心',
    kana: 'ハート',
    d: 'M0 27Q-32 4 -29 -12Q-24 -30 -8 -25Q0 -21 0 -14Q0 -21 8 -25Q24 -30 29 -12Q32 4 0 27Z',
  },
  moon: { word: '月亮', kana: 'つき', d: 'M10 -29A29 29 0 1 0 24 18A25 25 0 0 1 10 -29Z' },
  diamond: { word: '菱形', kana: 'ひしがた', d: 'M0 -31L23 0L0 31L-23 0Z' },
  flower: {
    word: '花朵',
    kana: 'はな',
    d: [0, 72, 144, 216, 288]
      .map((turn) => {
        // Without the 90 degrees taken off, the first petal would point to the right. With them it
        // points up, and the others follow clockwise, because y grows downwards.
        const angle = ((turn - 90) * Math.PI) / 180;
        // Rounding to one decimal keeps the path short and turns the tiny remainder of the cosine
        // at -90 degrees into 0. A turn of 72 gives 15.2 and -4.9. The cast restores the pair that
        // `map` widens to `number[]`.
        const [x, y] = [16 * Math.cos(angle), 16 * Math.sin(angle)].map((n) => Math.round(n * 10) / 10) as [
          number,
          number,
        ];
        // A petal needs two half circles, since an arc that ends where it starts draws nothing.
        // Petals reach 16 + 13 = 29 from the middle, which keeps them within the 60 pixels.
        return `M${x - 13} ${y}a13 13 0 1 0 26 0a13 13 0 1 0 -26 0Z`;
      })
      .join(''),
  },
} as const;

/**
 * Taken from the table's keys, so a new entry there extends the type.
 */
export type FishColor = keyof typeof fishColors;
export type FishShape = keyof typeof fishShapes;
