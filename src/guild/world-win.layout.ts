import {
  caption,
  checkbox,
  colours,
  dialog,
  dropDown,
  emptyText,
  fontSizes,
  list,
  listRow,
  panel,
  plainCheckbox,
  text,
  textButton,
  textField,
  windowFrame,
} from '../ui/kit/index';
import { FOUNDING_ITEM } from './founding.data';
import { minLevelTexts } from './levels';
import { columnTitle } from './parts';
import { rowCells } from './table';

const size = fontSizes.normal;
const anchorLeft = [0, 0.5] as const;
const columns = [
  ['guildName', '行会名称', -330, colours.highlight],
  ['presidentName', '会长', -158],
  ['peopleNum', '人数', 50],
  ['joincondition', '加入条件', 130],
] as const;

export const worldRow = listRow(
  'guild',
  [704, 44],
  [
    ...rowCells(columns),
    text('applyingNode', 294, 0, { size, text: '申请中...', color: colours.muted }, { bind: 'applyingNode' }),
    textButton('joinButtonNode', '加入', [294, 0], 'onClickJoin', 84, { bind: 'joinButtonNode' }),
    textButton('applyButtonNode', '申请', [294, 0], 'onClickJoin', 84, { bind: 'applyButtonNode' }),
  ],
);

/** The window with the list of all guilds, and the form to found one. */
export const worldLayout = windowFrame('GuildWorldWin', { title: '行会列表', size: [760, 520] }, [
  ...columns.map(([, title, x]) => columnTitle(title, x, 190)),
  caption('操作', 294, 190),
  panel('ground', [0, -8], [720, 356], [emptyText('empty')]),
  list('list', [0, -8], [704, 340], worldRow, 'RenderItemHandler'),
  checkbox('onlyOl', '只显示会长在线的行会', [-356, -216], 'onClickOnlineToggle'),
  textButton('createBtn', '创建行会', [292, -216], 'onClickCreateGuild', 130),
  dialog('createNode', '创 建 行 会', [500, 460], 'onClickCloseCreateGuide', [
    caption('行会名称：', -184, 160),
    textField('guildNameEdit', [24, 160], 300, '请输入行会名称', { maxLength: 10 }),
    caption('加入条件：', -184, 114),
    dropDown('levelLimit', minLevelTexts[0] ?? '', [-56, 114], 140, 'chooseLevel'),
    plainCheckbox('checkAutoAgree', '自动同意入会申请', [30, 114]),
    caption('行会公告：', -184, 70),
    textField('guildNotice', [0, -12], 436, '请输入行会公告', { height: 130, multiline: true, maxLength: 3999 }),
    caption('创建条件：', -184, -104),
    text('creatGoldLabel', -130, -104, { size }, { anchor: anchorLeft, bind: 'creatGoldLabel' }),
    text('caratItemName', 20, -104, { size, text: `${FOUNDING_ITEM}：` }, { anchor: anchorLeft }),
    text('caratItemLabel', 92, -104, { size, text: '0' }, { anchor: [1, 0.5], bind: 'caratItemLabel' }),
    text('caratItemNeed', 92, -104, { size, text: '/1' }, { anchor: anchorLeft }),
    textButton('CreatGuildBtn', '创建行会', [0, -180], 'onCreateGuild', 140),
  ]),
]);
