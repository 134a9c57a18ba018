import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import { EventMgr } from '../../engine/event-bus';
import type { Handlers } from '../../net/dispatcher';
import { handlerAlert, onShowTip } from '../../ui/alert';
import { forgetSummaries } from './refresh';

type Reasons = ReadonlyMap<number, string>;
const reasons = (list: Readonly<Record<string, string>>): Reasons =>
  new Map(Object.entries(list).map(([code, text]) => [Number(code), text]));

/** Shows why a request has failed. For an unknown reason it shows `other`, or nothing. */
const tellWhy =
  (texts: Reasons, other = '') =>
  ({ record }: { readonly record: number }) => {
    const text = texts.get(record) ?? other;
    if (text) onShowTip(text);
  };

/** Results of guild operations, by the kind of operation. "|" stands for the other guild, `other` for other codes. */
const operationResults = new Map<number, { readonly texts: Reasons; readonly other?: string }>([
  [
    0,
    {
      texts: reasons({
        '-1': '你无此权限!',
        '-2': '结盟失败！',
        '-3': '行会结盟必须双方掌门人面对面！',
        '-4': '对方行会掌门人不允许结盟！',
        '-5': '行会|不存在!',
      }),
    },
  ],
  [
    1,
    {
      texts: reasons({
        '-1': '宣战失败,请确定|不是盟友',
        '-2': '已经宣战！',
        '-3': '您无此权限！',
        '-4': '你没有足够的金币！',
        '-5': '行会|不存在!',
      }),
    },
  ],
  [2, { texts: reasons({ 0: '行会|关注成功!' }), other: '行会|已经关注！' }],
  [3, { texts: reasons({ 0: '行会|取消关注成功' }), other: '行会|未关注' }],
  [4, { texts: reasons({ 0: '行会|取消关注成功' }), other: '调整失败！' }],
  [7, { texts: reasons({ '-6': '你不是正会长,转让失败', '-5': '|取消关注成功' }), other: '转让失败！' }],
  [8, { texts: reasons({ 0: '' }), other: '卸任失败' }],
]);

const RED = '#ff0000';
const tellInRed = (content: string) => handlerAlert({ type: 1, content, color: RED });

const breakAllianceResults = reasons({ '-1': '解除结盟', '-2': '此行会不是您行会的结盟行会', '-3': '没有此行会' });

const tellWhyNotAdded = tellWhy(
  reasons({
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
  [SM.GUILDMAKEALLY_FAIL]: ({ param, record, body: guild }) => {
    const { texts, other } = operationResults.get(param) ?? {};
    const text = texts?.get(record) ?? other;
    if (text) tellInRed(text.replace('|', () => guild));
  },

  [SM.GUILDBREAKALLY_FAIL]: ({ record }) => {
    const text = breakAllianceResults.get(record);
    if (text) tellInRed(text);
  },

  [SM.OPENGUILDDLG_FAIL]: () => {
    forgetSummaries();
    onShowTip('打开行会界面失败');
  },

  [SM.GUILDADDMEMBER_FAIL]: (message) => {
    tellWhyNotAdded(message);
    // An application that was turned down can be made again.
    if (Config.G_Guild_Name || !Config.G_Guald_Last_Name) return;
    Config.G_Guald_Last_Name = '';
    EventMgr.raiseEvent('UPDATE_WORLD_LIST');
  },

  [SM.GUILDDELMEMBER_FAIL]: tellWhy(
    reasons({
      1: '不能使用命令！',
      2: '此人非本行会成员!',
      3: '行会掌门人不能开除自己!',
      4: '不能使用命令Z!',
    }),
  ),

  [SM.GUILDRANKUPDATE_FAIL]: tellWhy(
    reasons({
      '-2': '掌门人位置不能为空。',
      '-3': '新的行会掌门人已经被传位。',
      '-4': '一个行会最多只能有二个掌门人。',
      '-5': '掌门人位置不能为空。',
      '-6': '不能添加成员/删除成员。',
      '-7': '职位重复或者出错。',
    }),
  ),

  [SM.BUILDGUILD_FAIL]: tellWhy(
    reasons({ '-1': '您已经加入其它行会', '-2': '缺少创建费用', '-3': '你没有准备好需要的全部物品' }),
    '创建行会失败！！！',
  ),
};
