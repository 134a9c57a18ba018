import { repeat } from '../../engine/tree/layout';
import { group, imageButton } from '../../ui/kit/index';
import { pictures } from '../../ui/kit/pictures';

const wholeArea = { left: 0, right: 0, top: 0, bottom: 0 } as const;
const SIDE_WIDTH = 50;

/** Holds lines one below the other. */
export const lineHolder = <const N extends string>(name: N) =>
  ({ name, anchor: [0, 1], arrange: { type: 'vertical', gap: 1, resize: true } }) as const;

export const CHANNEL_BUTTONS = ['public', 'hanghui', 'duiwu', 'siliao'] as const;
const channelButtonSize = { size: [46, 24] } as const;

/** The latest chat lines, with buttons for the channel and the full chat. */
export const mainChatItemLayout = {
  name: 'MainChatItem',
  edge: wholeArea,
  children: [
    { name: 'chat_bg', edge: wholeArea, image: { image: pictures.dimmer, fixedSize: true } },
    {
      name: 'chatScrollView',
      edge: { ...wholeArea, left: 4, right: SIDE_WIDTH },
      scroll: {},
      bind: 'chatScrollView',
      children: [lineHolder('mainChatItemContent')],
    },
    {
      name: 'topScrollView',
      size: [0, 3 * 20],
      edge: { left: 4, right: SIDE_WIDTH, top: 0 },
      image: { image: pictures.dimmer, fixedSize: true },
      scroll: {},
      hidden: true,
      bind: 'topScrollView',
      children: [lineHolder('topNode')],
    },
    imageButton('img_chat', 'SplitResource/Btns/img_chat', 0, 0, {
      size: [40, 40],
      edge: { right: 5, top: 4 },
      onClick: 'openchatconfig',
    }),
    imageButton('channelSprite', 'SplitResource/Btns/chat_public', 0, 0, {
      ...channelButtonSize,
      edge: { right: 2, bottom: 3 },
      onClick: 'onClickOpenChannel',
      bind: 'channelSprite',
    }),
    group(
      'channelNode',
      repeat(CHANNEL_BUTTONS.length, (index) => ({
        name: CHANNEL_BUTTONS[index] ?? '',
        at: [48 * (index - CHANNEL_BUTTONS.length) + 24, 0] as const,
        ...channelButtonSize,
        image: 'SplitResource/Btns/gamemain_chat_public.png',
        button: {},
        onClick: 'onClickChanel' as const,
      })),
      { size: [0, 24], anchor: [1, 0.5], edge: { right: SIDE_WIDTH, bottom: 3 }, hidden: true, bind: 'channelNode' },
    ),
  ],
} as const;
