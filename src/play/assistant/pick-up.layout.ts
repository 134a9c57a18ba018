import { layout } from '../../engine/tree/layout';
import { caption, checkbox, divider, list, listRow, text, textButton, windowFrame } from '../../ui/kit/index';
import { ITEM_CATEGORIES } from '../../world/ground/item-filter';
import { switchGrid } from './switches';

/** The tab for items on the ground, with a row of switches for each category. */
export const pickUpLayout = layout({
  name: 'PickUp',
  size: [748, 390],
  children: [
    caption('类型', -250, 170),
    caption('掉落显示', -70, 170),
    caption('拾取设置', 100, 170),
    divider(150, 700),
    ...ITEM_CATEGORIES.map(
      (category, index) =>
        ({
          name: `${index}`,
          at: [0, 120 - 52 * index],
          size: [700, 48],
          children: [
            text('lab_PickTypeName', -250, 0, { text: category, size: 18 }),
            ...switchGrid([['tog_DropShow', '', 'dropShowChecks']], [-90, 0], 1),
            ...switchGrid([['tog_PickUp', '', 'pickUpCheckss']], [80, 0], 1),
            textButton('btn_PickUpCheck', '查看', [250, 0], 'showCategory', 90),
          ],
        }) as const,
    ),
  ],
});

export const itemRow = listRow(
  'thing',
  [438, 42],
  [
    text('lab_Name', -200, 0, { size: 16 }, { anchor: [0, 0.5], bind: 'lab_Name' }),
    checkbox('tog_ShowName', '', [56, 0], 'onSwitchChange'),
    checkbox('tog_AutoPick', '', [156, 0], 'onSwitchChange'),
  ],
);

export const categoryLayout = windowFrame('SetingPickUp', { title: '拾取设置', size: [480, 440] }, [
  caption('物品名称', -130, 160),
  caption('名称显示', 70, 160),
  caption('自动拾取', 170, 160),
  list('things', [0, -36], [446, 350], itemRow, 'RenderItemHandler'),
]);
