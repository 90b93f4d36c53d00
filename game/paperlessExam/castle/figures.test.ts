import { expect, test } from 'vitest';
import { Box, Node, View } from '../../../engine';
import { census } from '../../../engine/node';
import { timers } from '../../../engine/timers';
import { tweenCount } from '../../../engine/tween';
import { routes } from '../../../protocol/contest/castle';
import { openScreen } from '../../../tests/headless';
import { BulletManager } from './bullets';
import type { BasePosition, CastleField } from './field';
import { MonsterContainer } from './monster';
import { makeRole, roleTable } from './roles';
import { dashEnd, Fighter, landingAt } from './roles/fighter';
import { Role_FireMage } from './roles/fire-mage';

/** A meadow with one place for a role, and monsters that stand still. */
class Field extends View implements CastleField {
  [point: `point${number}`]: Node | undefined;
  gameBox = new Box();
  userRolePositions = new Map<number, BasePosition>();
  monsters: MonsterContainer[] = [];
  monsterIds = new Map<MonsterContainer, number>();
  monstersPath: CastleField['monstersPath'] = { path1: { path: routes[0]! } };
  activePath = 1;
  bulletManager = new BulletManager();
  hitSound = 'castle/hit' as const;
  hit2Sound = 'castle/hit2' as const;

  constructor() {
    super();
    const point = new Node().set({ x: 300, y: 500 });
    this.point1 = point;
    this.add(this.gameBox);
    this.gameBox.add(point);
    for (const [i, x] of [600, 700, 800].entries()) {
      const info = { id: 100 + i, kind: 'green', name: '', avatar: 'green', hp: 9, maxhp: 9, s: 0, v: 0, at: 0 };
      const monster = new MonsterContainer(info);
      monster.set({ x, y: 520 });
      this.monsters.push(monster);
      this.monsterIds.set(monster, info.id);
      this.gameBox.add(monster);
    }
  }

  getMonsterPosition(monster: MonsterContainer) {
    return this.monsters.includes(monster) ? { x: monster.x, y: monster.y, z: 50 } : undefined;
  }
}

async function open() {
  let field!: Field;
  const game = await openScreen(() => (field = new Field()));
  return { game, field };
}

const place = ({ x, y }: { x: number; y: number }) => [x, y];

test.each(roleTable)('$name strikes on time, comes back, and leaks no nodes or timers', async ({ id, delay }) => {
  const { game, field } = await open();
  const before = [census.nodes, timers.count, tweenCount()];
  const role = makeRole(field, 7, id, 1);
  const landed: string[] = [];
  const strike = (name: string, key = 'hit-1') =>
    role.attack({ key, targets: field.monsters.slice(0, 2), landed: () => landed.push(name) });

  strike('first');
  await game.run(delay - 60);
  expect(landed).toEqual([]);
  await game.run(120);
  expect(landed).toEqual(['first']);

  // The second strike comes while the role is busy. The third one's target disappears meanwhile.
  strike('second');
  strike('third');
  await game.run(100);
  field.monsters.shift();
  strike('skill', 'hit-3-1');
  await game.run(2500);
  expect(landed.sort()).toEqual(['first', 'second', 'skill', 'third']);
  expect(place(role.roleContainer!)).toEqual([300, 500]);
  expect(role.elfAnimation!.visible).toBe(true);

  strike('last');
  await game.run(200);
  role.destroy();
  await game.run(2500);
  expect([census.nodes, timers.count, tweenCount()]).toEqual(before);
});

test('a reset moves a role to its place with up to three clones, and completes its pending attacks', async () => {
  const { game, field } = await open();
  const role = makeRole(field, 7, 6, 1) as Fighter;
  for (const [asked, made] of [
    [5, 3],
    [-1, 0],
    [2, 2],
  ] as const) {
    let landed = 0;
    for (let i = 0; i < 3; i++) role.attack({ key: 'hit-1', targets: field.monsters, landed: () => landed++ });
    await game.run(500);
    role.resetStatus(asked);
    expect([landed, role.clones.length, role.attackAnimations.length]).toEqual([3, made, 0]);
    expect(place(role.roleContainer!)).toEqual([300, 500]);
    expect(field.userRolePositions.get(7)).toEqual({ baseX: 300, baseY: 500 });
  }
  expect(role.clones.map(({ container }) => place(container))).toEqual([
    [250, 530],
    [300, 530],
  ]);
});

