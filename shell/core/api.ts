// not translated: the operations' names stand in Chinese error texts only
import {
  errOk,
  operations,
  type OperationName,
  type Refused,
  type ReplyOf,
  type RequestOf,
} from '../../protocol/operations';
import { core, type RequestOptions } from './core';
import { Urls } from './urls';

/** What an operation is called in error texts; the others are "获取数据". */
const keyWords: Partial<Record<OperationName, string>> = {
  login: '登录',
  logout: '退出登录',
  changePassword: '修改密码',
  userInfo: '获取用户信息',
  checkOpen: '获取功能开关',
  accessConfig: '获取栏目权限',
  banUserPermissionListAll: '获取栏目限制',
  school: '获取学校信息',
  getSharedVal: '获取设置',
  setSharedVal: '保存设置',
  recordAccess: '记录访问',
  addComplaint: '提交意见',
  notices: '获取消息',
  practiceAnalysis: '获取分析',
  getUserHw: '获取作业',
  getHomework: '获取作业',
  updateUserHwArchive: '整理作业',
  makePaper: '出题',
  savePaper: '保存成绩',
  gameStars: '获取星星',
};

type Call<Name extends OperationName> = (
  data?: RequestOf<Name>,
  extra?: Partial<RequestOptions>,
) => Promise<ReplyOf<Name>>;

/** Every operation of the server by its name: `Api.userInfo({ from })`. */
export const Api = Object.fromEntries(
  (Object.keys(operations) as OperationName[]).map((name) => [
    name,
    (data?: object, extra?: Partial<RequestOptions>) =>
      core.send(
        core.assign(
          {
            URL: Urls.of(name),
            method: operations[name].method,
            data: { ...data },
            keyWord: keyWords[name] ?? '获取数据',
          },
          extra,
        ),
      ),
  ]),
) as unknown as { [Name in OperationName]: Call<Name> };

/** For callers that have no use for a refusal: it rejects like any other failure. */
export async function succeeded<Reply extends { err: number }>(
  request: Promise<Reply>,
): Promise<Exclude<Reply, Refused>> {
  const reply = await request;
  if (reply.err !== errOk) throw reply;
  return reply as Exclude<Reply, Refused>;
}
