import { commonClickItem } from '../../items/cells/common-click-item';
import { colours, fontSizes, imageButton, list, text } from '../../ui/kit/index';
import { CODE_PATTERN } from './split';

const BUTTON_DISTANCE = 38;
/** Room for the four buttons at the left. */
export const BUTTONS_WIDTH = 4 * BUTTON_DISTANCE + 2;
export const PHOTO_BUTTON_WIDTH = BUTTON_DISTANCE;
/** Room for the send button at the right. */
export const SEND_BUTTON_WIDTH = 76;
export const COMMAND_HEIGHT = 36;

/** A button beside the text field of the chat, for something to insert, such as a face. */
const toolButton = <const N extends string, const F extends string>(
  name: N,
  index: number,
  image: string,
  onClick: F,
) =>
  imageButton(name, `SplitResource/Btns/${image}`, 0, 0, {
    size: [36, 36],
    edge: { left: index * BUTTON_DISTANCE },
    button: { pressed: `SplitResource/Btns/${image} (2).png`, hover: `SplitResource/Btns/${image} (2).png` },
    onClick,
  });

/** A panel that opens above the text field. */
const popupPanel = <const N extends string, const C>(
  name: N,
  image: string,
  [width, height]: readonly [number, number],
  content: C,
) =>
  ({
    name,
    size: [width, height],
    anchor: [0, 0],
    edge: { left: 0, bottom: 46 },
    image: {
      image: `ChatWin/${image}.png`,
      mode: 'sliced',
      fixedSize: true,
      insets: { left: 12, top: 12, right: 12, bottom: 12 },
    },
    blocks: true,
    hidden: true,
    bind: name,
    children: [content],
  }) as const;

export const PANEL_PADDING = 8;
const insidePanel = { left: PANEL_PADDING, right: PANEL_PADDING, top: PANEL_PADDING, bottom: PANEL_PADDING } as const;

export const commandRow = {
  name: 'command',
  size: [180, COMMAND_HEIGHT - 4],
  image: { image: 'ChatWin/chat_select_order-001.png', fixedSize: true },
  children: [text('cmdLabel', 0, 0, { size: fontSizes.normal }, { bind: 'cmdLabel' })],
} as const;

export const faceRow = {
  name: 'face',
  size: [36, 36],
  children: [{ name: 'emojiSprige', size: [32, 32], image: { fixedSize: true }, bind: 'emojiSprige' }],
} as const;

export const chatInputLayout = {
  name: 'ChatInput',
  size: [430, 40],
  children: [
    {
      name: 'enditboxBGNode',
      size: [0, 36],
      edge: { left: BUTTONS_WIDTH, right: SEND_BUTTON_WIDTH },
      image: {
        image: 'ChatWin/chat.png',
        mode: 'sliced',
        fixedSize: true,
        insets: { left: 8, top: 8, right: 8, bottom: 8 },
      },
      editBox: {
        size: fontSizes.normal,
        padding: 8,
        color: colours.text,
        placeholder: '说点什么…',
        codes: CODE_PATTERN,
      },
      bind: 'inputEditBox',
    },
    toolButton('oderBtn', 0, 'chat_oder', 'onClickOder'),
    toolButton('faceBtn', 1, 'chat_face', 'onClickFace'),
    toolButton('itemBtn', 2, 'chat_item', 'onClickitem'),
    toolButton('posBtn', 3, 'chat_pos', 'onClickPos'),
    { ...toolButton('addBtn', 4, 'add', 'oncallLocalPhoto'), bind: 'addNode' },
    imageButton('sendBtn', 'SplitResource/Btns/chat_btn_send', 0, 0, {
      size: [72, 36],
      edge: { right: 0 },
      button: {
        pressed: 'SplitResource/Btns/chat_btn_send (2).png',
        hover: 'SplitResource/Btns/chat_btn_send (2).png',
      },
      onClick: 'onSendChat',
      children: [text('word', 0, 0, { text: '发 送', size: fontSizes.large, color: colours.gold })],
    }),
    popupPanel(
      'oderNode',
      'chat_bg_order',
      [200, 100],
      list('commands', [0, 0], [184, 84], commandRow, 'drawCommand', {
        onSelect: 'onOrderItemClicked',
        edge: insidePanel,
      }),
    ),
    popupPanel(
      'faceNode',
      'chat_face_bg',
      [380, 216],
      list('faces', [0, 0], [364, 200], faceRow, 'drawFace', {
        onSelect: 'onItemClicked',
        edge: insidePanel,
        list: { across: 9, gap: 4 },
      }),
    ),
    popupPanel(
      'itemNode',
      'chat_item_bg',
      [380, 260],
      list('items', [0, 0], [364, 240], { name: 'item', prefab: commonClickItem }, 'RenderBagItemHandler', {
        onSelect: 'onBagItemClicked',
        edge: insidePanel,
        list: { across: 6, gap: 4 },
      }),
    ),
  ],
} as const;
