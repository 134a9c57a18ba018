import { layout } from '../engine/tree/layout';
import {
  caption,
  colours,
  dialog,
  dropDown,
  field,
  fontSizes,
  golden,
  list,
  panel,
  row,
  text,
  wordButton,
} from '../ui/kit/index';
import { cells, table } from './table';

const columns = [
  ['memberName', '成员名称', -300, colours.bright],
  ['title', '职位', -125],
  ['level', '等级', 6],
  ['sex', '性别', 56],
  ['job', '职业', 106],
  ['online', '状态', 160],
] as const;
const size = fontSizes.text;

export const memberRow = row('member', [624, 38], cells(columns));

export const titleRow = row(
  'title',
  [152, 38],
  [text('titleName', 0, 0, { size, overflow: 'shrink' }, { size: [136, 26], bind: 'titleName' })],
);

/** A question about one name. */
const question = <const N extends string, const L extends string, const F extends string, const Y extends string>(
  name: N,
  title: string,
  label: L,
  onClose: F,
  onYes: Y,
) =>
  dialog(name, title, [420, 220], onClose, [
    text(label, 0, 12, { size, overflow: 'wrap', align: 'center', lineHeight: 24 }, { size: [360, 0], bind: label }),
    wordButton('define', '确定', [-80, -64], onYes, 120),
    wordButton('cancel', '取消', [80, -64], onClose, 120),
  ]);

const titleForm = <
  const N extends string,
  const A extends string,
  const B extends string,
  const F extends string,
  const Y extends string,
>(
  name: N,
  title: string,
  [nameBox, numberBox]: readonly [A, B],
  onClose: F,
  onYes: Y,
) =>
  dialog(name, title, [420, 260], onClose, [
    caption('封号名称', -130, 48),
    field(nameBox, [50, 48], 240, '请输入封号名', { maxLength: 10 }),
    caption('人数上限', -130, 0),
    field(numberBox, [50, 0], 240, '请输入人数', { maxLength: 4, digits: true }),
    wordButton('define', '确定', [-80, -76], onYes, 120),
    wordButton('cancel', '取消', [80, -76], onClose, 120),
  ]);

export const memberLayout = layout({
  name: 'memberView',
  size: [820, 440],
  children: [
    panel('titlesGround', [-326, 17], [168, 376], []),
    list('titleContentNode', [-326, 17], [152, 360], titleRow, 'drawTitle', { onSelect: 'onTitleItemClicked' }),
    ...table(columns, memberRow, 'onMemberItemClicked', 86),
    wordButton('addTitleBtn', '添加封号', [-350, -196], 'onClickAddTitle'),
    wordButton('editTitleBtn', '编辑封号', [-232, -196], 'onClickEdite', 110, { bind: 'editButtonNode' }),
    wordButton('delTitleBtn', '删除封号', [-114, -196], 'onClickDeleteTitle', 110, { bind: 'delTitle' }),
    wordButton('quitGuildBtn', '退出行会', [350, -196], 'onClickQuit'),
    dialog('memberInfoNode', '', [300, 260], 'closeDialogs', [
      text('memberInfoName', 0, 88, { ...golden, size: fontSizes.title }, { bind: 'memberInfoName' }),
      wordButton('jointeamBtn', '邀请组队', [-64, 32], 'onJoinTema'),
      wordButton('addfriendBtn', '添加好友', [64, 32], 'onAddFriend'),
      wordButton('chatBtn', '私聊', [-64, -72], 'onChat'),
      wordButton('setTitleBtn', '设置封号', [64, -20], 'onClickSetTitle', 110, { bind: 'memberInfoSetTitleNode' }),
      // It must not lie where the question that it opens has its OK button: a second tap would expel the member.
      wordButton('memberkickBtn', '踢出行会', [-64, -20], 'onClickMemberKick'),
      wordButton('changePresidentBtn', '转让会长', [64, -72], 'onClickSetPresident'),
    ]),
    titleForm('addTitleNode', '添加封号', ['addTitleName', 'addTitleNum'], 'closeDialogs', 'onAddTitle'),
    titleForm('editTitleNode', '编辑封号', ['editTitleName', 'editTitleNum'], 'closeDialogs', 'onEdite'),
    question('titleDelNode', '删除封号', 'deleteTitleName', 'closeDialogs', 'onDeleteTitle'),
    question('setPresidentNode', '会长转让', 'setPresidentName', 'closeDialogs', 'onSetPresident'),
    question('memberKickNode', '踢出行会', 'memberKickName', 'closeDialogs', 'onMemberKick'),
    question('quitGuildNode', '退出行会', 'quitGuildName', 'closeDialogs', 'onQuit'),
    dialog('setTitleNode', '设置封号', [420, 220], 'closeDialogs', [
      text('setTitleOf', 0, 44, { size }, { bind: 'setTitleOf' }),
      dropDown('setTitleLabel', '请选择封号', [0, 0], 240, 'onOpenSetTitleList'),
      wordButton('define', '确定', [-80, -64], 'onSetTitle', 120),
      wordButton('cancel', '取消', [80, -64], 'closeDialogs', 120),
    ]),
  ],
});
