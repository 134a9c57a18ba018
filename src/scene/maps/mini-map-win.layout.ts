import { colours, fontSizes, imageButton, picture, text, titleStyle, windowFrame } from '../../ui/kit/index';

/** Size of the whole map before the player zooms. */
const MAP_SIZE = [497, 334] as const;
const BOTTOM_ROW_Y = -190;

/** The button of a teleport stone, with its icon and how many the player has. */
const stoneButton = <const Name extends string, const Handler extends string>(
  name: Name,
  onClick: Handler,
  word: string,
  x: number,
) =>
  ({
    ...picture(name, 'GameScene/drug_kuang', x, BOTTOM_ROW_Y),
    size: [50, 50],
    onClick,
    bind: name,
    children: [
      { name: 'icon', size: [38, 38], image: { image: '', fixedSize: true } },
      text('count', 18, -15, { color: colours.white }),
      text('word', 32, 0, { text: word }, { anchor: [0, 0.5] }),
    ],
  }) as const;

export const npcRow = picture('MiniMapNpcListItem', 'SplitResource/Btns/npclist_btn', 0, 0, {
  size: [198, 36],
  children: [
    picture('select', 'SplitResource/Btns/npclist_btn (2)', 0, 0, { size: [198, 36], hidden: true, bind: 'select' }),
    text('npcname', 0, 0, { size: fontSizes.normal, overflow: 'shrink' }, { size: [184, 24], bind: 'npcname' }),
  ],
});

export const miniMapWinLayout = windowFrame(
  'MiniMapWin',
  { title: '', size: [770, 470] },
  [
    picture('map_title', 'MinMapWin/map_title', 0, 213),
    {
      name: 'view',
      at: [-118, 16],
      size: MAP_SIZE,
      mask: {},
      bind: 'view',
      children: [
        {
          name: 'img_Node',
          size: MAP_SIZE,
          bind: 'img_Node',
          children: [
            {
              name: 'img_bj',
              at: [-MAP_SIZE[0] / 2, MAP_SIZE[1] / 2],
              anchor: [0, 1],
              size: MAP_SIZE,
              image: { image: '', fixedSize: true },
              bind: 'img_bj',
              children: [
                { name: 'sp_lines', drawing: {}, bind: 'sp_lines' },
                { name: 'minimap_pos', size: [45, 63], hidden: true, bind: 'role_sp' },
                picture('targetPos_img', 'MinMapWin/goal', 0, 0, {
                  hidden: true,
                  bind: 'targetPos_img',
                  children: [text('targetPos_txt', 0, 20, { color: colours.white }, { bind: 'targetPos_txt' })],
                }),
              ],
            },
          ],
        },
      ],
    },
    picture('posBg', 'MinMapWin/minmap_posBg', -253, BOTTOM_ROW_Y, {
      size: [228, 32],
      children: [
        text('mapName', 0, 0, { size: fontSizes.normal, overflow: 'shrink' }, { size: [212, 24], bind: 'mapName' }),
      ],
    }),
    stoneButton('randomStone', 'onRandomStone', '随机传送', -108),
    stoneButton('toCtiyStone', 'onCtiyStone', '回城', 34),
    picture('npclist', 'MinMapWin/npclist', 256, 16, { size: [214, 340] }),
    {
      name: 'list',
      at: [256, 16],
      size: [202, 328],
      list: { gap: 3 },
      onRender: 'RenderItemHandler',
      onSelect: 'onItemClicked',
      bind: 'list',
      children: [npcRow],
    },
    imageButton('btn_go', 'public/btn_ok', 256, BOTTOM_ROW_Y, {
      size: [120, 40],
      button: { pressed: 'public/btn_ok (2).png' },
      onClick: 'gotomapxy',
      children: [text('word', 0, 0, { ...titleStyle, text: '寻路' })],
    }),
  ],
  { image: 'MinMapWin/img_bj.png' },
);
