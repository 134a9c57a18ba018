import { button, colours, fontSizes, golden, picture, text, window } from '../../ui/kit/index';

/** Size of the whole map before the player zooms. */
const MAP = [497, 334] as const;
const BOTTOM = -190;

const stone = <const N extends string, const F extends string>(name: N, onClick: F, word: string, x: number) =>
  ({
    ...picture(name, 'GameScene/drug_kuang', x, BOTTOM),
    size: [50, 50],
    onClick,
    bind: name,
    children: [
      { name: 'icon', size: [38, 38], image: { image: '', fixed: true } },
      text('count', 18, -15, { color: colours.white }),
      text('word', 32, 0, { text: word }, { anchor: [0, 0.5] }),
    ],
  }) as const;

export const npcRow = picture('MiniMapNpcListItem', 'SplitResource/Btns/npclist_btn', 0, 0, {
  size: [198, 36],
  children: [
    picture('select', 'SplitResource/Btns/npclist_btn (2)', 0, 0, { size: [198, 36], hidden: true, bind: 'select' }),
    text('npcname', 0, 0, { size: fontSizes.text, overflow: 'shrink' }, { size: [184, 24], bind: 'npcname' }),
  ],
});

export const miniMapWinLayout = window(
  'MiniMapWin',
  { title: '', size: [770, 470] },
  [
    picture('map_title', 'MinMapWin/map_title', 0, 213),
    {
      name: 'view',
      at: [-118, 16],
      size: MAP,
      mask: {},
      bind: 'view',
      children: [
        {
          name: 'img_Node',
          size: MAP,
          bind: 'img_Node',
          children: [
            {
              name: 'img_bj',
              at: [-MAP[0] / 2, MAP[1] / 2],
              anchor: [0, 1],
              size: MAP,
              image: { image: '', fixed: true },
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
    picture('posBg', 'MinMapWin/minmap_posBg', -253, BOTTOM, {
      size: [228, 32],
      children: [
        text('mapName', 0, 0, { size: fontSizes.text, overflow: 'shrink' }, { size: [212, 24], bind: 'mapName' }),
      ],
    }),
    stone('randomStone', 'onRandomStone', '随机传送', -108),
    stone('toCtiyStone', 'onCtiyStone', '回城', 34),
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
    button('btn_go', 'public/btn_ok', 256, BOTTOM, {
      size: [120, 40],
      button: { pressed: 'public/btn_ok (2).png' },
      onClick: 'gotomapxy',
      children: [text('word', 0, 0, { ...golden, text: '寻路' })],
    }),
  ],
  { image: 'MinMapWin/img_bj.png' },
);
