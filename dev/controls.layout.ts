import { layout, type NodeSpec, repeat } from '../src/engine/tree/layout';

const sliced = (image: string) => ({ image, mode: 'sliced' }) as const;
const bar = (image: string) => ({ ...sliced(image), insets: { left: 6, top: 5, right: 6, bottom: 5 } }) as const;
const BRONZE = '#f0cf86';

const caption = <const T extends string>(text: T, at: readonly [number, number]) =>
  ({
    name: 'caption',
    at,
    label: { text, size: 18, bold: true, color: BRONZE, outline: { color: '#000000', width: 3 } },
  }) as const;

const note = (text: string, at: readonly [number, number]) =>
  ({ name: 'note', at, anchor: [0, 0.5], label: { text, size: 13, color: '#b7a284' } }) as const satisfies NodeSpec;

const button = <const N extends string>(name: N, text: string, at: readonly [number, number], width = 96) =>
  ({
    name,
    at,
    size: [width, 34],
    image: sliced('button'),
    button: { pressed: 'pressed', hover: 'hover', disabled: 'disabled' },
    onClick: 'press',
    children: [{ name: 'text', label: { text, size: 16, color: '#ffe9b8', outline: { color: '#000000', width: 2 } } }],
  }) as const;

const tab = <const N extends string>(name: N, text: string) =>
  ({
    name,
    size: [74, 30],
    image: sliced('tab'),
    toggle: { isChecked: name === 'warrior' },
    children: [
      { name: 'Checkmark', size: [74, 30], image: sliced('tab-on') },
      { name: 'text', label: { text, size: 15, color: '#ffe9b8' } },
    ],
  }) as const;

const gem = <const N extends string>(name: N) => ({ name, size: [40, 40], image: name }) as const;

const texts = {
  name: 'texts',
  size: [322, 566],
  edge: { left: 8, top: 26 },
  image: sliced('panel'),
  children: [
    caption('文字与输入', [0, 258]),
    { name: 'plain', at: [-80, 224], label: { text: '清晰的中文 12px', size: 12 } },
    { name: 'under', at: [80, 224], label: { text: '下划线 Link', size: 14, color: '#7cc4ff', underline: true } },
    {
      name: 'outlined',
      at: [0, 196],
      label: { text: '斩浪宝刀，点击就送', size: 20, color: '#ffd24a', outline: { color: '#7a1408', width: 3 } },
    },
    {
      name: 'wrapped',
      at: [0, 152],
      size: [308, 0],
      label: {
        text: '自动换行：青石城外的森林里，有人看见了成群的半兽人 Orc Warrior 20级，结伴而行更安全。',
        size: 14,
        overflow: 'wrap',
        align: 'left',
        color: '#d8c7a8',
      },
    },
    { name: 'chat', at: [-154, 118], anchor: [0, 1], richText: { maxWidth: 308, size: 14 }, bind: 'chat' },
    note('姓名', [-154, 14]),
    {
      name: 'nick',
      at: [28, 14],
      size: [252, 30],
      image: sliced('inset'),
      editBox: { placeholder: '请输入角色名', maxLength: 7, size: 15 },
      bind: 'nick',
      onChange: 'typed',
      onEnd: 'typedEnd',
    },
    note('密码', [-154, -24]),
    {
      name: 'password',
      at: [28, -24],
      size: [252, 30],
      image: sliced('inset'),
      editBox: { placeholder: '请输入密码', password: true, size: 15, text: '123456' },
    },
    note('数量', [-154, -62]),
    {
      name: 'count',
      at: [-48, -62],
      size: [100, 30],
      image: sliced('inset'),
      editBox: { digits: true, maxLength: 4, size: 15, text: '99', align: 'center' },
      bind: 'count',
    },
    {
      name: 'notice',
      at: [0, -125],
      size: [308, 76],
      image: sliced('inset'),
      editBox: { multiline: true, size: 14, text: '行会公告：\n今晚八点攻打龙门关，请大家准时到场！', padding: 8 },
    },
    {
      name: 'log',
      at: [0, -220],
      size: [308, 96],
      image: sliced('inset'),
      scroll: {},
      bind: 'log',
      children: [
        {
          name: 'content',
          size: [308, 0],
          anchor: [0.5, 1],
          arrange: { type: 'vertical', padding: 6, gap: 2, resize: true },
        },
      ],
    },
  ],
} as const satisfies NodeSpec;

