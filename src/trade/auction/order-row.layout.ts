import { commonClickItem } from '../../items/cells/common-click-item';
import { colours, fontSizes, text } from '../../ui/kit/index';

/** An amount, with the icon of its currency on the left. */
export const priceWithIcon = <const I extends string, const L extends string>(
  icon: I,
  label: L,
  x: number,
  y: number,
) =>
  [
    { name: icon, at: [x, y], size: [20, 20], image: { image: '', fixedSize: true }, bind: icon },
    text(label, x + 14, y, { size: fontSizes.normal, color: colours.white }, { anchor: [0, 0.5], bind: label }),
  ] as const;

/** The item of an order and its name, at the left end of a row in the auction house. */
export const itemWithName = (leftX: number) =>
  [
    { name: 'propNode', prefab: commonClickItem, at: [leftX + 36, 0], size: [52, 52], bind: 'propNode' },
    {
      name: 'itemName_lab',
      at: [leftX + 70, 11],
      anchor: [0, 0.5],
      size: [140, 22],
      label: { size: fontSizes.normal, align: 'left', overflow: 'shrink' },
      bind: 'itemName_lab',
    },
  ] as const;

export const remainingTimeLabel = (x: number, y: number) =>
  text('lastTime_lab', x, y, { size: fontSizes.normal }, { anchor: [0, 0.5], bind: 'lastTime_lab' });
