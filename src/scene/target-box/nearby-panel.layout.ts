import type { RowOf } from '../../engine/tree/prefab';
import { button, emptyText, fontSizes, group, picture, text } from '../../ui/kit/index';

const WIDTH = 232;
const LIST = [WIDTH, 138] as const;
const GROUND = { image: 'GameScene/chat_chat.png', mode: 'sliced', fixed: true } as const;
const ROW = [WIDTH - 16, 40] as const;

const tab = <const N extends string, const M extends object>(
  name: N,
  image: string,
  x: number,
  more: M,
  isChecked = false,
) => ({
  ...picture(name, `GameScene/${image}`, x, 86),
  size: [70, 32] as const,
  toggle: { isChecked, pressed: `GameScene/${image} (2).png`, hover: `GameScene/${image} (2).png` },
  children: [picture('Checkmark', `GameScene/${image} (2)`, 0, 0, { hidden: true })],
  ...more,
});

const nearbyRow = (action = '') => {
  const nameLeft = action ? 8 : 42;
  const nameWidth = ROW[0] - (action ? 58 : 48);
  return {
    name: 'row',
    size: ROW,
    image: { mode: 'sliced', fixed: true },
    button: { hover: 'kit/row-on.png' },
    children: [
      group('icon', [], { at: [20 - ROW[0] / 2, 0], size: [32, 32], bind: 'icon' }),
      text(
        'name',
        nameLeft - ROW[0] / 2,
        0,
        { size: fontSizes.text, align: 'left', overflow: 'shrink' },
        { anchor: [0, 0.5], size: [nameWidth, 24], bind: 'name' },
      ),
      text('action', ROW[0] / 2 - 24, 0, { text: action }),
    ],
  } as const;
};
export type NearbyRow = RowOf<ReturnType<typeof nearbyRow>>;

const rows = <const N extends string, const R extends string, const S extends string>(
  name: N,
  onRender: R,
  onSelect: S,
  action?: string,
) =>
  ({
    name,
    size: LIST,
    image: GROUND,
    list: { gap: 2 },
    hidden: name !== 'box2',
    bind: name,
    onRender,
    onSelect,
    children: [nearbyRow(action)],
  }) as const;

export const nearbyPanelLayout = group('simpleScreen', [
  group(
    'bg',
    [
      group(
        'ToggleGroup1',
        [tab('btn_task', 'btn_ss_task', -80, { bind: 'btn_task' }), tab('btn_hum', 'btn_ss_hum', -6, {})],
        {
          hidden: true,
          bind: 'ToggleGroup1',
        },
      ),
      group(
        'ToggleGroup2',
        [
          tab('btn_circum', 'btn_ss_monster', -80, { bind: 'btn_circum' }, true),
          tab('btn_item', 'btn_ss_item', -6, {}),
        ],
        { bind: 'ToggleGroup2' },
      ),
      button('btn_change', 'GameScene/btn_ss_change', 52, 86, {
        button: { pressed: 'GameScene/btn_ss_change (2).png', hover: 'GameScene/btn_ss_change (2).png' },
        size: [32, 32],
        onClick: 'changeShow',
      }),
      rows('box0', 'humListRender', 'humListClick'),
      rows('box1', 'itemListRender', 'itemListClick', '拾取'),
      rows('box2', 'monListRender', 'monListClick'),
      group(
        'tasks',
        [
          group('panel_task', [], {
            anchor: [0.5, 1],
            size: [WIDTH, 0],
            arrange: { type: 'vertical', gap: 2, padding: 4, resize: true },
          }),
        ],
        { size: LIST, image: GROUND, scroll: {}, hidden: true, bind: 'tasks' },
      ),
      emptyText('empty'),
    ],
    { at: [WIDTH / 2 + 2, 0], toggleGroup: {}, onChange: 'TabClickHandler', bind: 'bg' },
  ),
  button('btn_hide', 'GameScene/btn_ss_hide', WIDTH + 16, 0, { size: [24, 44], onClick: 'onHide', bind: 'btn_hide' }),
  button('btn_show', 'GameScene/btn_ss_show', 14, 0, {
    size: [24, 44],
    onClick: 'onShow',
    hidden: true,
    bind: 'btn_show',
  }),
]);