const widgets = {
  name: 'widgets',
  size: [400, 566],
  at: [0, -9],
  image: sliced('panel'),
  children: [
    caption('按钮与图形', [0, 258]),
    button('attack', '攻击', [-138, 220]),
    { ...button('locked', '不可用', [-36, 220]), bind: 'locked' },
    { ...button('dim', '灰色', [66, 220]), bind: 'dim' },
    { name: 'icon', at: [150, 220], size: [44, 44], image: 'ruby', onClick: 'press' },
    {
      name: 'tabs',
      at: [0, 174],
      toggleGroup: {},
      arrange: { type: 'horizontal', gap: 6, resize: true },
      onChange: 'chooseTab',
      children: [tab('warrior', '战士'), tab('mage', '法师'), tab('taoist', '道士')],
    },
    {
      name: 'sound',
      at: [-170, 134],
      size: [26, 26],
      image: sliced('inset'),
      toggle: { isChecked: true },
      onChange: 'switch',
      children: [{ name: 'Checkmark', image: 'check' }],
    },
    note('音效', [-148, 134]),
    {
      name: 'volume',
      at: [30, 134],
      size: [190, 12],
      image: bar('track'),
      slider: { progress: 0.4 },
      onChange: 'slide',
      bind: 'volume',
      children: [
        { name: 'Bar', size: [190, 12], image: bar('fill') },
        { name: 'Handle', image: 'knob' },
      ],
    },
    { name: 'percent', at: [160, 134], label: { text: '40%', size: 14 }, bind: 'percent' },
    note('生命', [-183, 100]),
    {
      name: 'life',
      at: [22, 100],
      size: [330, 14],
      image: bar('track'),
      progressBar: { progress: 0.7 },
      bind: 'life',
      children: [{ name: 'Bar', size: [330, 14], image: bar('fill') }],
    },
    ...(['ruby', 'jade', 'sapphire'] as const).map(
      (image, i) =>
        ({
          name: `skill${i}`,
          at: [-160 + i * 58, 56],
          size: [48, 48],
          image,
          children: [
            {
              name: 'shade',
              size: [48, 48],
              opacity: 180,
              image: { image: 'inset', fill: { kind: 'radial', start: 0.25, range: 0.25 + i * 0.3 } },
            },
          ],
        }) as const,
    ),
    {
      name: 'half',
      at: [20, 56],
      size: [48, 48],
      image: { image: 'jade', fill: { kind: 'vertical', start: 0, range: 0.6 } },
    },
    {
      name: 'round',
      at: [82, 56],
      size: [48, 48],
      mask: { shape: 'ellipse' },
      children: [{ name: 'inside', size: [72, 72], image: 'ruby' }],
    },
    { name: 'faded', at: [144, 56], size: [48, 48], opacity: 110, image: 'sapphire' },
    {
      name: 'bag',
      at: [-98, -30],
      size: [180, 0],
      image: { ...sliced('inset'), fixed: true },
      arrange: { type: 'grid', padding: 6, gap: 2, resize: true },
      bind: 'bag',
      children: [gem('ruby'), gem('jade'), gem('sapphire'), gem('jade'), gem('ruby'), gem('sapphire'), gem('jade')],
    },
    { name: 'path', at: [96, -30], size: [180, 94], image: sliced('inset'), drawing: {}, bind: 'path' },
    {
      name: 'field',
      at: [0, -178],
      size: [370, 180],
      image: sliced('inset'),
      mask: {},
      children: [
        {
          name: 'hint',
          at: [0, -76],
          label: { text: '小窗和宝石可以拖动，小地图只显示标记', size: 13, color: '#8d7b62' },
        },
        button('below', '层下按钮', [-110, 40], 110),
        {
          name: 'map',
          at: [-110, -20],
          size: [110, 56],
          image: sliced('inset'),
          children: [{ name: 'camera', size: [104, 50], camera: { zoom: 0.5 }, bind: 'camera' }],
        },
        {
          name: 'marks',
          hidden: true,
          bind: 'marks',
          children: (['ruby', 'jade', 'sapphire'] as const).map((image, i) => ({
            name: image,
            at: [i * 60 - 60, i * 15 - 15] as const,
            size: [40, 40] as const,
            image,
          })),
        },
        { name: 'glass', size: [370, 180], passThrough: true, bind: 'glass' },
        {
          name: 'window',
          at: [90, 10],
          size: [130, 90],
          image: sliced('panel'),
          bind: 'window',
          blocks: true,
          children: [
            { name: 'title', at: [0, 28], label: { text: '小窗', size: 15, color: BRONZE } },
            button('ok', '确定', [0, -14], 80),
          ],
        },
      ],
    },
  ],
} as const satisfies NodeSpec;

export const rankRow = {
  name: 'rank',
  size: [308, 36],
  image: sliced('row'),
  children: [
    {
      name: 'place',
      at: [-120, 0],
      size: [50, 20],
      label: { overflow: 'shrink', size: 16, color: BRONZE },
      bind: 'place',
    },
    { name: 'name', at: [-80, 0], anchor: [0, 0.5], label: { size: 15 }, bind: 'name' },
    { name: 'level', at: [142, 0], anchor: [1, 0.5], label: { size: 13, color: '#b7a284' }, bind: 'level' },
  ],
} as const satisfies NodeSpec;

const lists = {
  name: 'lists',
  size: [322, 566],
  edge: { right: 8, top: 26 },
  image: sliced('panel'),
  children: [
    caption('列表与翻页', [0, 258]),
    {
      name: 'ranks',
      at: [0, 70],
      size: [312, 330],
      list: { gap: 2 },
      bind: 'ranks',
      onRender: 'drawRank',
      onSelect: 'pickRank',
      children: [rankRow],
    },
    {
      name: 'pages',
      at: [0, -180],
      size: [312, 120],
      list: { paged: true },
      bind: 'pages',
      onRender: 'drawPage',
      onChange: 'turned',
      children: [
        {
          name: 'page',
          size: [312, 120],
          image: sliced('inset'),
          children: repeat(12, (i) => ({
            name: `${i}`,
            at: [-125 + (i % 6) * 50, i < 6 ? 27 : -27],
            size: [44, 44],
            image: 'ruby',
          })),
        },
      ],
    },
    button('back', '上一页', [-90, -260], 90),
    { name: 'number', at: [0, -260], label: { text: '1 / 5', size: 15 }, bind: 'number' },
    button('next', '下一页', [90, -260], 90),
  ],
} as const satisfies NodeSpec;

export const controlsLayout = layout({
  name: 'Canvas',
  children: [
    widgets,
    texts,
    lists,
    // Shows the gem that is being dragged, and takes over the touch from its cell.
    {
      name: 'hand',
      size: [4000, 4000],
      passThrough: true,
      bind: 'hand',
      children: [{ name: 'gem', size: [40, 40], image: {} }],
    },
    { name: 'state', edge: { top: 4 }, label: { text: '准备就绪', size: 14, color: '#b7a284' }, bind: 'state' },
  ],
});
