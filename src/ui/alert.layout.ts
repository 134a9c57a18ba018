import { layout } from '../engine/tree/layout';
import { group, text } from './kit/nodes';
import { backdrop, textButton, textField, titleBackground } from './kit/parts';
import { colours, fontSizes, titleStyle } from './kit/theme';

const SLICE_INSETS = { left: 30, top: 30, right: 30, bottom: 30 };
/** Room for the message before the box has to grow. */
export const MESSAGE_HEIGHT = 126;
/** More lines would push the buttons off the screen, and the box could not be closed. */
const MAX_MESSAGE_LINES = 20;
const TITLE = '提 示';
const HIDDEN_BUTTON = { image: 'alertpic/alert_btn_rigjt.png', hidden: true } as const;

/** The anchor lies above the middle; the positions of all children count from it. */
export const alertLayout = layout({
  name: 'alert',
  size: [536, 250],
  anchor: [0.5, 0.8],
  at: [0, 75],
  children: [
    // Nothing else on the screen can be touched while the box is open.
    backdrop,
    {
      name: 'frame',
      size: [536, 250],
      edge: { left: 0, right: 0, top: 0, bottom: 0 },
      image: { image: 'alertpic/fenghao_res.png', mode: 'sliced', insets: SLICE_INSETS },
    },
    group(
      'heading',
      [titleBackground(TITLE, 28), text('caption', 0, 28, { ...titleStyle, text: TITLE, size: fontSizes.title })],
      {
        bind: 'heading',
      },
    ),
    {
      name: 'textBg',
      at: [0, -58],
      size: [446, MESSAGE_HEIGHT],
      image: { image: 'alertpic/fenghao_res.pngnr.png', mode: 'sliced' },
      bind: 'textBg',
    },
    {
      name: 'content',
      at: [0, -58],
      size: [430, 0],
      hidden: true,
      label: {
        size: fontSizes.large,
        lineHeight: 25,
        color: colours.text,
        overflow: 'wrap',
        maxLines: MAX_MESSAGE_LINES,
      },
      bind: 'content',
    },
    {
      name: 'type',
      at: [0, -58],
      hidden: true,
      bind: 'typeNode',
      children: [
        {
          name: 'title',
          at: [0, 28],
          size: [430, 30],
          label: { size: fontSizes.large, lineHeight: 20, color: colours.text, overflow: 'wrap' },
          bind: 'typeTitle',
        },
        textField('edittyp', [0, -16], 320, '请输入', { align: 'center' }),
      ],
    },
    textButton('cancel', '取 消', [90, -164], 'btn', 120, { ...HIDDEN_BUTTON, bind: 'cancelBtn' }),
    textButton('sure', '确 定', [0, -164], 'btn', 120, { ...HIDDEN_BUTTON, bind: 'surnBtn' }),
  ],
});
