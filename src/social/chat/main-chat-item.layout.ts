import { repeat } from '../../engine/tree/layout';
import { button, group } from '../../ui/kit/index';
import { pictures } from '../../ui/kit/pictures';

const whole = { left: 0, right: 0, top: 0, bottom: 0 } as const;
const SIDE = 50;

/** Holds lines one below the other. */
export const lineHolder = <const N extends string>(name: N) =>
  ({ name, anchor: [0, 1], arrange: { type: 'vertical', gap: 1, resize: true } }) as const;

export const CHANNELS = ['public', 'hanghui', 'duiwu', 'siliao'] as const;
const small = { size: [46, 24] } as const;

/** The latest chat lines, with buttons for the channel and the full chat. */
export const mainChatItemLayout = {
  name: 'MainChatItem',
  edge: whole,
  children: [
    { name: 'chat_bg', edge: whole, image: { image: pictures.shade, fixed: true } },
    {
      name: 'chatScrollView',
      edge: { ...whole, left: 4, right: SIDE },
      scroll: {},
      bind: 'chatScrollView',
      children: [lineHolder('mainChatItemContent')],
    },
    {
      name: 'topScrollView',
      size: [0, 3 * 20],
      edge: { left: 4, right: SIDE, top: 0 },
      image: { image: pictures.shade, fixed: true },
      scroll: {},
      hidden: true,
      bind: 'topScrollView',
      children: [lineHolder('topNode')],
    },
    button('img_chat', 'SplitResource/Btns/img_chat', 0, 0, {
      size: [40, 40],
      edge: { right: 5, top: 4 },
      onClick: 'openchatconfig',
    }),
    button('channelSprite', 'SplitResource/Btns/chat_public', 0, 0, {
      ...small,
      edge: { right: 2, bottom: 3 },
      onClick: 'onClickOpenChannel',
      bind: 'channelSprite',
    }),
    group(
      'channelNode',
      repeat(CHANNELS.length, (index) => ({
        name: CHANNELS[index] ?? '',
        at: [48 * (index - CHANNELS.length) + 24, 0] as const,
        ...small,
        image: 'SplitResource/Btns/gamemain_chat_public.png',
        button: {},
        onClick: 'onClickChanel' as const,
      })),
      { size: [0, 24], anchor: [1, 0.5], edge: { right: SIDE, bottom: 3 }, hidden: true, bind: 'channelNode' },
    ),
  ],
} as const;
