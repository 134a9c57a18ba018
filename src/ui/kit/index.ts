/**
 * The parts of which windows are built. The position of a part is that of its middle, from the middle of its parent,
 * y up. Parts that hold a value are bound to the property of their name; `props`, always last, adds any other
 * property of a node.
 *
 *   const person = listRow('person', [370, 40], [text('who', 0, 0, {}, { bind: 'who' })]);
 *   const friendsLayout = windowFrame('FriendsWin', { title: '好友', size: [420, 460] }, [
 *     tabs('kinds', ['好友', '黑名单'], [-130, 160], 'showKind'),
 *     list('people', [0, -10], [380, 280], person, 'drawPerson'),
 *     textField('name', [-60, -190], 250, '角色名', { maxLength: 14 }),
 *     textButton('add', '添加', [130, -190], 'add'),
 *   ]);
 *   class FriendsWin extends GameWindow {
 *     declare readonly kinds: ToggleGroup;
 *     declare readonly people: VirtualList;
 *     declare readonly name: EditBox;
 *     showKind(_tab: Toggle, index: number) { … }
 *     drawPerson({ who }: RowOf<typeof person>, index: number) { who.text = friends[index] ?? ''; }
 *     add() { confirm(`添加 ${this.name.text}？`, () => …); }
 *   }
 *   export const friendsWin: WindowDefinition = { prefab: prefab('prefab/FriendsWin', friendsLayout, FriendsWin) };
 *
 * The title takes the upper 48 units of a window, the frame 20 on the other sides. A window with a picture of its own
 * has no title here: `{ title: '', … }, […], { image: 'BagWin/bag_bg.png', alternate: { image: … } }`.
 * `/dev/?page=ui-kit` shows all parts.
 */
export { confirm, openDropDown } from './ask';
export { group, imageButton, picture, text } from './nodes';
export {
  backdrop,
  caption,
  checkbox,
  closeButton,
  divider,
  dropDown,
  emptyText,
  gridPositions,
  list,
  listRow,
  panel,
  plainCheckbox,
  progressBar,
  scrollView,
  setLabelText,
  slider,
  slotGrid,
  tabs,
  textButton,
  textField,
} from './parts';
export { colours, fontSizes, readableColour, textOutline, titleStyle } from './theme';
export {
  formatRange,
  type NamedValue,
  showValue,
  tenthsAsPercent,
  type ValueRow,
  valueRow,
  weightText,
} from './value-row';
export { Dialog, dialog, GameWindow, titleBar, windowFrame } from './window';
