import { colours, fontSizes, imageButton, text } from '../../ui/kit/index';
import { pictures } from '../../ui/kit/pictures';
import { chatInput } from './chat-input';
import { lineHolder } from './main-chat-item.layout';
import { chatTabs } from './tabs';

const TAB_PICTURES = {
  normal: 'SplitResource/Btns/chat_btn_select.png',
  chosen: 'SplitResource/Btns/chat_btn_select (2).png',
};
const tabSize = [68, 42] as const;

/** Positions count from the middle of the left edge, where `bgNode` lies while the chat is open. */
export const chatWinLayout = {
  name: 'ChatWin',
  size: [460, 560],
  anchor: [0, 0.5],
  edge: { left: 0 },
  children: [
    { name: 'maskNode', anchor: [0, 0.5], size: [460, 600], image: pictures.dimmer, hidden: true, bind: 'maskNode' },
    {
      name: 'bgNode',
      anchor: [0, 0.5],
      size: [460, 560],
      image: { image: 'ChatWin/chat_bg.png', fixedSize: true },
      blocks: true,
      bind: 'bgNode',
      children: [
        {
          name: 'tabBarButton',
          at: [46, 228],
          toggleGroup: {},
          bind: 'tabBarButton',
          onChange: 'tabbarButtonClick',
          children: chatTabs.map(({ label }, index) => ({
            name: `toggle${index + 1}`,
            at: [0, -48 * index] as const,
            size: tabSize,
            image: TAB_PICTURES.normal,
            toggle: { mark: `checkMark${index + 1}`, isChecked: index === 0 },
            children: [
              { name: `checkMark${index + 1}`, size: tabSize, image: TAB_PICTURES.chosen },
              text('word', 0, 0, { text: label, size: fontSizes.normal, color: colours.gold }),
            ],
          })),
        },
        {
          name: 'chatScrollView',
          at: [260, 26],
          size: [336, 446],
          scroll: {},
          bind: 'chatScrollView',
          children: [lineHolder('chatItemContent')],
        },
        imageButton('chatWinCloseBtn', 'SplitResource/Btns/chat_btn_hide', 474, 0, {
          button: {
            pressed: 'SplitResource/Btns/chat_btn_hide (2).png',
            hover: 'SplitResource/Btns/chat_btn_hide (2).png',
          },
          onClick: 'hideView',
        }),
        { name: 'ChatInput', prefab: chatInput, at: [230, -238], bind: 'input' },
      ],
    },
  ],
} as const;
