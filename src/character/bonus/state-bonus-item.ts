import { UPDATE_ATTR_TYPE } from '../../defs/enums';
import type { AttributeDate } from '../../defs/records/ui';
import type { Button } from '../../engine/controls/button';
import { EventMgr } from '../../engine/event-bus';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import { prefab } from '../../engine/tree/prefab';
import { colours, fontSizes, text } from '../../ui/kit/index';
import { ground } from '../../ui/kit/pictures';

/** Seconds between the points of a held button, and until a press counts as holding it. */
const REPEAT = 0.1;
const HELD = 0.3;

/** An attribute on which points can be spent. */
export class Statebonusitem extends Component {
  declare readonly attrName: Label;
  declare readonly attrValue: Label;
  declare readonly unDisValue: Label;
  declare readonly minus: Button;
  declare readonly puls: Button;
  private index = 0;
  private stop = () => {};

  protected override onLoad() {
    this.repeatWhileHeld(this.minus, UPDATE_ATTR_TYPE.MINUS);
    this.repeatWhileHeld(this.puls, UPDATE_ATTR_TYPE.PULS);
  }

  private repeatWhileHeld(button: Button, change: UPDATE_ATTR_TYPE) {
    const step = () => EventMgr.raiseEvent('UPDATE_ATTR', [this.index, change]);
    this.onPointer(button.node, 'touch-start', () => {
      this.stop();
      if (!button.interactable) return;
      this.stop = () => this.unschedule(step);
      this.schedule(step, REPEAT, Infinity, HELD);
      step();
    });
    this.onPointer(button.node, 'touch-end', () => this.stop());
    this.onPointer(button.node, 'touch-cancel', () => this.stop());
  }

  initData(row: AttributeDate, index: number, freePoints: number) {
    const { name, attrValeMin: least, attrValeMax: most } = row;
    this.index = index;
    this.attrName.text = name;
    this.attrValue.text = least ? `${least} - ${most}` : `${most}`;
    this.unDisValue.text = `${row.undisAtrrMin} / ${row.undisAtrrMax}`;
    this.minus.interactable = row.disAtrr !== 0;
    this.puls.interactable = freePoints !== 0;
  }
}

const sign = <const N extends string>(name: N, word: string, x: number) =>
  ({
    name,
    at: [x, 0],
    size: [34, 32],
    image: ground.button,
    button: {},
    bind: name,
    children: [{ name: 'word', label: { text: word, size: fontSizes.title, color: colours.gold } }],
  }) as const;

export const stateBonusItem = prefab(
  'prefab/Statebonus/Statebonusitem',
  {
    name: 'Statebonusitem',
    size: [440, 36],
    image: ground.row,
    children: [
      text('attrName', -206, 0, { size: fontSizes.text, color: colours.dim }, { anchor: [0, 0.5], bind: 'attrName' }),
      text('attrValue', -60, 0, { size: fontSizes.text, color: colours.bright }, { bind: 'attrValue' }),
      sign('minus', '－', 52),
      text('unDisValue', 122, 0, { size: fontSizes.text }, { bind: 'unDisValue' }),
      sign('puls', '＋', 192),
    ],
  },
  Statebonusitem,
);
