import { caption, closeButton, colours, divider, emptyText, fontSizes, text } from '../../ui/kit/index';

/** A switch with a text for its state. */
const labelledSwitch = <const N extends string, const F extends string, const O extends string>(
  name: N,
  word: string,
  x: number,
  onChange: F,
  offNode: O,
) => ({
  name,
  at: [x + 30, 62] as const,
  size: [64, 32] as const,
  image: { image: 'SplitResource/Btns/npclist_btn.png', fixedSize: true },
  toggle: {},
  onChange,
  bind: name,
  children: [
    caption(word, -66, 0),
    text('Checkmark', 0, 0, { text: '开', size: fontSizes.large, color: colours.good }),
    text('off', 0, 0, { text: '关', size: fontSizes.large, color: colours.muted }, { bind: offNode }),
  ] as const,
});

export const chatConfigLayout = {
  name: 'chatconfigWin',
  size: [360, 300],
  image: { image: 'ChatWin/chatbj.png', fixedSize: true },
  blocks: true,
  children: [
    labelledSwitch('vocieCheck', '声音', -72, 'voiceSet', 'vocieOffNode'),
    labelledSwitch('microphoneCheck', '麦克风', 92, 'microphoneSet', 'microphoneOffNode'),
    divider(34, 320),
    text('caption', -96, 12, { text: '聊天室选项', size: fontSizes.normal, color: colours.gold }),
    text('note', 108, 12, { text: '(立即生效)', color: colours.muted }),
    {
      name: 'chatRommContentNode',
      at: [0, -60],
      size: [312, 108],
      toggleGroup: {},
      arrange: { type: 'grid', gap: [6, 8] },
      bind: 'chatRommContentNode',
    },
    emptyText('nothing', '语音服务器未连接', 0, -60),
    closeButton('closeBtn', [154, 124], 'onCloseView'),
  ],
} as const;

export const chatConfigToggleLayout = {
  name: 'room',
  size: [100, 32],
  toggle: {},
  children: [
    { name: 'toggle', at: [-34, 0], size: [26, 26], image: { image: 'ChatWin/btn2.png', fixedSize: true } },
    { name: 'Checkmark', at: [-34, 0], size: [26, 26], image: { image: 'ChatWin/btn2(2).png', fixedSize: true } },
    text('toggleName', 12, 0, { size: fontSizes.normal }, { bind: 'toggleName' }),
  ],
} as const;
