import { layout } from '../../engine/tree/layout';
import { titleStyle } from '../../ui/kit/index';
import { backgrounds } from '../../ui/kit/pictures';
import { skinPath } from '../skin-pictures';

const TEXT_WIDTH = 520;

export const titleRow = layout({
  name: 'itemNotice',
  size: [164, 46],
  image: backgrounds.tab,
  children: [
    { name: 'sp_selected', size: [164, 46], hidden: true, image: backgrounds.selectedTab, bind: 'sp_selected' },
    { name: 'lab_title', size: [140, 30], label: { ...titleStyle, overflow: 'shrink' }, bind: 'lab_title' },
  ],
});

export const styledRow = layout({
  name: 'line',
  size: [TEXT_WIDTH, 34],
  anchor: [0, 0.5],
  children: [{ name: 'lab', anchor: [0, 0.5], label: { size: 18, align: 'left' }, bind: 'lab' }],
});

export const noticeLayout = layout({
  name: 'Notice',
  at: [0, 250],
  size: [800, 500],
  image: skinPath('notice_list_bg'),
  blocks: true,
  children: [
    {
      name: 'list_notice',
      at: [-286, -14],
      size: [168, 396],
      list: { gap: 6 },
      onRender: 'renderListItemHandle',
      onSelect: 'onClickListItemHandle',
      bind: 'list_notice',
      children: [titleRow],
    },
    {
      name: 'scroll_lab',
      at: [96, -14],
      size: [544, 392],
      scroll: {},
      hidden: true,
      bind: 'scroll_lab',
      children: [
        {
          name: 'content',
          anchor: [0.5, 1],
          size: [544, 0],
          arrange: { type: 'vertical', gap: 14, padding: 10, resize: true },
          children: [
            {
              name: 'lab_title',
              size: [TEXT_WIDTH, 34],
              label: { ...titleStyle, size: 24, overflow: 'shrink' },
              bind: 'lab_title',
            },
            {
              name: 'richt_content',
              at: [-TEXT_WIDTH / 2, 0],
              anchor: [0, 1],
              richText: { maxWidth: TEXT_WIDTH, size: 18, lineHeight: 30, color: '#e9d6b4' },
              bind: 'richt_content',
            },
          ],
        },
      ],
    },
    {
      name: 'node_styled_notice',
      at: [96, -14],
      size: [544, 392],
      hidden: true,
      bind: 'node_styled_notice',
      children: [
        {
          name: 'list_styled_notice',
          size: [544, 392],
          list: { gap: 2 },
          onRender: 'renderStyledListItemHandle',
          bind: 'list_styled_notice',
          children: [styledRow],
        },
      ],
    },
    {
      name: 'btn_close',
      at: [382, 232],
      size: [40, 40],
      image: skinPath('btn_close_1'),
      button: { pressed: skinPath('btn_close_2') },
      onClick: 'onClickBtnCloseViewHandle',
    },
  ],
});
