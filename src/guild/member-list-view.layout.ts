import { layout } from '../engine/tree/layout';
import {
  caption,
  colours,
  dialog,
  dropDown,
  fontSizes,
  list,
  listRow,
  panel,
  text,
  textButton,
  textField,
  titleStyle,
} from '../ui/kit/index';
import { rowCells, table } from './table';

const columns = [
  ['memberName', '成员名称', -300, colours.highlight],
  ['title', '职位', -125],
  ['level', '等级', 6],
  ['sex', '性别', 56],
  ['job', '职业', 106],
  ['online', '状态', 160],
] as const;
const size = fontSizes.normal;

export const memberRow = listRow('member', [624, 38], rowCells(columns));

export const titleRow = listRow(
  'title',
  [152, 38],
  [text('titleName', 0, 0, { size, overflow: 'shrink' }, { size: [136, 26], bind: 'titleName' })],
);

/** A question with OK and Cancel buttons. `labelName` is the label that the view fills with the question. */
const questionDialog = <
  const Name extends string,
  const LabelName extends string,
  const CloseHandler extends string,
  const YesHandler extends string,
>(
  name: Name,
  title: string,
  labelName: LabelName,
  onClose: CloseHandler,
  onYes: YesHandler,
) =>
  dialog(name, title, [420, 220], onClose, [
    text(
      labelName,
      0,
      12,
      { size, overflow: 'wrap', align: 'center', lineHeight: 24 },
      { size: [360, 0], bind: labelName },
    ),
    textButton('define', '确定', [-80, -64], onYes, 120),
    textButton('cancel', '取消', [80, -64], onClose, 120),
  ]);

/** A form for the name of a title and the maximum number of its members. */
const titleDialog = <
  const Name extends string,
  const NameField extends string,
  const LimitField extends string,
  const CloseHandler extends string,
  const YesHandler extends string,
>(
  name: Name,
  title: string,
  [nameField, limitField]: readonly [NameField, LimitField],
  onClose: CloseHandler,
  onYes: YesHandler,
) =>
  dialog(name, title, [420, 260], onClose, [
    caption('封号名称', -130, 48),
    textField(nameField, [50, 48], 240, '请输入封号名', { maxLength: 10 }),
    caption('人数上限', -130, 0),
    textField(limitField, [50, 0], 240, '请输入人数', { maxLength: 4, digits: true }),
    textButton('define', '确定', [-80, -76], onYes, 120),
    textButton('cancel', '取消', [80, -76], onClose, 120),
  ]);

export const memberLayout = layout({
  name: 'memberView',
  size: [820, 440],
  children: [
    panel('titlesGround', [-326, 17], [168, 376], []),
    list('titleContentNode', [-326, 17], [152, 360], titleRow, 'drawTitle', { onSelect: 'onTitleItemClicked' }),
    ...table(columns, memberRow, 'onMemberItemClicked', 86),
    textButton('addTitleBtn', '添加封号', [-350, -196], 'onClickAddTitle'),
    textButton('editTitleBtn', '编辑封号', [-232, -196], 'onClickEdite', 110, { bind: 'editButtonNode' }),
    textButton('delTitleBtn', '删除封号', [-114, -196], 'onClickDeleteTitle', 110, { bind: 'delTitle' }),
    textButton('quitGuildBtn', '退出行会', [350, -196], 'onClickQuit'),
    dialog('memberInfoNode', '', [300, 260], 'closeDialogs', [
      text('memberInfoName', 0, 88, { ...titleStyle, size: fontSizes.title }, { bind: 'memberInfoName' }),
      textButton('jointeamBtn', '邀请组队', [-64, 32], 'onJoinTema'),
      textButton('addfriendBtn', '添加好友', [64, 32], 'onAddFriend'),
      textButton('chatBtn', '私聊', [-64, -72], 'onChat'),
      textButton('setTitleBtn', '设置封号', [64, -20], 'onClickSetTitle', 110, { bind: 'memberInfoSetTitleNode' }),
      // It must not lie where the question that it opens has its OK button: a second tap would expel the member.
      textButton('memberkickBtn', '踢出行会', [-64, -20], 'onClickMemberKick'),
      textButton('changePresidentBtn', '转让会长', [64, -72], 'onClickSetPresident'),
    ]),
    titleDialog('addTitleNode', '添加封号', ['addTitleName', 'addTitleNum'], 'closeDialogs', 'onAddTitle'),
    titleDialog('editTitleNode', '编辑封号', ['editTitleName', 'editTitleNum'], 'closeDialogs', 'onEdite'),
    questionDialog('titleDelNode', '删除封号', 'deleteTitleName', 'closeDialogs', 'onDeleteTitle'),
    questionDialog('setPresidentNode', '会长转让', 'setPresidentName', 'closeDialogs', 'onSetPresident'),
    questionDialog('memberKickNode', '踢出行会', 'memberKickName', 'closeDialogs', 'onMemberKick'),
    questionDialog('quitGuildNode', '退出行会', 'quitGuildName', 'closeDialogs', 'onQuit'),
    dialog('setTitleNode', '设置封号', [420, 220], 'closeDialogs', [
      text('setTitleOf', 0, 44, { size }, { bind: 'setTitleOf' }),
      dropDown('setTitleLabel', '请选择封号', [0, 0], 240, 'onOpenSetTitleList'),
      textButton('define', '确定', [-80, -64], 'onSetTitle', 120),
      textButton('cancel', '取消', [80, -64], 'closeDialogs', 120),
    ]),
  ],
});
