import { Config } from '../../defs/config';
import type { VirtualList } from '../../engine/controls/virtual-list';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import { layout } from '../../engine/tree/layout';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { fontSizes } from './theme';

const ROW_HEIGHT = 25.2;
const MAX_VISIBLE_ROWS = 6;
const SLICE_INSETS = { left: 12, top: 10, right: 12, bottom: 10 };

export interface DropDownOptions {
  readonly choices: readonly string[];
  readonly width: number;
}

/** A row of the list, highlighted under the mouse. */
class ComBoBoxRow extends Component {
  declare readonly Lab_name: Label;
  declare readonly Sp_single: Node;

  protected override onLoad() {
    this.onPointer(this.node, 'mouse-enter', () => this.setHighlighted(true));
    this.onPointer(this.node, 'mouse-leave', () => this.setHighlighted(false));
  }

  protected override onEnable() {
    this.setHighlighted(false);
  }

  /** Shows that the mouse is over this row of a drop-down list. */
  private setHighlighted(isHighlighted: boolean) {
    // In the windows for older servers (`isAlt`), only the text changes its colour.
    this.Sp_single.active = isHighlighted && !Config.isAlt;
    this.Lab_name.color = isHighlighted ? '#9e9e9e' : '#ffc57e';
  }
}

const comBoBoxRow = prefab(
  'prefab/ComBoBox/row',
  layout({
    name: 'row',
    size: [100, ROW_HEIGHT],
    children: [
      {
        name: 'Sp_single',
        edge: { left: 2, right: 2, top: 1, bottom: 1 },
        image: { image: 'ChatWin/chat_select_order.png', mode: 'sliced', insets: SLICE_INSETS, fixedSize: true },
        hidden: true,
        bind: 'Sp_single',
      },
      {
        name: 'Lab_name',
        size: [90, ROW_HEIGHT],
        edge: { left: 5, right: 5 },
        label: { size: fontSizes.normal, color: '#ffc57e', overflow: 'shrink' },
        bind: 'Lab_name',
      },
    ],
  }),
  ComBoBoxRow,
);

/**
 * The list of a drop-down field. It extends downwards from its position: put it at the lower edge of the field.
 * A touch elsewhere closes it, and still reaches what lies there.
 */
export class ComBoBox extends Component {
  declare readonly nodeState: Node;
  declare readonly scroll: VirtualList;
  /** Called when the list closes, for whatever reason. */
  onClose: (() => void) | null = null;

  /** Shows the choices as rows. A tap on a row closes the list, then passes the row's text to `onSelect`. */
  upDataView({ choices, width }: DropDownOptions, onSelect: (text: string) => void) {
    const height = ROW_HEIGHT * Math.min(MAX_VISIBLE_ROWS, choices.length);
    this.nodeState.setSize(width, height);
    const { scroll } = this;
    scroll.node.setSize(width, height);
    scroll.setTemplateItem(
      () => {
        const rowNode = comBoBoxRow.instantiate();
        rowNode.width = width;
        return rowNode.ensureComponent(ComBoBoxRow);
      },
      ({ Lab_name }, index) => {
        Lab_name.text = choices[index] ?? '';
      },
    );
    scroll.onSelect = (_row, index) => {
      const text = choices[index];
      this.node.destroy();
      if (text !== undefined) onSelect(text);
    };
    scroll.numItems = choices.length;
  }

  protected override onLoad() {
    const mask = this.nodeState.child('mask');
    if (!mask) return;
    // A touch beside the list closes it, and still reaches what lies there.
    mask.passThrough = true;
    this.onPointer(mask, 'touch-end', () => this.node.destroy());
    this.onPointer(mask, 'touch-cancel', () => this.node.destroy());
  }

  protected override onDestroy() {
    this.onClose?.();
  }
}

export const comBoBox = prefab(
  'prefab/ComBoBox/ComBoBox',
  layout({
    name: 'ComBoBox',
    children: [
      {
        name: 'nodeState',
        anchor: [0.5, 1],
        size: [100, ROW_HEIGHT],
        image: { image: 'ChatWin/chat_bg_order.png', mode: 'sliced', insets: SLICE_INSETS },
        bind: 'nodeState',
        children: [
          { name: 'mask', size: [8000, 8000] },
          { name: 'scroll', anchor: [0.5, 1], size: [100, ROW_HEIGHT], list: {}, bind: 'scroll' },
        ],
      },
    ],
  }),
  ComBoBox,
);
