import { layout } from '../../engine/tree/layout';
import { closeButton, colours, fontSizes, text, textButton, textOutline, titleStyle } from '../../ui/kit/index';
import { backgrounds, pictures } from '../../ui/kit/pictures';
import { purchase } from './purchase';

/** Width of a card. One card has room beside an open bag. */
export const CARD_WIDTH = 286;
/** Width between the borders of the card. */
export const CONTENT_WIDTH = 246;
export const ICON_SLOT_SIZE = 60;
const TITLES_WIDTH = CONTENT_WIDTH - ICON_SLOT_SIZE - 10;

/**
 * The card is anchored at its upper edge and grows downwards with its text. On the desktop the mouse passes through it,
 * and it has neither action buttons nor a close button.
 */
export const itemInfoLayout = layout({
  name: 'comparison',
  children: [
    { name: 'maskCloseNode', size: [8000, 8000], passThrough: true, hidden: true, bind: 'maskCloseNode' },
    {
      name: 'Item_bg',
      anchor: [0.5, 1],
      size: [CARD_WIDTH, 200],
      image: backgrounds.frame,
      blocks: true,
      desktop: { blocks: false },
      arrange: { type: 'vertical', gap: 8, padding: { top: 20, bottom: 20 }, resize: true },
      bind: 'Item_bg',
      children: [
        {
          name: 'head',
          size: [CONTENT_WIDTH, ICON_SLOT_SIZE],
          anchor: [0.5, 1],
          bind: 'head',
          children: [
            {
              name: 'iconBG',
              at: [(ICON_SLOT_SIZE - CONTENT_WIDTH) / 2, -ICON_SLOT_SIZE / 2],
              size: [ICON_SLOT_SIZE, ICON_SLOT_SIZE],
              image: pictures.slot,
              children: [{ name: 'itemSprite', image: {}, bind: 'itemSprite' }],
            },
            {
              name: 'titles',
              at: [ICON_SLOT_SIZE + 10 - CONTENT_WIDTH / 2, 0],
              anchor: [0, 1],
              size: [TITLES_WIDTH, 0],
              arrange: { type: 'vertical', gap: 5, resize: true },
              bind: 'titles',
              children: [
                {
                  name: 'itemName',
                  anchor: [0, 1],
                  size: [TITLES_WIDTH - 22, 0],
                  label: { ...titleStyle, size: 20, align: 'left', overflow: 'wrap', title: false },
                  bind: 'itemName',
                },
                {
                  name: 'starNode',
                  anchor: [0, 1],
                  size: [TITLES_WIDTH, 0],
                  arrange: { type: 'grid', gap: 1, resize: true },
                  hidden: true,
                  bind: 'starNode',
                },
                text('wear_txt', 0, 0, { color: colours.good }, { anchor: [0, 1], bind: 'wear_txt' }),
              ],
            },
          ],
        },
        { name: 'line', size: [CONTENT_WIDTH, 4], image: pictures.line },
        {
          name: 'scrollViewNode',
          size: [CONTENT_WIDTH, 20],
          scroll: {},
          desktop: { passThrough: true },
          bind: 'scrollViewNode',
          children: [
            {
              name: 'ItemDescribe',
              richText: { maxWidth: CONTENT_WIDTH, size: fontSizes.normal, lineHeight: 23, outline: textOutline },
              bind: 'ItemDescribe',
            },
          ],
        },
        { name: 'purchase', prefab: purchase, bind: 'purchase', hidden: true },
        { name: 'ButtonContent', size: [CONTENT_WIDTH, 38], hidden: true, bind: 'ButtonContent' },
        textButton('change_side', '切换', [0, 0], 'changeSide', 110, { hidden: true, bind: 'change_side' }),
      ],
    },
    closeButton('closeBtn', [CARD_WIDTH / 2 - 24, -24], 'closeView', {
      size: [32, 32],
      desktop: { hidden: true },
    }),
  ],
});
