// Road and safety signs on the way to school, each with its question, answers and explanation. The first answer is
// right.

export interface Sign {
  /**
   * Builds a fixed list of quiz entries once, when the module loads. Each entry passes through a
   * small helper that splits a compact place string into the surroundings and the things in them,
   * and copies the other values unchanged. Nothing but its position marks the right answer, so
   * sorting or reordering an entry's answers changes which one counts as right.
   */
  name: string;
  /**
   * Some questions say only "it" or "the little green man", so they make sense only beside their
   * sign.
   */
  ask: string;
  answers: readonly string[];
  /**
   * Gives the reason behind the right answer, so it has to be changed together with the answers.
   */
  tell: string;
  /** Surroundings of the sign, and things that are visible there. */
  ground: Ground;
  /**
   * Names in the order of the place string, without the surroundings. Every entry below has two.
   */
  things: readonly string[];
}

/**
 * A new kind has to be added here first; the place strings themselves are not checked against this
 * type.
 */
export type Ground = 'street' | 'water' | 'room';

const sign = (place: string, name: string, ask: string, answers: readonly string[], tell: string): Sign => {
  // The first word is the surroundings and the rest are things: 'street taxi person-walking' gives
  // 'street' and ['taxi', 'person-walking']. Words are parted by exactly one space, since a second
  // one would add an empty name, and a name of several words needs hyphens. The cast checks
  // nothing, so the first word must be a valid Ground.
  const [ground, ...things] = place.split(' ') as [Ground, ...string[]];
  return { name, ask, answers, tell, ground, things };
};

/**
 * The choices grow along the list: the first six signs have two answers, the next eight have three
 * and the last ten have four. A new sign belongs in the group with its number of answers if this
 * rise is to stay.
 */
export const signs: readonly Sign[] = [
  sign(
    'street automobile bus',
    '行人红灯',
    '小红人亮了，我们怎么做？',
    ['停下来等', '快点跑过去'],
    '红灯停，绿灯行，小绿人亮了再走。',
  ),
  sign(
    'street taxi person-walking',
    '人行横道',
    '过马路要从哪里走？',
    ['斑马线', '两辆车中间'],
    '走斑马线最安全，先看两边，再过马路。',
  ),
  sign('water duck fish', '禁止游泳', '能在这里下水玩吗？', ['不能', '能'], '这里的水又深又急，谁也不能下去游泳。'),
  sign(
    'room fire door',
    '安全出口',
    '着火了，小绿人带我们去哪里？',
    ['安全出口', '玩具店'],
    '跟着小绿人走，就能走到楼外面。',
  ),
  sign(
    'room potted-plant chair',
    '灭火器',
    '红牌子下面放着什么？',
    ['灭火器', '饮水机'],
    '灭火器是大人灭火用的，不能拿来玩。',
  ),
  sign(
    'room oil-drum wood',
    '禁止烟火',
    '在这里不能做什么？',
    ['点火', '唱歌'],
    '这里的东西很容易着火，一点火星也不行。',
  ),
  sign(
    'room electric-plug light-bulb',
    '当心触电',
    '闪电叫我们小心什么？',
    ['有电', '下雨', '太阳'],
    '有电的东西会伤人，千万不能摸。',
  ),
  sign(
    'room bucket droplet',
    '当心滑倒',
    '地上湿了，该怎么走？',
    ['慢慢走', '跑过去', '滑着走'],
    '湿的地面像冰一样滑，慢慢走才不会摔。',
  ),
  sign(
    'street school bus',
    '注意儿童',
    '司机看到它，会怎么开车？',
    ['开慢一点', '开快一点', '按着喇叭开'],
    '这里常有小朋友过马路，车要慢慢开。',
  ),
  sign(
    'street racing-car automobile',
    '禁止行人通行',
    '谁不能走这条路？',
    ['走路的人', '小汽车', '公共汽车'],
    '这条路上车开得飞快，不能在上面走路。',
  ),
  sign(
    'street house-with-garden deciduous-tree',
    '当心狗',
    '门里面有谁？',
    ['看门的狗', '小兔子', '大公鸡'],
    '不认识的狗，不要摸，也不要逗。',
  ),
  sign(
    'room door teddy-bear',
    '当心夹手',
    '小手应该放在哪里？',
    ['离门缝远远的', '门缝里', '门边上'],
    '门一关，手指就会被夹住。',
  ),
  sign(
    'room teapot pot-of-food',
    '当心烫伤',
    '三道热气告诉我们什么？',
    ['这里很烫', '这里很香', '这里很冷'],
    '烫的东西只能看，不能摸。',
  ),
  sign(
    'water fountain bucket',
    '不能喝的水',
    '口渴了，能喝这里的水吗？',
    ['不能喝', '只喝一口', '多喝一点'],
    '这里的水不干净，喝了会肚子疼。',
  ),
  sign(
    'street automobile teddy-bear',
    '系好安全带',
    '坐上车，先做什么？',
    ['系好安全带', '打开车窗', '站起来看', '吃东西'],
    '车突然停下的时候，安全带会拉住我们。',
  ),
  sign(
    'street bicycle kick-scooter',
    '戴好头盔',
    '看到它，头上要戴什么？',
    ['头盔', '草帽', '蝴蝶结', '耳机'],
    '摔倒的时候，头盔会保护我们的头。',
  ),
  sign(
    'room seat backpack',
    '禁止倚靠',
    '坐地铁时，不能做什么？',
    ['靠在车门上', '看窗外', '坐下来', '小声说话'],
    '车门会打开，靠在上面会摔倒。',
  ),
  sign(
    'street house deciduous-tree',
    '当心火车',
    '铃响了，栏杆放下来了，怎么办？',
    ['在栏杆外面等', '从下面钻过去', '快跑过去', '站在铁轨上看'],
    '火车一下子停不住，等它开过去再走。',
  ),
  sign(
    'room soccer-ball adhesive-bandage',
    '急救',
    '膝盖摔破了，在这里能找到什么？',
    ['急救箱', '点心', '玩具', '雨伞'],
    '绿牌子上的白十字，表示这里能帮助受伤的人。',
  ),
  sign(
    'room fire door',
    '着火时别坐电梯',
    '楼里着火了，怎么下楼？',
    ['走楼梯', '坐电梯', '躲在电梯里', '爬窗户'],
    '着火时电梯会停住，里面的人就出不来了。',
  ),
  sign(
    'street school deciduous-tree',
    '紧急集合点',
    '地震停了，大家跑出来，到哪里去？',
    ['集合点', '回去拿书包', '高墙旁边', '电线杆下面'],
    '在集合点数一数人，就知道大家是不是都出来了。',
  ),
  sign(
    'street deciduous-tree house-with-garden',
    '自行车道',
    '蓝色圆牌上有自行车，是什么意思？',
    ['自行车走这里', '不许骑自行车', '这里修自行车', '这里卖自行车'],
    '蓝色圆牌叫我们照着做，红圈加斜杠才是不许做。',
  ),
  sign(
    'street tractor construction',
    '前方施工',
    '前面在修路，怎么走？',
    ['绕过去', '从中间穿过去', '到坑边看看', '搬开栏杆'],
    '工地里有深坑，还会掉下东西，要离远一点。',
  ),
  sign(
    'street hole rock',
    '颜色的秘密',
    '地上有个大坑，该挂哪种牌子？',
    ['黄色三角', '蓝色圆牌', '绿色方牌', '红圈加斜杠'],
    '黄色叫人小心，红色说不许，蓝色说要做，绿色带我们去安全的地方。',
  ),
];
