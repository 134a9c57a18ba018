import { commonClickItem } from '../../items/cells/common-click-item';
import {
  caption,
  colours,
  dropDown,
  emptyText,
  fontSizes,
  golden,
  group,
  list,
  outline,
  panel,
  picture,
  scroll,
  tabs,
  text,
  window,
} from '../../ui/kit/index';
import { ground } from '../../ui/kit/pictures';
import { auctionItem, SPREAD } from './auction-item';
import { shelvesItem } from './shelves-item';

export const TIMES = ['时间升序', '时间降序'] as const;
export const ALL = '全部';

/** The sizes are small enough to show all categories at once, even with the kinds of equipment unfolded. */
const WIDTH = 188;
const KIND = [62, 27] as const;
const category = <const N extends string>(name: N, isChecked = false) =>
  ({
    name,
    size: [WIDTH, 36],
    image: ground.tab,
    toggle: { isChecked },
    children: [
      { name: 'Checkmark', size: [WIDTH, 36], image: ground.tabOn },
      { name: 'word', label: { ...golden, text: name } },
    ],
  }) as const;

/** The subcategories of a category, hidden until it is chosen. */
const limitBox = <const N extends string>(name: N, kinds: readonly string[]) =>
  ({
    name,
    size: [WIDTH, 0],
    arrange: { type: 'grid', gap: 1, resize: true },
    hidden: true,
    bind: name,
    children: kinds.map(
      (kind) =>
        ({
          name: 'categoryBtn',
          size: KIND,
          image: ground.field,
          onClick: 'smallCategoryClick',
          children: [
            { name: 'categorySelect', size: KIND, image: ground.rowOn, hidden: true },
            {
              name: 'word',
              size: [KIND[0], 22],
              label: { text: kind, size: fontSizes.small, color: colours.text, outline, overflow: 'shrink' },
            },
          ],
        }) as const,
    ),
  }) as const;

const EQUIPMENT = [
  '武器',
  '男性衣服',
  '女性衣服',
  '头盔',
  '斗笠',
  '项链',
  '戒指',
  '手镯',
  '勋章',
  '马牌',
  '盾牌',
  '聚灵珠',
  '宝石',
  '鞋子',
  '腰带',
  '军鼓',
  '时装',
];
const BOOKS = ['道士', '战士', '法师'];

/** The column headings, for a list in the middle of its panel. The arguments move them to the side. */
const heads = ([item, time, bid, buyOut]: readonly [number, number, number, number] = [0, 0, 0, 0]) =>
  [
    caption('竞拍物品', -306 + item, 170),
    caption('剩余时间', -100 + time, 170),
    caption('当前竞价', 0 + bid, 170),
    caption('一口价', 196 + buyOut, 170),
  ] as const;
const orders = <const N extends string, const F extends string>(name: N, width: number, onRender: F) =>
  list(name, [0, -16], [width + 6, 340], { name: 'AuctionItem', prefab: auctionItem, size: [width, 64] }, onRender);

export const auctionLayout = window('AuctionhouseWin', { title: '拍卖行', size: [960, 560] }, [
  tabs('tabBarBtns', ['世界拍卖', '我的竞拍', '我的上架'], [-396, 206], 'onClickTabBtns', { width: 120 }),
  group(
    'wordAuctionNode',
    [
      dropDown('moneyFilter', ALL, [232, 206], 140, 'onClickComboHandler'),
      dropDown('timeFilter', TIMES[0], [382, 206], 140, 'onClickComboHandler'),
      panel(
        'categoryBarBtns',
        [-362, -34],
        [196, 428],
        [
          scroll(
            'toggleGroups',
            [0, 0],
            [192, 420],
            [
              category(ALL, true),
              category('装备'),
              limitBox('limitBox_equip', EQUIPMENT),
              category('技能书'),
              limitBox('limitBox_skill', BOOKS),
              category('材料'),
              category('其他'),
            ],
          ),
        ],
        { toggleGroup: {}, bind: 'categoryBarBtns', onChange: 'filerAuctionByCategory' },
      ),
      panel(
        'worldBgSp',
        [100, -16],
        [720, 392],
        [...heads(), orders('worldAuctionList', 704, 'auctionHouseUpdateItem')],
      ),
    ],
    { bind: 'wordAuctionNode' },
  ),
  group(
    'myAuctionNode',
    [
      panel(
        'myAuctionBgSp',
        [0, -16],
        [920, 392],
        [...heads(SPREAD), orders('myAuctionList', 904, 'myAuctionUpdateItem')],
      ),
    ],
    { hidden: true, bind: 'myAuctionNode' },
  ),
  group(
    'myShelvesNode',
    [
      panel(
        'myShelvesBg',
        [-188, -16],
        [544, 392],
        [
          caption('寄售货架', -220, 172),
          text('limitAuction_lab', -176, 172, { size: fontSizes.text }, { anchor: [0, 0.5], bind: 'limitAuction_lab' }),
          list(
            'saleAuction_list',
            [0, -14],
            [526, 344],
            { name: 'ShelvesItem', prefab: shelvesItem },
            'saleAuctionUpdateItem',
            { onSelect: 'saleAuctionClickItem' },
          ),
          emptyText('emptyShelf', '货架还空着，点选右边的道具即可上架', 0, -14),
        ],
      ),
      panel(
        'bagBg',
        [276, -16],
        [368, 392],
        [
          caption('请选择寄售道具', 0, 172),
          list(
            'bag_list',
            [0, -14],
            [340, 344],
            { name: 'SaleBagItem', prefab: commonClickItem, size: [52, 52] },
            'bagListUpdateItem',
            { onSelect: 'bagListClickItem', list: { gap: 5, across: 6 } },
          ),
        ],
      ),
    ],
    { hidden: true, bind: 'myShelvesNode' },
  ),
  picture('noAuction', 'AuctionHouseWin/noAuction_img', 100, -20, { hidden: true, bind: 'noAuction' }),
  {
    name: 'currencyNode',
    at: [460, -234],
    anchor: [1, 0.5],
    size: [0, 30],
    arrange: { type: 'horizontal', gap: 6, resize: true },
    bind: 'currencyNode',
  },
]);

/** The player's amount of one currency. */
export const currencyLayout = (icon: string, amount: string) =>
  panel(
    'currency',
    [0, 0],
    [96, 30],
    [
      { name: 'icon', at: [-34, 0], size: [20, 20], image: { image: icon, fixed: true } },
      text('money', 42, 0, { text: amount, size: fontSizes.text, color: colours.bright }, { anchor: [1, 0.5] }),
    ],
  );
