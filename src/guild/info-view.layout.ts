import { layout } from '../engine/tree/layout';
import { commonClickItem } from '../items/cells/common-click-item';
import {
  caption,
  checkbox,
  colours,
  dialog,
  divider,
  dropDown,
  emptyText,
  fontSizes,
  list,
  panel,
  scrollView,
  text,
  textButton,
  textField,
  titleStyle,
} from '../ui/kit/index';

/** A value in the summary of the guild, after its caption. */
const summaryField = <const Name extends string>(name: Name, title: string, y: number) =>
  [
    caption(title, -150, y),
    text(name, -100, y, { size: fontSizes.normal, color: colours.text }, { anchor: [0, 0.5], bind: name }),
  ] as const;

export const logLine = text('line', 0, 0, { align: 'left', overflow: 'shrink' }, { size: [398, 24], bind: 'chatInfo' });

export const infoLayout = layout({
  name: 'infoView',
  size: [820, 440],
  children: [
    panel(
      'summary',
      [-208, 0],
      [396, 432],
      [
        text('guildName', 0, 186, { ...titleStyle, size: fontSizes.title }, { bind: 'guildName' }),
        divider(162, 360),
        ...summaryField('presidentName', '会长名称', 138),
        ...summaryField('guildLevel', '行会等级', 108),
        ...summaryField('memberNum', '成员数量', 78),
        divider(54, 360),
        scrollView(
          'notice',
          [0, -56],
          [372, 206],
          [
            text(
              'guildNotic',
              0,
              0,
              { size: fontSizes.normal, overflow: 'wrap', align: 'left', lineHeight: 24 },
              { size: [350, 0], bind: 'guildNotic' },
            ),
          ],
        ),
        textButton('noticeEditBtn', '编辑行会', [-124, -188], 'onClickEidte', 112, { bind: 'noticeEditBtn' }),
        textButton('donateBtn', '行会捐赠', [0, -188], 'onClickGuildDonate', 112),
        textButton('guildListBtn', '行会列表', [124, -188], 'onClickWorldGuildList', 112),
      ],
    ),
    panel(
      'log',
      [202, 0],
      [416, 432],
      [emptyText('empty'), list('chatContentNode', [0, 0], [398, 414], logLine, 'drawLine')],
    ),
    dialog('editeNode', '编 辑 行 会', [480, 400], 'onCloseEidte', [
      caption('行会名称', -176, 132),
      text('editeGuildName', -126, 132, { ...titleStyle }, { anchor: [0, 0.5], bind: 'editeGuildName' }),
      caption('加入条件', -176, 90),
      checkbox('onlyOl', '自动同意入会申请', [-126, 90], 'changeAutoAgree'),
      dropDown('levelLimit', '不限等级', [144, 90], 140, 'chooseLevel', { hidden: true }),
      caption('行会公告', -176, 50),
      textField('editeGuildNotice', [0, -40], 424, '请输入行会公告', { height: 150, multiline: true, maxLength: 3999 }),
      textButton('CreatGuildBtn', '确定', [0, -156], 'onEditGuildInfo', 120),
    ]),
    dialog('guildDonateView', '行会捐赠', [480, 340], 'onClickGuildDonate', [
      { name: 'chip', prefab: commonClickItem, at: [-180, 92], bind: 'chipSprite' },
      caption('背包行会碎片剩余:', -60, 92),
      text(
        'chipNum',
        20,
        92,
        { size: fontSizes.normal, color: colours.highlight },
        { anchor: [0, 0.5], bind: 'chipNum' },
      ),
      ...[100, 1000, 10_000].map((amount, index) =>
        textButton(`${amount}`, `捐赠*${amount}个`, [(index - 1) * 146, 30], 'donate', 138),
      ),
      text(
        'hint',
        0,
        -70,
        {
          text: '每捐赠100个行会碎片，行会可获得10点经验\n行会捐赠可获得行会经验，若14天无行会经验增长，则24小时后行会解散，行会仓库将被系统回收',
          color: colours.muted,
          overflow: 'wrap',
          align: 'left',
          lineHeight: 22,
        },
        { size: [420, 0] },
      ),
    ]),
  ],
});
