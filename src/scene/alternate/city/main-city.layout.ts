import { closeButton, colours, fontSizes, group, imageButton, list, picture, text } from '../../../ui/kit/index';
import { cityBuilding } from './city-building';

const fullScreen = { left: 0, right: 0, top: 0, bottom: 0 } as const;
const MAP_SIZE = [1136, 600] as const;

/** Name, place on the map picture from its upper left corner, and width. */
const BUILDINGS = [
  ['研究院', 250, 320, 130],
  ['兵营', 880, 320, 130],
  ['酒馆', 430, 310, 110],
  ['仓库', 710, 310, 110],
  ['城主府', 568, 342, 190],
  ['矿场', 200, 445, 150],
  ['冶炼厂', 930, 445, 150],
  ['伐木场', 380, 475, 140],
  ['工匠营', 760, 475, 140],
  ['农田', 568, 510, 130],
] as const;

/** A building on the map of the player's city, which the player can tap. */
const buildingNode = ([name, x, y, width]: (typeof BUILDINGS)[number]) =>
  ({
    name: 'building',
    at: [x - MAP_SIZE[0] / 2, MAP_SIZE[1] / 2 - y],
    size: [width, 90],
    children: [text('name', 0, -54, { text: name, size: fontSizes.normal, color: colours.gold })],
  }) as const;

/** How much of a material, such as wood, the player's city has. */
const stockDisplay = (icon: string, amount: string, x: number) =>
  picture('stock', `mainCity/${icon}`, x, 0, {
    size: [32, 32],
    children: [text('amount', 22, 0, { text: amount, size: fontSizes.normal }, { anchor: [0, 0.5] })],
  });

/** How much money of one kind the player's city has. */
const currencyDisplay = (icon: string, amount: string, x: number) =>
  picture('currency', 'mainCity/bg_resource', x, 0, {
    size: [140, 34],
    children: [
      picture('icon', `mainCity/${icon}`, -52, 0, { size: [28, 28] }),
      text('amount', 0, 0, { text: amount, size: fontSizes.normal }),
      picture('add', 'mainCity/icon_add', 54, 0, { size: [24, 24] }),
    ],
  });

/** A button with the picture `btn_a` or `btn_c`. While it is pressed, it shows `btn_b` or `btn_d`. */
const cityButton = <const Name extends string, const Handler extends string>(
  name: Name,
  word: string,
  variant: 'a' | 'c',
  x: number,
  onClick: Handler,
) => {
  const pressed = `mainCity/btn_${variant === 'a' ? 'b' : 'd'}.png`;
  return imageButton(name, `mainCity/btn_${variant}`, x, 0, {
    size: [100, 36],
    button: { pressed, hover: pressed },
    onClick,
    children: [text('word', 0, 0, { text: word, size: fontSizes.normal, color: colours.gold })],
  });
};

export const mainCityLayout = group(
  'MainCity',
  [
    {
      name: 'view',
      edge: fullScreen,
      mask: {},
      bind: 'view',
      children: [
        {
          name: 'map_layer',
          size: MAP_SIZE,
          image: { image: 'mainCity/map_bg.png', fixedSize: true },
          bind: 'map_layer',
          children: [
            { name: 'layer', size: MAP_SIZE, bind: 'layer' },
            group('build_layer', BUILDINGS.map(buildingNode), { bind: 'build_layer' }),
          ],
        },
      ],
    },
    picture('top', 'mainCity/bg_mask', 0, 0, {
      size: [640, 50],
      edge: { left: 8, top: 8 },
      blocks: true,
      children: [
        picture('city', 'mainCity/icon_maincity', -294, 0, { size: [38, 38] }),
        picture('land', 'mainCity/icon_territory', -246, 0, { size: [34, 34] }),
        text('territory', -222, 0, { text: '领地: 3', size: fontSizes.normal }, { anchor: [0, 0.5] }),
        stockDisplay('icon_iron', '1200', -124),
        stockDisplay('icon_crystal', '300', -34),
        stockDisplay('icon_wood', '2500', 46),
        stockDisplay('icon_flour', '1800', 136),
        cityButton('btn_taxation', '征税', 'c', 262, 'rest'),
      ],
    }),
    group(
      'money',
      [
        currencyDisplay('icon_coppercoin', '5000', 0),
        currencyDisplay('icon_ingot', '20', 148),
        currencyDisplay('icon_boundingot', '80', 296),
      ],
      {
        edge: { right: 392, top: 33 },
      },
    ),
    group(
      'buttons',
      [
        imageButton('btn_build_list', 'mainCity/icon_buildlist', 0, 0, { onClick: 'showBuildList' }),
        imageButton('btn_build', 'mainCity/icon_build', 70, 0, { onClick: 'showBuilding' }),
        imageButton('btn_bag', 'mainCity/icon_bag', 140, 0),
        imageButton('btn_role', 'mainCity/icon_role', 210, 0),
        imageButton('btn_go_out', 'mainCity/icon_goouttown', 280, 0, { onClick: 'closeAll' }),
      ],
      { edge: { right: 320, bottom: 42 } },
    ),
    group(
      'middle',
      [
        picture('tips', 'mainCity/bg_tips', 0, 0, {
          size: [340, 50],
          blocks: true,
          hidden: true,
          bind: 'tips',
          children: [
            cityButton('btn_upgrade', '升级', 'a', -110, 'upgrade'),
            cityButton('btn_territory', '领地', 'c', 0, 'rest'),
            cityButton('btn_speed', '加速', 'c', 110, 'rest'),
          ],
        }),
      ],
      { bind: 'middle' },
    ),
    picture('build_list', 'mainCity/bg_buildlist', -360, -10, {
      size: [340, 400],
      blocks: true,
      hidden: true,
      bind: 'build_list',
      children: [
        list(
          'build_scroll',
          [0, -14],
          [308, 334],
          picture('queue', 'mainCity/btn_e', 0, 0, {
            size: [300, 52],
            children: [text('word', 0, 0, { text: '空建造列队', size: fontSizes.normal })],
          }),
          'drawQueue',
          { onSelect: 'showBuilding' },
        ),
        closeButton('btn_close', [148, 176], 'hideParent'),
      ],
    }),
    { name: 'city_building', prefab: cityBuilding, at: [240, -10], hidden: true, bind: 'city_building' },
  ],
  { edge: fullScreen, blocks: true },
);
