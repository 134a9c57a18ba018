import { layout } from '../engine/tree/layout';
import { commonClickItem } from '../items/cells/common-click-item';
import {
  caption,
  check,
  colours,
  dialog,
  dropDown,
  emptyText,
  field,
  fontSizes,
  golden,
  line,
  list,
  panel,
  scroll,
  text,
  wordButton,
} from '../ui/kit/index';

const fact = <const N extends string>(name: N, title: string, y: number) =>
  [
    caption(title, -150, y),
    text(name, -100, y, { size: fontSizes.text, color: colours.text }, { anchor: [0, 0.5], bind: name }),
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
        text('guildName', 0, 186, { ...golden, size: fontSizes.title }, { bind: 'guildName' }),
        line(162, 360),
        ...fact('presidentName', '会长名称', 138),
        ...fact('guildLevel', '行会等级', 108),
        ...fact('memberNum', '成员数量', 78),
        line(54, 360),
        scroll(
          'notice',
          [0, -56],
          [372, 206],
          [
            text(
              'guildNotic',
              0,
              0,
              { size: fontSizes.text, overflow: 'wrap', align: 'left', lineHeight: 24 },
              { size: [350, 0], bind: 'guildNotic' },
            ),
          ],
        ),
        wordButton('noticeEditBtn', '编辑行会', [-124, -188], 'onClickEidte', 112, { bind: 'noticeEditBtn' }),
        wordButton('donateBtn', '行会捐赠', [0, -188], 'onClickGuildDonate', 112),
        wordButton('guildListBtn', '行会列表', [124, -188], 'onClickWorldGuildList', 112),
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
      text('editeGuildName', -126, 132, { ...golden }, { anchor: [0, 0.5], bind: 'editeGuildName' }),
      caption('加入条件', -176, 90),
      check('onlyOl', '自动同意入会申请', [-126, 90], 'changeAutoAgree'),
      dropDown('levelLimit', '不限等级', [144, 90], 140, 'chooseLevel', { hidden: true }),
      caption('行会公告', -176, 50),
      field('editeGuildNotice', [0, -40], 424, '请输入行会公告', { height: 150, multiline: true, maxLength: 3999 }),
      wordButton('CreatGuildBtn', '确定', [0, -156], 'onEditGuildInfo', 120),
    ]),
    dialog('guildDonateView', '行会捐赠', [480, 340], 'onClickGuildDonate', [
      { name: 'chip', prefab: commonClickItem, at: [-180, 92], bind: 'chipSprite' },
      caption('背包行会碎片剩余:', -60, 92),
      text('chipNum', 20, 92, { size: fontSizes.text, color: colours.bright }, { anchor: [0, 0.5], bind: 'chipNum' }),
      ...[100, 1000, 10_000].map((amount, index) =>
        wordButton(`${amount}`, `捐赠*${amount}个`, [(index - 1) * 146, 30], 'donate', 138),
      ),
      text(
        'hint',
        0,
        -70,
        {
          text: '每捐赠100个行会碎片，行会可获得10点经验\n行会捐赠可获得行会经验，若14天无行会经验增长，则24小时后行会解散，行会仓库将被系统回收',
          color: colours.dim,
          overflow: 'wrap',
          align: 'left',
          lineHeight: 22,
        },
        { size: [420, 0] },
      ),
    ]),
  ],
});
