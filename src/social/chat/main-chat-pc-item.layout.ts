import { button, colours, fontSizes, group, text } from '../../ui/kit/index';
import { pictures } from '../../ui/kit/pictures';
import { chatInput } from './chat-input';
import { lineHolder } from './main-chat-item.layout';
import { chatTabs } from './tabs';

const SELECT = 'SplitResource/Btns/chat_btn_select';
const tab = {
  size: [68, 38],
  button: { pressed: `${SELECT} (2).png`, hover: `${SELECT} (2).png` },
} as const;
const word = { size: fontSizes.word, color: colours.gold } as const;
const INPUT = 44;

export const mainChatPcItemLayout = {
  name: 'MainChatPCItem',
  edge: { left: 0, right: 0, top: 0, bottom: 0 },
  children: [
    {
      name: 'chatScrollView',
      edge: { left: 6, right: 6, top: 4, bottom: INPUT },
      scroll: {},
      bind: 'chatScrollView',
      children: [lineHolder('chatItemContent')],
    },
    {
      name: 'topScrollView',
      size: [0, 3 * 25],
      edge: { left: 0, right: 0, bottom: 274 },
      image: { image: pictures.shade, fixed: true },
      scroll: {},
      hidden: true,
      bind: 'topScrollView',
      children: [lineHolder('topNode')],
    },
    { name: 'ChatInput', prefab: chatInput, size: [0, 40], edge: { left: 72, right: 2, bottom: 2 }, bind: 'input' },
    button('selectSprite', SELECT, 0, 0, {
      ...tab,
      edge: { left: 2, bottom: 3 },
      onClick: 'onClickOpenChannel',
      children: [text('channelLabel', 0, 0, { ...word, text: chatTabs[0].word }, { bind: 'channelLabel' })],
    }),
    group(
      'channelNode',
      chatTabs.map(({ name, word: caption }, index) => ({
        ...button(name, SELECT, 34, 40 * (chatTabs.length - index) - 20),
        ...tab,
        onClick: 'tabbarButtonClick' as const,
        children: [text('word', 0, 0, { ...word, text: caption })],
      })),
      { anchor: [0, 0], edge: { left: 2, bottom: INPUT }, hidden: true, bind: 'channelNode' },
    ),
  ],
} as const;
