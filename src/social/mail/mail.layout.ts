import { commonClickItem } from '../../items/cells/common-click-item';
import {
  colours,
  emptyText,
  fontSizes,
  group,
  list,
  listRow,
  panel,
  picture,
  scrollView,
  text,
  textButton,
} from '../../ui/kit/index';
import { leftAlignedText, listBackground, PANEL_SIZE } from '../panel';

const { width, height } = PANEL_SIZE;
const LIST_WIDTH = 300;
const DETAIL_WIDTH = 366;
const LIST_X = (LIST_WIDTH - width) / 2;
const DETAIL_X = (width - DETAIL_WIDTH) / 2;
const FOOTER_Y = 20 - height / 2;

const rightAlignedText = <const N extends string>(name: N, x: number, y: number, color: string) =>
  text(name, x, y, { color, align: 'right' }, { anchor: [1, 0.5], bind: name });

export const mailRow = listRow(
  'mail',
  [LIST_WIDTH - 8, 56],
  [
    leftAlignedText('lab_caption', -134, 12, 200, colours.gold),
    leftAlignedText('lab_sendName', -134, -13, 170),
    rightAlignedText('lab_state', 134, 12, colours.text),
    rightAlignedText('lab_limited', 134, -13, colours.muted),
  ],
);

const gift = { name: 'gift', prefab: commonClickItem } as const;

export const mailLayout = group(
  'MailPanel',
  [
    listBackground([LIST_WIDTH, height - 56], LIST_X, 24),
    list('mails', [LIST_X, 24], [LIST_WIDTH, height - 56], mailRow, 'RenderItemHandler', {
      onSelect: 'onClickRenderItemHandler',
    }),
    emptyText('lab_none', '暂无邮件', LIST_X, 24),
    text('lab_count', LIST_X, FOOTER_Y + 2, { size: fontSizes.normal, color: colours.muted }, { bind: 'lab_count' }),
    panel(
      'detail',
      [DETAIL_X, 24],
      [DETAIL_WIDTH, height - 48],
      [
        leftAlignedText('lab_title', -170, 164, 250, colours.highlight),
        leftAlignedText('lab_sender', -170, 140, 250),
        leftAlignedText('lab_time', -170, 116, 340, colours.muted),
        leftAlignedText('lab_limit', -166, 92, 340, colours.muted),
        scrollView(
          'memo',
          [0, 0],
          [350, 152],
          [
            text(
              'lab_memo',
              0,
              0,
              { size: fontSizes.normal, align: 'left', overflow: 'wrap' },
              { size: [334, 0], bind: 'lab_memo' },
            ),
          ],
        ),
        list('gifts', [0, -110], [340, 58], gift, 'renderListItemHandler', {
          list: { direction: 'horizontal', gap: 4 },
        }),
        // Side by side, so that a second tap after taking the attachments deletes nothing. A stamp fills the free
        // place.
        textButton('btn_extract', '提取附件', [-70, -162], 'onClickBtnGetItemHandler', 120, {
          hidden: true,
          bind: 'btn_extract',
        }),
        picture('unclaimed', 'Socialize/mail/icon_unclaimed', 70, -162, { hidden: true, bind: 'unclaimed' }),
        picture('claimed', 'Socialize/mail/icon_claimed', -70, -162, { hidden: true, bind: 'claimed' }),
        textButton('btn_delMail', '删除邮件', [70, -162], 'onClickBtnDelMailHandler', 120, {
          hidden: true,
          bind: 'btn_delMail',
        }),
      ],
    ),
    textButton('btn_getAllItem', '一键提取', [DETAIL_X - 70, FOOTER_Y], 'onClickBtnGetAllMailHandler', 120),
    textButton('btn_delReaded', '删除已读', [DETAIL_X + 70, FOOTER_Y], 'onClickBtnDelAllReadedHandler', 120),
  ],
  { size: [width, height] },
);
