import { commonClickItem } from '../../items/cells/common-click-item';
import {
  caption,
  colours,
  dropDown,
  emptyText,
  fontSizes,
  group,
  list,
  panel,
  picture,
  scrollView,
  tabs,
  text,
  textOutline,
  titleStyle,
  windowFrame,
} from '../../ui/kit/index';
import { backgrounds } from '../../ui/kit/pictures';
import { auctionItem, WIDE_COLUMN_OFFSETS } from './auction-item';
import { shelvesItem } from './shelves-item';

/** The oldest orders first, or the latest. */
export const SORT_LABELS = ['时间升序', '时间降序'] as const;
export const ALL_LABEL = '全部';

/** The sizes are small enough to show all categories at once, even with the kinds of equipment unfolded. */
const CATEGORY_WIDTH = 188;
const SUBCATEGORY_SIZE = [62, 27] as const;
/** A button that shows only one category of items in the auction house. */
const categoryButton = <const N extends string>(name: N, isChecked = false) =>
  ({
    name,
    size: [CATEGORY_WIDTH, 36],
    image: backgrounds.tab,
    toggle: { isChecked },
    children: [
      { name: 'Checkmark', size: [CATEGORY_WIDTH, 36], image: backgrounds.selectedTab },
      { name: 'word', label: { ...titleStyle, text: name } },
    ],
  }) as const;

/** The subcategories of a category, hidden until it is chosen. */
const subcategoryBox = <const N extends string>(name: N, labels: readonly string[]) =>
  ({
    name,
    size: [CATEGORY_WIDTH, 0],
    arrange: { type: 'grid', gap: 1, resize: true },
    hidden: true,
    bind: name,
    children: labels.map(
      (label) =>
        ({
          name: 'categoryBtn',
          size: SUBCATEGORY_SIZE,
          image: backgrounds.field,
          onClick: 'smallCategoryClick',
          children: [
            { name: 'categorySelect', size: SUBCATEGORY_SIZE, image: backgrounds.selectedRow, hidden: true },
            {
              name: 'word',
              size: [SUBCATEGORY_SIZE[0], 22],
              label: {
                text: label,
                size: fontSizes.small,
                color: colours.text,
                outline: textOutline,
                overflow: 'shrink',
              },
            },
          ],
        }) as const,
    ),
  }) as const;

const EQUIPMENT_LABELS = [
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
const JOB_LABELS = ['道士', '战士', '法师'];

/** The column headings, for a list in the middle of its panel. The offsets move them to the side. */
const columnHeadings = (
  [itemOffset, timeOffset, bidOffset, buyOutOffset]: readonly [number, number, number, number] = [0, 0, 0, 0],
) =>
  [
    caption('竞拍物品', -306 + itemOffset, 170),
    caption('剩余时间', -100 + timeOffset, 170),
    caption('当前竞价', 0 + bidOffset, 170),
    caption('一口价', 196 + buyOutOffset, 170),
  ] as const;
const orderList = <const N extends string, const F extends string>(name: N, width: number, onRender: F) =>
  list(name, [0, -16], [width + 6, 340], { name: 'AuctionItem', prefab: auctionItem, size: [width, 64] }, onRender);

export const auctionLayout = windowFrame('AuctionhouseWin', { title: '拍卖行', size: [960, 560] }, [
  tabs('tabBarBtns', ['世界拍卖', '我的竞拍', '我的上架'], [-396, 206], 'onClickTabBtns', { width: 120 }),
  group(
    'wordAuctionNode',
    [
      dropDown('moneyFilter', ALL_LABEL, [232, 206], 140, 'onClickComboHandler'),
      dropDown('timeFilter', SORT_LABELS[0], [382, 206], 140, 'onClickComboHandler'),
      panel(
        'categoryBarBtns',
        [-362, -34],
        [196, 428],
        [
          scrollView(
            'toggleGroups',
            [0, 0],
            [192, 420],
            [
              categoryButton(ALL_LABEL, true),
              categoryButton('装备'),
              subcategoryBox('limitBox_equip', EQUIPMENT_LABELS),
              categoryButton('技能书'),
              subcategoryBox('limitBox_skill', JOB_LABELS),
              categoryButton('材料'),
              categoryButton('其他'),
            ],
          ),
        ],
        { toggleGroup: {}, bind: 'categoryBarBtns', onChange: 'filerAuctionByCategory' },
      ),
      panel(
        'worldBgSp',
        [100, -16],
        [720, 392],
        [...columnHeadings(), orderList('worldAuctionList', 704, 'auctionHouseUpdateItem')],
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
        [...columnHeadings(WIDE_COLUMN_OFFSETS), orderList('myAuctionList', 904, 'myAuctionUpdateItem')],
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
          text(
            'limitAuction_lab',
            -176,
            172,
            { size: fontSizes.normal },
            { anchor: [0, 0.5], bind: 'limitAuction_lab' },
          ),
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
export const balancePanel = (icon: string, amount: string) =>
  panel(
    'currency',
    [0, 0],
    [96, 30],
    [
      { name: 'icon', at: [-34, 0], size: [20, 20], image: { image: icon, fixedSize: true } },
      text('money', 42, 0, { text: amount, size: fontSizes.normal, color: colours.highlight }, { anchor: [1, 0.5] }),
    ],
  );
