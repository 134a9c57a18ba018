import { commonClickItem } from '../../items/cells/common-click-item';
import {
  colours,
  emptyText,
  fontSizes,
  group,
  list,
  panel,
  picture,
  row,
  scroll,
  text,
  wordButton,
} from '../../ui/kit/index';
import { leftText, listGround, PANEL } from '../panel';

const { width, height } = PANEL;
const LIST = 300;
const DETAIL = 366;
const LIST_X = (LIST - width) / 2;
const DETAIL_X = (width - DETAIL) / 2;
const FOOT = 20 - height / 2;

const right = <const N extends string>(name: N, x: number, y: number, color: string) =>
  text(name, x, y, { color, align: 'right' }, { anchor: [1, 0.5], bind: name });

export const mailRow = row(
  'mail',
  [LIST - 8, 56],
  [
    leftText('lab_caption', -134, 12, 200, colours.gold),
    leftText('lab_sendName', -134, -13, 170),
    right('lab_state', 134, 12, colours.text),
    right('lab_limited', 134, -13, colours.dim),
  ],
);

const gift = { name: 'gift', prefab: commonClickItem } as const;

export const mailLayout = group(
  'MailPanel',
  [
    listGround([LIST, height - 56], LIST_X, 24),
    list('mails', [LIST_X, 24], [LIST, height - 56], mailRow, 'RenderItemHandler', {
      onSelect: 'onClickRenderItemHandler',
    }),
    emptyText('lab_none', '暂无邮件', LIST_X, 24),
    text('lab_count', LIST_X, FOOT + 2, { size: fontSizes.text, color: colours.dim }, { bind: 'lab_count' }),
    panel(
      'detail',
      [DETAIL_X, 24],
      [DETAIL, height - 48],
      [
        leftText('lab_title', -170, 164, 250, colours.bright),
        leftText('lab_sender', -170, 140, 250),
        leftText('lab_time', -170, 116, 340, colours.dim),
        leftText('lab_limit', -166, 92, 340, colours.dim),
        scroll(
          'memo',
          [0, 0],
          [350, 152],
          [
            text(
              'lab_memo',
              0,
              0,
              { size: fontSizes.text, align: 'left', overflow: 'wrap' },
              { size: [334, 0], bind: 'lab_memo' },
            ),
          ],
        ),
        list('gifts', [0, -110], [340, 58], gift, 'renderListItemHandler', {
          list: { direction: 'horizontal', gap: 4 },
        }),
        // Side by side, so that a second tap after taking the attachments deletes nothing. A stamp fills the free
        // place.
        wordButton('btn_extract', '提取附件', [-70, -162], 'onClickBtnGetItemHandler', 120, {
          hidden: true,
          bind: 'btn_extract',
        }),
        picture('unclaimed', 'Socialize/mail/icon_unclaimed', 70, -162, { hidden: true, bind: 'unclaimed' }),
        picture('claimed', 'Socialize/mail/icon_claimed', -70, -162, { hidden: true, bind: 'claimed' }),
        wordButton('btn_delMail', '删除邮件', [70, -162], 'onClickBtnDelMailHandler', 120, {
          hidden: true,
          bind: 'btn_delMail',
        }),
      ],
    ),
    wordButton('btn_getAllItem', '一键提取', [DETAIL_X - 70, FOOT], 'onClickBtnGetAllMailHandler', 120),
    wordButton('btn_delReaded', '删除已读', [DETAIL_X + 70, FOOT], 'onClickBtnDelAllReadedHandler', 120),
  ],
  { size: [width, height] },
);
