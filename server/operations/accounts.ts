import type { UserDetails } from '../../protocol/records';
import type { Handlers } from '../operation';
import { Refusal } from '../refusal';
import { Attempts, isNobody, isPassword, newToken } from '../passwords';
import { beginSession, endSession, setPassword } from '../sessions';
import type { Store } from '../store';
import { dropNotice } from '../teachers';

export const pictureUrl = (name: unknown) => (name ? `/morvik/student/pictures/${String(name)}.svg` : '');

/** Returns a phone number without the spaces, signs and country code that autofill adds. */
const phoneNumber = (typed: string) => typed.replace(/[\s\p{Pd}()（）]/gu, '').replace(/^\+86/, '');

const SHORTEST = 6;
const LONGEST_NAME = 100;
const MOST_DEVICES = 20;
const attempts = new Attempts();
/**
 * Attempts with names that don't exist. They are counted separately, because they could be so many that they push out
 * those of pupils.
 */
const invented = new Attempts();

/** Remembers a device, so that the pupil can log in from there while others try to guess the password. */
function remember(store: Store, userId: number, device: string): void {
  store.run('delete from devices where userId = ? and device = ?', userId, device);
  store.add('devices', { userId, device });
  store.run(
    'delete from devices where userId = ?1 and id <= (select id from devices where userId = ?1 order by id desc limit 1 offset ?2)',
    userId,
    MOST_DEVICES,
  );
}

/**
 * Checks the password again for somebody who is logged in. These attempts are limited, too, because somebody could find
 * a phone and try to guess it.
 */
function isOwnPassword(store: Store, userId: number, password: string): Promise<boolean> {
  const stored = store.one<{ password: string }>('select password from users where id = ?', userId);
  const visitor = { address: '', device: '', isKnown: true };
  return attempts.check(userId, visitor, () => isPassword(password, stored!.password, visitor));
}

export const accounts = {
  async login({ account = '', password = '', deviceUuid = '' }, { store, contests, address, isGone }) {
    const name = account.trim().toLowerCase().slice(0, LONGEST_NAME);
    const device = deviceUuid.length > LONGEST_NAME || /^f*$/.test(deviceUuid) ? '' : deviceUuid;
    const find = (known: string) =>
      store.one<{ id: number; password: string }>(
        'select id, password from users where name = ?1 or mobile = ?1',
        known,
      );
    const user = find(name) ?? find(phoneNumber(name));
    const isKnown =
      !!user && !!store.one('select 1 as known from devices where userId = ? and device = ?', user.id, device);
    const visitor = { address, device, isKnown, isGone };
    const isRight = user
      ? await attempts.check(user.id, visitor, () => isPassword(password, user.password, visitor))
      : await invented.check(name, visitor, () => isNobody(visitor));
    // The password may have been changed while this login waited for its turn.
    const isValid = isRight && store.one('select 1 from users where id = ? and password = ?', user!.id, user!.password);
    if (!user || !isValid) throw new Refusal('账号或密码错误');
    const token = newToken();
    beginSession(store, user.id, token, device, () => device && remember(store, user.id, device));
    dropNotice(store, user.id);
    contests.loginChanged(user.id);
    return { token };
  },

  logout(_request, { store, contests, user }) {
    endSession(store, user.id);
    contests.loginChanged(user.id);
    return {};
  },

  async changePassword({ oldPassword = '', newPassword = '' }, { store, contests, user, token }) {
    if (!(await isOwnPassword(store, user.id, oldPassword))) throw new Refusal('原密码错误');
    if (newPassword.length < SHORTEST) throw new Refusal('新密码至少要有6个字符');
    await setPassword(store, user.id, newPassword, { token });
    contests.loginChanged(user.id);
    return {};
  },

  async changeMobile({ mobile = '', password = '' }, { store, user }) {
    if (!(await isOwnPassword(store, user.id, password))) throw new Refusal('密码错误');
    const number = phoneNumber(mobile);
    if (!/^\+?\d{5,20}$/.test(number)) throw new Refusal('请填写正确的手机号');
    // Nobody else may have this number as their name, because a login accepts either.
    if (store.one('select id from users where (mobile = ?1 or name = ?1) and id <> ?2', number, user.id))
      throw new Refusal('这个手机号已经有人用了');
    store.run('update users set mobile = ? where id = ?', number, user.id);
    return {};
  },

  userInfo(_request, { store, user }) {
    const details = store.one<Omit<UserDetails, 'avatarUrl' | 'verify'> & { avatar: string }>(
      `select u.id as userId, u.name, realname, schoolId, s.name as schoolName, ifnull(mobile, '') as mobile, identity,
        sex, birthday, avatar from users u join schools s on s.id = schoolId where u.id = ?`,
      user.id,
    );
    const { avatar, ...ssoAuth } = details!;
    return { ssoAuth: { ...ssoAuth, avatarUrl: pictureUrl(avatar), verify: 'T' } };
  },
} satisfies Partial<Handlers>;
