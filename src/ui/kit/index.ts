/**
 * The parts of which windows are built. The position of a part is that of its middle, from the middle of its parent,
 * y up. Parts that hold a value are bound to the property of their name; `more`, always last, adds any other setting
 * of a node.
 *
 *   const person = row('person', [370, 40], [text('who', 0, 0, {}, { bind: 'who' })]);
 *   const friendsLayout = window('FriendsWin', { title: '好友', size: [420, 460] }, [
 *     tabs('kinds', ['好友', '黑名单'], [-130, 160], 'showKind'),
 *     list('people', [0, -10], [380, 280], person, 'drawPerson'),
 *     field('name', [-60, -190], 250, '角色名', { maxLength: 14 }),
 *     wordButton('add', '添加', [130, -190], 'add'),
 *   ]);
 *   class FriendsWin extends GameWindow {
 *     declare readonly kinds: ToggleGroup;
 *     declare readonly people: VirtualList;
 *     declare readonly name: EditBox;
 *     showKind(_tab: Toggle, index: number) { … }
 *     drawPerson({ who }: RowOf<typeof person>, index: number) { who.text = friends[index] ?? ''; }
 *     add() { confirm(`添加 ${this.name.text}？`, () => …); }
 *   }
 *   export const friendsWin: WindowRow = { prefab: prefab('prefab/FriendsWin', friendsLayout, FriendsWin) };
 *
 * The title takes the upper 48 units of a window, the frame 20 on the other sides. A window with a picture of its own
 * has no title here: `{ title: '', … }, […], { image: 'BagWin/bag_bg.png', alternate: { image: … } }`.
 * `/dev/?page=ui-kit` shows all parts.
 */
export { confirm, openDropDown } from './ask';
export { colours, fontSizes, golden, onLacquer, outline } from './look';
export { button, group, picture, text } from './nodes';
export { type NumberLine, type NumberRow, numberRow, range, tenfoldPercent, weightText, writeNumber } from './numbers';
export {
  bar,
  caption,
  check,
  closeButton,
  dropDown,
  emptyText,
  field,
  grid,
  line,
  list,
  panel,
  plainCheckbox,
  row,
  scroll,
  setWord,
  shield,
  slider,
  slots,
  tabs,
  wordButton,
} from './parts';
export { Dialog, dialog, GameWindow, heading, window } from './window';
