import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import { EventMgr } from '../../engine/event-bus';
import type { Handlers } from '../../net/dispatcher';
import { ALERT_TYPE, handlerAlert, onShowTip } from '../../ui/alert';
import { clearPendingSummaries } from './refresh';

type TextsByCode = ReadonlyMap<number, string>;
const textsByCode = (texts: Readonly<Record<string, string>>): TextsByCode =>
  new Map(Object.entries(texts).map(([code, text]) => [Number(code), text]));

/** Makes a handler that shows why a request has failed. `defaultText` is for unknown codes. */
const alertFailure =
  (failureTexts: TextsByCode, defaultText = '') =>
  ({ record: errorCode }: { readonly record: number }) => {
    const text = failureTexts.get(errorCode) ?? defaultText;
    if (text) onShowTip(text);
  };

/** Numbers of guild operations in the message about their results. */
const RESULT_KIND = { ALLY: 0, WAR: 1, FOLLOW: 2, STOP_FOLLOWING: 3, ADJUST: 4, TRANSFER: 7, STEP_DOWN: 8 } as const;

/** The texts for each operation. "|" stands for the name of the other guild, `defaultText` is for unknown codes. */
const operationResults = new Map<number, { readonly texts: TextsByCode; readonly defaultText?: string }>([
  [
    RESULT_KIND.ALLY,
    {
      texts: textsByCode({
        '-1': '你无此权限!',
        '-2': '结盟失败！',
        '-3': '行会结盟必须双方掌门人面对面！',
        '-4': '对方行会掌门人不允许结盟！',
        '-5': '行会|不存在!',
      }),
    },
  ],
  [
    RESULT_KIND.WAR,
    {
      texts: textsByCode({
        '-1': '宣战失败,请确定|不是盟友',
        '-2': '已经宣战！',
        '-3': '您无此权限！',
        '-4': '你没有足够的金币！',
        '-5': '行会|不存在!',
      }),
    },
  ],
  [RESULT_KIND.FOLLOW, { texts: textsByCode({ 0: '行会|关注成功!' }), defaultText: '行会|已经关注！' }],
  [RESULT_KIND.STOP_FOLLOWING, { texts: textsByCode({ 0: '行会|取消关注成功' }), defaultText: '行会|未关注' }],
  [RESULT_KIND.ADJUST, { texts: textsByCode({ 0: '行会|取消关注成功' }), defaultText: '调整失败！' }],
  [
    RESULT_KIND.TRANSFER,
    { texts: textsByCode({ '-6': '你不是正会长,转让失败', '-5': '|取消关注成功' }), defaultText: '转让失败！' },
  ],
  [RESULT_KIND.STEP_DOWN, { texts: textsByCode({ 0: '' }), defaultText: '卸任失败' }],
]);

const RED = '#ff0000';
const showRedNotice = (content: string) => handlerAlert({ type: ALERT_TYPE.NOTICE, content, color: RED });

const breakAllianceTexts = textsByCode({ '-1': '解除结盟', '-2': '此行会不是您行会的结盟行会', '-3': '没有此行会' });

const alertNotAdded = alertFailure(
  textsByCode({
    1: '你没有权利使用这个命令。',
    2: '想加入进来的成员应该来面对掌门人。',
    3: '对方已经加入我们的行会。',
    4: '对方已经加入其他行会。',
    5: '对方不允许加入行会。',
    6: '行会成员已经满员。',
    7: '不同国家禁止加入行会。',
  }),
);

export const failureHandlers: Handlers = {
  /** The result of any operation on a member or another guild, not only of an alliance. */
  [SM.GUILDMAKEALLY_FAIL]: ({ param: operation, record: code, body: guild }) => {
    const { texts, defaultText } = operationResults.get(operation) ?? {};
    const text = texts?.get(code) ?? defaultText;
    if (text) showRedNotice(text.replace('|', () => guild));
  },

  [SM.GUILDBREAKALLY_FAIL]: ({ record: errorCode }) => {
    const text = breakAllianceTexts.get(errorCode);
    if (text) showRedNotice(text);
  },

  [SM.OPENGUILDDLG_FAIL]: () => {
    clearPendingSummaries();
    onShowTip('打开行会界面失败');
  },

  [SM.GUILDADDMEMBER_FAIL]: (message) => {
    alertNotAdded(message);
    // An application that was turned down can be made again.
    if (Config.G_Guild_Name || !Config.G_Guald_Last_Name) return;
    Config.G_Guald_Last_Name = '';
    EventMgr.raiseEvent('UPDATE_WORLD_LIST');
  },

  [SM.GUILDDELMEMBER_FAIL]: alertFailure(
    textsByCode({
      1: '不能使用命令！',
      2: '此人非本行会成员!',
      3: '行会掌门人不能开除自己!',
      4: '不能使用命令Z!',
    }),
  ),

  [SM.GUILDRANKUPDATE_FAIL]: alertFailure(
    textsByCode({
      '-2': '掌门人位置不能为空。',
      '-3': '新的行会掌门人已经被传位。',
      '-4': '一个行会最多只能有二个掌门人。',
      '-5': '掌门人位置不能为空。',
      '-6': '不能添加成员/删除成员。',
      '-7': '职位重复或者出错。',
    }),
  ),

  [SM.BUILDGUILD_FAIL]: alertFailure(
    textsByCode({ '-1': '您已经加入其它行会', '-2': '缺少创建费用', '-3': '你没有准备好需要的全部物品' }),
    '创建行会失败！！！',
  ),
};
