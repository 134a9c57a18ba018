import { layout, type NodeSpec, repeat } from '../src/engine/tree/layout';

const createSlicedImage = (image: string) => ({ image, mode: 'sliced' }) as const;
const createBarImage = (image: string) =>
  ({ ...createSlicedImage(image), insets: { left: 6, top: 5, right: 6, bottom: 5 } }) as const;
const CAPTION_COLOR = '#f0cf86';

const createCaption = <const T extends string>(text: T, at: readonly [number, number]) =>
  ({
    name: 'caption',
    at,
    label: { text, size: 18, bold: true, color: CAPTION_COLOR, outline: { color: '#000000', width: 3 } },
  }) as const;

const createNote = (text: string, at: readonly [number, number]) =>
  ({ name: 'note', at, anchor: [0, 0.5], label: { text, size: 13, color: '#b7a284' } }) as const satisfies NodeSpec;

const createButton = <const N extends string>(name: N, text: string, at: readonly [number, number], width = 96) =>
  ({
    name,
    at,
    size: [width, 34],
    image: createSlicedImage('button'),
    button: { pressed: 'pressed', hover: 'hover', disabled: 'disabled' },
    onClick: 'handlePress',
    children: [{ name: 'text', label: { text, size: 16, color: '#ffe9b8', outline: { color: '#000000', width: 2 } } }],
  }) as const;

const createTab = <const N extends string>(name: N, text: string) =>
  ({
    name,
    size: [74, 30],
    image: createSlicedImage('tab'),
    toggle: { isChecked: name === 'warrior' },
    children: [
      { name: 'Checkmark', size: [74, 30], image: createSlicedImage('tab-on') },
      { name: 'text', label: { text, size: 15, color: '#ffe9b8' } },
    ],
  }) as const;

const createGem = <const N extends string>(name: N) => ({ name, size: [40, 40], image: name }) as const;

