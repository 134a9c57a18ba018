import { layout } from '../../engine/tree/layout';
import { closeButton, colours, fontSizes, golden, outline, text, wordButton } from '../../ui/kit/index';
import { ground, pictures } from '../../ui/kit/pictures';
import { purchase } from './purchase';

/** Width of a card. One card has room beside an open bag. */
export const CARD = 286;
/** Width between the borders of the card. */
export const CONTENT = 246;
export const SLOT = 60;
const TITLES = CONTENT - SLOT - 10;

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
      size: [CARD, 200],
      image: ground.frame,
      blocks: true,
      desktop: { blocks: false },
      arrange: { type: 'vertical', gap: 8, padding: { top: 20, bottom: 20 }, resize: true },
      bind: 'Item_bg',
      children: [
        {
          name: 'head',
          size: [CONTENT, SLOT],
          anchor: [0.5, 1],
          bind: 'head',
          children: [
            {
              name: 'iconBG',
              at: [(SLOT - CONTENT) / 2, -SLOT / 2],
              size: [SLOT, SLOT],
              image: pictures.slot,
              children: [{ name: 'itemSprite', image: {}, bind: 'itemSprite' }],
            },
            {
              name: 'titles',
              at: [SLOT + 10 - CONTENT / 2, 0],
              anchor: [0, 1],
              size: [TITLES, 0],
              arrange: { type: 'vertical', gap: 5, resize: true },
              bind: 'titles',
              children: [
                {
                  name: 'itemName',
                  anchor: [0, 1],
                  size: [TITLES - 22, 0],
                  label: { ...golden, size: 20, align: 'left', overflow: 'wrap', title: false },
                  bind: 'itemName',
                },
                {
                  name: 'starNode',
                  anchor: [0, 1],
                  size: [TITLES, 0],
                  arrange: { type: 'grid', gap: 1, resize: true },
                  hidden: true,
                  bind: 'starNode',
                },
                text('wear_txt', 0, 0, { color: colours.good }, { anchor: [0, 1], bind: 'wear_txt' }),
              ],
            },
          ],
        },
        { name: 'line', size: [CONTENT, 4], image: pictures.line },
        {
          name: 'scrollViewNode',
          size: [CONTENT, 20],
          scroll: {},
          desktop: { passThrough: true },
          bind: 'scrollViewNode',
          children: [
            {
              name: 'ItemDescribe',
              richText: { maxWidth: CONTENT, size: fontSizes.text, lineHeight: 23, outline },
              bind: 'ItemDescribe',
            },
          ],
        },
        { name: 'purchase', prefab: purchase, bind: 'purchase', hidden: true },
        { name: 'ButtonContent', size: [CONTENT, 38], hidden: true, bind: 'ButtonContent' },
        wordButton('change_side', '切换', [0, 0], 'changeSide', 110, { hidden: true, bind: 'change_side' }),
      ],
    },
    closeButton('closeBtn', [CARD / 2 - 24, -24], 'closeView', {
      size: [32, 32],
      desktop: { hidden: true },
    }),
  ],
});
