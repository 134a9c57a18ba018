import { checkbox, fontSizes, text, textButton, windowFrame } from '../../ui/kit/index';
import { itemCells } from '../cells/item-cells';

export const warehouseLayout = windowFrame('warehouseBg', { title: '仓库', size: [428, 500] }, [
  itemCells('itemContainer', 6, 6, [0, 8], { size: 60 }),
  checkbox('batchStorage', '快速存取', [-190, -210], 'onBatchStorage'),
  textButton('lastNode', '上一页', [16, -210], 'onLastPage', 82, { bind: 'lastNode' }),
  text('page', 86, -210, { size: fontSizes.normal }, { bind: 'page' }),
  textButton('nextNode', '下一页', [154, -210], 'onNextPage', 82, { bind: 'nextNode' }),
]);
