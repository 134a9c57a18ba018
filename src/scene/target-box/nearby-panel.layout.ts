import type { RowOf } from '../../engine/tree/prefab';
import { emptyText, fontSizes, group, imageButton, picture, text } from '../../ui/kit/index';

const PANEL_WIDTH = 232;
const LIST_SIZE = [PANEL_WIDTH, 138] as const;
const GROUND_IMAGE = { image: 'GameScene/chat_chat.png', mode: 'sliced', fixedSize: true } as const;
const ROW_SIZE = [PANEL_WIDTH - 16, 40] as const;

/** A tab of the panel that lists the player's tasks, and the players, monsters and items near him. */
const tab = <const Name extends string, const Options extends object>(
  name: Name,
  image: string,
  x: number,
  options: Options,
  isChecked = false,
) => ({
  ...picture(name, `GameScene/${image}`, x, 86),
  size: [70, 32] as const,
  toggle: { isChecked, pressed: `GameScene/${image} (2).png`, hover: `GameScene/${image} (2).png` },
  children: [picture('Checkmark', `GameScene/${image} (2)`, 0, 0, { hidden: true })],
  ...options,
});

/** The row of an actor, with an icon, or of an item, with a word for the `action` of a tap. */
const nearbyRow = (action = '') => {
  const nameLeft = action ? 8 : 42;
  const nameWidth = ROW_SIZE[0] - (action ? 58 : 48);
  return {
    name: 'row',
    size: ROW_SIZE,
    image: { mode: 'sliced', fixedSize: true },
    button: { hover: 'kit/row-on.png' },
    children: [
      group('icon', [], { at: [20 - ROW_SIZE[0] / 2, 0], size: [32, 32], bind: 'icon' }),
      text(
        'name',
        nameLeft - ROW_SIZE[0] / 2,
        0,
        { size: fontSizes.normal, align: 'left', overflow: 'shrink' },
        { anchor: [0, 0.5], size: [nameWidth, 24], bind: 'name' },
      ),
      text('action', ROW_SIZE[0] / 2 - 24, 0, { text: action }),
    ],
  } as const;
};
export type NearbyRow = RowOf<ReturnType<typeof nearbyRow>>;

/** One of the lists of players, items and monsters near the player. */
const rowList = <const Name extends string, const RenderHandler extends string, const SelectHandler extends string>(
  name: Name,
  onRender: RenderHandler,
  onSelect: SelectHandler,
  action?: string,
) =>
  ({
    name,
    size: LIST_SIZE,
    image: GROUND_IMAGE,
    list: { gap: 2 },
    // The panel opens with the monsters.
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
      imageButton('btn_change', 'GameScene/btn_ss_change', 52, 86, {
        button: { pressed: 'GameScene/btn_ss_change (2).png', hover: 'GameScene/btn_ss_change (2).png' },
        size: [32, 32],
        onClick: 'changeShow',
      }),
      rowList('box0', 'humListRender', 'humListClick'),
      rowList('box1', 'itemListRender', 'itemListClick', '拾取'),
      rowList('box2', 'monListRender', 'monListClick'),
      group(
        'tasks',
        [
          group('panel_task', [], {
            anchor: [0.5, 1],
            size: [PANEL_WIDTH, 0],
            arrange: { type: 'vertical', gap: 2, padding: 4, resize: true },
          }),
        ],
        { size: LIST_SIZE, image: GROUND_IMAGE, scroll: {}, hidden: true, bind: 'tasks' },
      ),
      emptyText('empty'),
    ],
    { at: [PANEL_WIDTH / 2 + 2, 0], toggleGroup: {}, onChange: 'TabClickHandler', bind: 'bg' },
  ),
  imageButton('btn_hide', 'GameScene/btn_ss_hide', PANEL_WIDTH + 16, 0, {
    size: [24, 44],
    onClick: 'onHide',
    bind: 'btn_hide',
  }),
  imageButton('btn_show', 'GameScene/btn_ss_show', 14, 0, {
    size: [24, 44],
    onClick: 'onShow',
    hidden: true,
    bind: 'btn_show',
  }),
]);