const textPanel = {
  name: 'texts',
  size: [322, 566],
  edge: { left: 8, top: 26 },
  image: createSlicedImage('panel'),
  children: [
    createCaption('文字与输入', [0, 258]),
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
    createNote('姓名', [-154, 14]),
    {
      name: 'nick',
      at: [28, 14],
      size: [252, 30],
      image: createSlicedImage('inset'),
      editBox: { placeholder: '请输入角色名', maxLength: 7, size: 15 },
      bind: 'nick',
      onChange: 'handleInput',
      onEnd: 'handleInputEnd',
    },
    createNote('密码', [-154, -24]),
    {
      name: 'password',
      at: [28, -24],
      size: [252, 30],
      image: createSlicedImage('inset'),
      editBox: { placeholder: '请输入密码', password: true, size: 15, text: '123456' },
    },
    createNote('数量', [-154, -62]),
    {
      name: 'count',
      at: [-48, -62],
      size: [100, 30],
      image: createSlicedImage('inset'),
      editBox: { digits: true, maxLength: 4, size: 15, text: '99', align: 'center' },
      bind: 'count',
    },
    {
      name: 'notice',
      at: [0, -125],
      size: [308, 76],
      image: createSlicedImage('inset'),
      editBox: { multiline: true, size: 14, text: '行会公告：\n今晚八点攻打龙门关，请大家准时到场！', padding: 8 },
    },
    {
      name: 'log',
      at: [0, -220],
      size: [308, 96],
      image: createSlicedImage('inset'),
      scroll: {},
      bind: 'fightLog',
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

const widgetPanel = {
  name: 'widgets',
  size: [400, 566],
  at: [0, -9],
  image: createSlicedImage('panel'),
  children: [
    createCaption('按钮与图形', [0, 258]),
    createButton('attack', '攻击', [-138, 220]),
    { ...createButton('locked', '不可用', [-36, 220]), bind: 'disabledButton' },
    { ...createButton('dim', '灰色', [66, 220]), bind: 'grayButton' },
    { name: 'icon', at: [150, 220], size: [44, 44], image: 'ruby', onClick: 'handlePress' },
    {
      name: 'tabs',
      at: [0, 174],
      toggleGroup: {},
      arrange: { type: 'horizontal', gap: 6, resize: true },
      onChange: 'handleTabChange',
      children: [createTab('warrior', '战士'), createTab('mage', '法师'), createTab('taoist', '道士')],
    },
    {
      name: 'sound',
      at: [-170, 134],
      size: [26, 26],
      image: createSlicedImage('inset'),
      toggle: { isChecked: true },
      onChange: 'handleSoundToggle',
      children: [{ name: 'Checkmark', image: 'check' }],
    },
    createNote('音效', [-148, 134]),
    {
      name: 'volume',
      at: [30, 134],
      size: [190, 12],
      image: createBarImage('track'),
      slider: { progress: 0.4 },
      onChange: 'handleVolumeChange',
      bind: 'volume',
      children: [
        { name: 'Bar', size: [190, 12], image: createBarImage('fill') },
        { name: 'Handle', image: 'knob' },
      ],
    },
    { name: 'percent', at: [160, 134], label: { text: '40%', size: 14 }, bind: 'percent' },
    createNote('生命', [-183, 100]),
    {
      name: 'life',
      at: [22, 100],
      size: [330, 14],
      image: createBarImage('track'),
      progressBar: { progress: 0.7 },
      bind: 'healthBar',
      children: [{ name: 'Bar', size: [330, 14], image: createBarImage('fill') }],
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
      image: { ...createSlicedImage('inset'), fixedSize: true },
      arrange: { type: 'grid', padding: 6, gap: 2, resize: true },
      bind: 'gemGrid',
      children: [
        createGem('ruby'),
        createGem('jade'),
        createGem('sapphire'),
        createGem('jade'),
        createGem('ruby'),
        createGem('sapphire'),
        createGem('jade'),
      ],
    },
    {
      name: 'path',
      at: [96, -30],
      size: [180, 94],
      image: createSlicedImage('inset'),
      drawing: {},
      bind: 'mapDrawing',
    },
    {
      name: 'field',
      at: [0, -178],
      size: [370, 180],
      image: createSlicedImage('inset'),
      mask: {},
      children: [
        {
          name: 'hint',
          at: [0, -76],
          label: { text: '小窗和宝石可以拖动，小地图只显示标记', size: 13, color: '#8d7b62' },
        },
        createButton('below', '层下按钮', [-110, 40], 110),
        {
          name: 'map',
          at: [-110, -20],
          size: [110, 56],
          image: createSlicedImage('inset'),
          children: [{ name: 'camera', size: [104, 50], camera: { zoom: 0.5 }, bind: 'camera' }],
        },
        {
          name: 'marks',
          hidden: true,
          bind: 'mapMarks',
          children: (['ruby', 'jade', 'sapphire'] as const).map((image, i) => ({
            name: image,
            at: [i * 60 - 60, i * 15 - 15] as const,
            size: [40, 40] as const,
            image,
          })),
        },
        { name: 'glass', size: [370, 180], passThrough: true, bind: 'transparentLayer' },
        {
          name: 'window',
          at: [90, 10],
          size: [130, 90],
          image: createSlicedImage('panel'),
          bind: 'draggableWindow',
          blocks: true,
          children: [
            { name: 'title', at: [0, 28], label: { text: '小窗', size: 15, color: CAPTION_COLOR } },
            createButton('ok', '确定', [0, -14], 80),
          ],
        },
      ],
    },
  ],
} as const satisfies NodeSpec;

export const rankRow = {
  name: 'rank',
  size: [308, 36],
  image: createSlicedImage('row'),
  children: [
    {
      name: 'place',
      at: [-120, 0],
      size: [50, 20],
      label: { overflow: 'shrink', size: 16, color: CAPTION_COLOR },
      bind: 'place',
    },
    { name: 'name', at: [-80, 0], anchor: [0, 0.5], label: { size: 15 }, bind: 'name' },
    { name: 'level', at: [142, 0], anchor: [1, 0.5], label: { size: 13, color: '#b7a284' }, bind: 'level' },
  ],
} as const satisfies NodeSpec;

const listPanel = {
  name: 'lists',
  size: [322, 566],
  edge: { right: 8, top: 26 },
  image: createSlicedImage('panel'),
  children: [
    createCaption('列表与翻页', [0, 258]),
    {
      name: 'ranks',
      at: [0, 70],
      size: [312, 330],
      list: { gap: 2 },
      bind: 'ranks',
      onRender: 'drawRank',
      onSelect: 'selectRank',
      children: [rankRow],
    },
    {
      name: 'pages',
      at: [0, -180],
      size: [312, 120],
      list: { paged: true },
      bind: 'pages',
      onRender: 'drawPage',
      onChange: 'showPageNumber',
      children: [
        {
          name: 'page',
          size: [312, 120],
          image: createSlicedImage('inset'),
          children: repeat(12, (i) => ({
            name: `${i}`,
            at: [-125 + (i % 6) * 50, i < 6 ? 27 : -27],
            size: [44, 44],
            image: 'ruby',
          })),
        },
      ],
    },
    createButton('back', '上一页', [-90, -260], 90),
    { name: 'number', at: [0, -260], label: { text: '1 / 5', size: 15 }, bind: 'pageNumber' },
    createButton('next', '下一页', [90, -260], 90),
  ],
} as const satisfies NodeSpec;

export const controlsLayout = layout({
  name: 'Canvas',
  children: [
    widgetPanel,
    textPanel,
    listPanel,
    // Shows the gem that is being dragged, and takes over the touch from its cell.
    {
      name: 'hand',
      size: [4000, 4000],
      passThrough: true,
      bind: 'dragLayer',
      children: [{ name: 'gem', size: [40, 40], image: {} }],
    },
    { name: 'state', edge: { top: 4 }, label: { text: '准备就绪', size: 14, color: '#b7a284' }, bind: 'status' },
  ],
});