test('an attack lands exactly once, even if its animation ends before the frame of the hit', async () => {
  const { game, field } = await open();
  const ani = [{ key: 'hit-1', url: 'castle/green-hurt' as const }];
  const role = new Fighter(field, { ...roleTable[4]!, ani });
  field.gameBox.add(role.createRoleContainer(7, 1, 300, 500));
  field.userRolePositions.set(7, { baseX: 300, baseY: 500 });
  let landed = 0;
  const strike = { key: 'hit-1', targets: field.monsters, landed: () => landed++ };
  role.attack(strike);
  role.attack({ ...strike });
  await game.run(1500);
  expect(landed).toBe(2);
});

test('a fighter lands beside a monster and faces it, and a dash stops in front of it', () => {
  const monster = { x: 600, y: 400 };
  expect(landingAt(300, monster, 90)).toEqual({ x: 510, y: 401, needFlip: false });
  expect(landingAt(900, monster, 90)).toEqual({ x: 690, y: 401, needFlip: true });
  expect(landingAt(600, monster, 90)).toEqual({ ...monster, needFlip: false });
  expect(dashEnd({ x: 500, y: 400 }, monster)).toEqual({ x: 570, y: 400 });
  expect(dashEnd(monster, monster)).toEqual(monster);
});

test('a mage measures how far monsters have walked, and its circle spins fast for a while after a spell', async () => {
  const { game, field } = await open();
  const mage = makeRole(field, 7, 3, 1) as Role_FireMage;
  const path = [
    { x: 0, y: 0 },
    { x: 100, y: 0 },
    { x: 100, y: 200 },
  ];
  field.monstersPath = { path1: { path } };
  const walked = (x: number, y: number) => mage.calculateMonsterPathPosition(field, { x, y });
  expect(walked(50, 20)).toBeCloseTo(53.85, 2);
  expect(walked(60, 40)).toBe(100);
  expect(walked(100, 150)).toBe(250);

  mage.speedUpMagicCircleRotation();
  await game.run(1000);
  mage.speedUpMagicCircleRotation();
  await game.run(1400);
  expect(mage.magicCircleRotateSpeed).toBe(mage.fastRotateSpeed);
  await game.run(400);
  expect(mage.magicCircleRotateSpeed).toBe(mage.normalRotateSpeed);
});

test('a role shows one reaction at a time, and a new one replaces the last', async () => {
  const { game, field } = await open();
  const role = makeRole(field, 7, 5, 1);
  const seen = () => role.roleContainer!.children.filter(({ visible }) => visible).length;
  role.playErrorAnimation();
  await game.run(1000);
  role.playErrorAnimation();
  await game.run(400);
  expect([seen(), role.elfAnimation!.visible]).toEqual([1, false]);
  role.playSuccessAnimation();
  role.attack({ key: 'hit-1', targets: field.monsters, landed() {} });
  expect(seen()).toBe(1);
  await game.run(3000);
  expect([seen(), role.elfAnimation!.visible]).toEqual([1, true]);
});

test('a bullet is removed when its picture is destroyed, and the others fly on', async () => {
  const { game, field } = await open();
  const from = { x: 0, y: 0, z: 0 };
  const bullets = [1, 2, 3].map(() => {
    const picture = new Node();
    field.gameBox.add(picture);
    return field.bulletManager.shoot(picture, from, { x: 100, y: 0, z: 0 }, 1000);
  });
  bullets[1]!.container.destroy();
  await game.run(500);
  expect(field.bulletManager.bullets).toEqual([bullets[0], bullets[2]]);
  expect(bullets[0]!.container.x).toBeCloseTo(50, -1);
  await game.run(600);
  expect(field.bulletManager.bullets).toEqual([]);
});
