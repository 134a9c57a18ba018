import { colours, fontSizes, group, imageButton, text } from '../../ui/kit/index';
import { pictures } from '../../ui/kit/pictures';
import { chatInput } from './chat-input';
import { lineHolder } from './main-chat-item.layout';
import { chatTabs } from './tabs';

const TAB_PICTURE = 'SplitResource/Btns/chat_btn_select';
const tabButton = {
  size: [68, 38],
  button: { pressed: `${TAB_PICTURE} (2).png`, hover: `${TAB_PICTURE} (2).png` },
} as const;
const tabText = { size: fontSizes.large, color: colours.gold } as const;
const INPUT_HEIGHT = 44;

export const mainChatPcItemLayout = {
  name: 'MainChatPCItem',
  edge: { left: 0, right: 0, top: 0, bottom: 0 },
  children: [
    {
      name: 'chatScrollView',
      edge: { left: 6, right: 6, top: 4, bottom: INPUT_HEIGHT },
      scroll: {},
      bind: 'chatScrollView',
      children: [lineHolder('chatItemContent')],
    },
    {
      name: 'topScrollView',
      size: [0, 3 * 25],
      edge: { left: 0, right: 0, bottom: 274 },
      image: { image: pictures.dimmer, fixedSize: true },
      scroll: {},
      hidden: true,
      bind: 'topScrollView',
      children: [lineHolder('topNode')],
    },
    { name: 'ChatInput', prefab: chatInput, size: [0, 40], edge: { left: 72, right: 2, bottom: 2 }, bind: 'input' },
    imageButton('selectSprite', TAB_PICTURE, 0, 0, {
      ...tabButton,
      edge: { left: 2, bottom: 3 },
      onClick: 'onClickOpenChannel',
      children: [text('channelLabel', 0, 0, { ...tabText, text: chatTabs[0].label }, { bind: 'channelLabel' })],
    }),
    group(
      'channelNode',
      chatTabs.map(({ name, label }, index) => ({
        ...imageButton(name, TAB_PICTURE, 34, 40 * (chatTabs.length - index) - 20),
        ...tabButton,
        onClick: 'tabbarButtonClick' as const,
        children: [text('word', 0, 0, { ...tabText, text: label })],
      })),
      { anchor: [0, 0], edge: { left: 2, bottom: INPUT_HEIGHT }, hidden: true, bind: 'channelNode' },
    ),
  ],
} as const;
