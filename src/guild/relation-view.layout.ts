import { layout } from '../engine/tree/layout';
import { caption, checkbox, colours, dialog, dropDown, listRow, text, textButton, titleStyle } from '../ui/kit/index';
import { rowCells, table } from './table';

const columns = [
  ['num', '编 号', -380, colours.muted],
  ['guildName', '行 会 名 称', -290, colours.highlight],
  ['presidentName', '会 长', -90],
  ['memberNum', '人 数', 100],
  ['steate', '关 系', 260],
] as const;

export const relationRow = listRow('guild', [796, 38], rowCells(columns));

export const relationLayout = layout({
  name: 'relationView',
  size: [820, 440],
  children: [
    ...table(columns, relationRow, 'onItemClicked'),
    checkbox('allowAlliance', '允许联盟', [-400, -196], 'onAllowAlliance'),
    textButton('searchBtn', '搜索行会', [232, -196], 'onClickSearch'),
    textButton('manageBtn', '外交管理', [350, -196], 'onClickManage', 110, { bind: 'manageBtn' }),
    textButton('cancelfollowBtn', '取消关注', [350, -196], 'onCancelFollow', 110, {
      bind: 'cancelFollowBtn',
      hidden: true,
    }),
    textButton('cancelallanceBtn', '解除联盟', [350, -196], 'onCancelAlliance', 110, {
      bind: 'cancelAllAnceBtn',
      hidden: true,
    }),
    dialog('manageNode', '外交管理', [440, 200], 'closeDialogs', [
      text('manageName', 0, 30, { ...titleStyle }, { bind: 'manageName' }),
      textButton('followBtn', '关注', [-126, -40], 'onClickFollow'),
      textButton('warBtn', '宣战', [0, -40], 'onClickWar'),
      textButton('allianceBtn', '联盟', [126, -40], 'onClickAlliance'),
    ]),
    {
      ...dialog('allianceNode', '联盟申请', [420, 220], 'onCloseAlliance', [
        caption('来自', 0, 46),
        text('allianceName', 0, 16, { ...titleStyle }, { bind: 'allianceName' }),
        caption('的联盟申请', 0, -14),
        textButton('allianceDefine', '同意', [-80, -68], 'onClickAgree', 120),
        textButton('allianceCancel', '拒绝', [80, -68], 'onClickRefuse', 120),
      ]),
      // Below the list: a second tap on the row that opens this dialog must not press a button.
      at: [0, -115],
    },
    dialog('searchNode', '搜索行会', [420, 220], 'closeDialogs', [
      caption('请选择需要搜索的行会名', 0, 44),
      dropDown('searchNameLabel', '所有行会', [0, 4], 260, 'onClickSearchDown'),
      textButton('searchDefine', '确定', [-80, -64], 'onSearch', 120),
      textButton('searchCancel', '取消', [80, -64], 'closeDialogs', 120),
    ]),
  ],
});
