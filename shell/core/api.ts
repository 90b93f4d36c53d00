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

/** Names of the operations in error messages. */
const keyWords: Record<OperationName, string> = {
  login: '登录',
  logout: '退出登录',
  changePassword: '修改密码',
  changeMobile: '修改手机号',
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
  readNotices: '修改消息未读状态',
  makePaper: '出题',
  getUserHw: '获取作业列表',
  getHomework: '获取作业',
  updateUserHwArchive: '整理作业',
  savePaper: '保存成绩',
  getPaper: '获取成绩',
  getUserPracticeList: '获取训练数据列表',
  getUserPractice: '获取训练数据',
  updateUnRead: '修改用户练习未读状态',
  listPapers: '获取成绩列表',
  addCredit: '保存学分',
  aiTestScores: '获取智能测验成绩',
  practiceAnalysis: '获取练习分析',
  levelTests: '获取考级成绩',
  tests: '获取测验列表',
  getTest: '获取测验',
  checkIn: '打卡',
  checkIns: '获取打卡次数',
  checkInRanks: '获取打卡排名',
  levelQuestions: '获取题目',
  genOptions: '获取选项',
  onlineTts: '获取语音',
  catalog: '获取练习目录',
  abacusVersions: '获取算盘版本',
  mistakes: '获取错题',
  getStudentSimplePkRoomList: '获取房间列表',
  getPKList: '获取比赛列表',
  start: '获取比赛题目',
  pkRoundRank: '获取比赛排名',
  saveAnswerByHttp: '保存比赛答案',
  clientLogAdd: '提交错误报告',
  getUserAccounts: '获取积分',
  getUserPropNum: '获取道具',
  sendProp: '使用道具',
  getRoomPropData: '获取房间道具',
  getAccountRecords: '获取兑换记录',
  addAccountRecord: '兑换积分',
  addGameAccess: '记录游戏访问',
  addGameResult: '保存游戏成绩',
  addUserPractice: '保存练习',
  listGameResults: '获取游戏成绩',
  recentlyGameResult: '获取最近成绩',
  gameRankList: '获取游戏排名',
  gameStars: '获取星星',
};

/**
 * Signature of one operation, in which the name fixes both the request and the reply type. Without
 * `data` the request carries an empty object. `extra` overrides or adds request options for a
 * single call, as `recordExit` does with `{ limit: 2000 }`. The promise may also resolve with a
 * refusal, so a caller that needs success has to look at `err` or wrap the call in `succeeded`.
 */
type Call<Name extends OperationName> = (
  data?: RequestOf<Name>,
  extra?: Partial<RequestOptions>,
) => Promise<ReplyOf<Name>>;

/** All operations of the server by name, for example `Api.userInfo({ from })`. */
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
            keyWord: keyWords[name],
          },
          extra,
        ),
      ),
  ]),
) as unknown as { [Name in OperationName]: Call<Name> };

/** Rejects if the server refuses the request, so that callers can treat a refusal like any other failure. */
export async function succeeded<Reply extends { err: number }>(
  request: Promise<Reply>,
): Promise<Exclude<Reply, Refused>> {
  // If the request itself fails, its error passes through here unchanged, so a caller's `catch`
  // sees both kinds of failure.
  const reply = await request;
  // Throws the reply itself, not an `Error`. A handler can therefore read `err` and the reply's
  // other fields, but must not count on `message` or `stack`.
  if (reply.err !== errOk) throw reply;
  // The comparison above doesn't narrow the generic type, so the cast tells the compiler that
  // refusals are ruled out.
  return reply as Exclude<Reply, Refused>;
}
