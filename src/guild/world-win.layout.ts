import {
  caption,
  check,
  colours,
  dialog,
  dropDown,
  emptyText,
  field,
  fontSizes,
  list,
  panel,
  plainCheckbox,
  row,
  text,
  window,
  wordButton,
} from '../ui/kit/index';
import { FOUNDING_ITEM } from './founding.data';
import { levelTexts } from './levels';
import { columnTitle } from './parts';
import { cells } from './table';

const size = fontSizes.text;
const left = [0, 0.5] as const;
const columns = [
  ['guildName', '行会名称', -330, colours.bright],
  ['presidentName', '会长', -158],
  ['peopleNum', '人数', 50],
  ['joincondition', '加入条件', 130],
] as const;

export const worldRow = row(
  'guild',
  [704, 44],
  [
    ...cells(columns),
    text('applyingNode', 294, 0, { size, text: '申请中...', color: colours.dim }, { bind: 'applyingNode' }),
    wordButton('joinButtonNode', '加入', [294, 0], 'onClickJoin', 84, { bind: 'joinButtonNode' }),
    wordButton('applyButtonNode', '申请', [294, 0], 'onClickJoin', 84, { bind: 'applyButtonNode' }),
  ],
);

export const worldLayout = window('GuildWorldWin', { title: '行会列表', size: [760, 520] }, [
  ...columns.map(([, title, x]) => columnTitle(title, x, 190)),
  caption('操作', 294, 190),
  panel('ground', [0, -8], [720, 356], [emptyText('empty')]),
  list('list', [0, -8], [704, 340], worldRow, 'RenderItemHandler'),
  check('onlyOl', '只显示会长在线的行会', [-356, -216], 'onClickOnlineToggle'),
  wordButton('createBtn', '创建行会', [292, -216], 'onClickCreateGuild', 130),
  dialog('createNode', '创 建 行 会', [500, 460], 'onClickCloseCreateGuide', [
    caption('行会名称：', -184, 160),
    field('guildNameEdit', [24, 160], 300, '请输入行会名称', { maxLength: 10 }),
    caption('加入条件：', -184, 114),
    dropDown('levelLimit', levelTexts[0] ?? '', [-56, 114], 140, 'chooseLevel'),
    plainCheckbox('checkAutoAgree', '自动同意入会申请', [30, 114]),
    caption('行会公告：', -184, 70),
    field('guildNotice', [0, -12], 436, '请输入行会公告', { height: 130, multiline: true, maxLength: 3999 }),
    caption('创建条件：', -184, -104),
    text('creatGoldLabel', -130, -104, { size }, { anchor: left, bind: 'creatGoldLabel' }),
    text('caratItemName', 20, -104, { size, text: `${FOUNDING_ITEM}：` }, { anchor: left }),
    text('caratItemLabel', 92, -104, { size, text: '0' }, { anchor: [1, 0.5], bind: 'caratItemLabel' }),
    text('caratItemNeed', 92, -104, { size, text: '/1' }, { anchor: left }),
    wordButton('CreatGuildBtn', '创建行会', [0, -180], 'onCreateGuild', 140),
  ]),
]);
