import { UPDATE_ATTR_TYPE } from '../../defs/enums';
import type { AttributeDate } from '../../defs/records/ui';
import type { Button } from '../../engine/controls/button';
import { EventMgr } from '../../engine/event-bus';
import type { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import { prefab } from '../../engine/tree/prefab';
import { colours, fontSizes, text } from '../../ui/kit/index';
import { backgrounds } from '../../ui/kit/pictures';

/** Time between the points of a held button, and until a press counts as holding it. */
const REPEAT_SECONDS = 0.1;
const HOLD_SECONDS = 0.3;

/** An attribute on which points can be spent. */
export class Statebonusitem extends Component {
  declare readonly attrName: Label;
  declare readonly attrValue: Label;
  declare readonly unDisValue: Label;
  declare readonly minus: Button;
  declare readonly puls: Button;
  private index = 0;
  private stopRepeating = () => {};

  /** Lets the buttons "－" and "＋" move bonus points. */
  protected override onLoad() {
    this.repeatWhileHeld(this.minus, UPDATE_ATTR_TYPE.MINUS);
    this.repeatWhileHeld(this.puls, UPDATE_ATTR_TYPE.PULS);
  }

  /** Makes a button add or take back one point, again and again while it is held. */
  private repeatWhileHeld(button: Button, change: UPDATE_ATTR_TYPE) {
    const changeByOne = () => EventMgr.raiseEvent('UPDATE_ATTR', [this.index, change]);
    this.onPointer(button.node, 'touch-start', () => {
      this.stopRepeating();
      if (!button.interactable) return;
      this.stopRepeating = () => this.unschedule(changeByOne);
      this.schedule(changeByOne, REPEAT_SECONDS, Infinity, HOLD_SECONDS);
      changeByOne();
    });
    this.onPointer(button.node, 'touch-end', () => this.stopRepeating());
    this.onPointer(button.node, 'touch-cancel', () => this.stopRepeating());
  }

  /** Shows an attribute. The buttons work only as long as there are points to move. */
  initData(attribute: AttributeDate, index: number, freePoints: number) {
    const { name, attrValeMin: min, attrValeMax: max, disAtrr: pendingPoints } = attribute;
    const { undisAtrrMin: spentPoints, undisAtrrMax: pointsPerStep } = attribute;
    this.index = index;
    this.attrName.text = name;
    this.attrValue.text = min ? `${min} - ${max}` : `${max}`;
    this.unDisValue.text = `${spentPoints} / ${pointsPerStep}`;
    this.minus.interactable = pendingPoints !== 0;
    this.puls.interactable = freePoints !== 0;
  }
}

/** The button "－" or "＋". */
const signButton = <const Name extends string>(name: Name, symbol: string, x: number) =>
  ({
    name,
    at: [x, 0],
    size: [34, 32],
    image: backgrounds.button,
    button: {},
    bind: name,
    children: [{ name: 'word', label: { text: symbol, size: fontSizes.title, color: colours.gold } }],
  }) as const;

export const stateBonusItem = prefab(
  'prefab/Statebonus/Statebonusitem',
  {
    name: 'Statebonusitem',
    size: [440, 36],
    image: backgrounds.row,
    children: [
      text(
        'attrName',
        -206,
        0,
        { size: fontSizes.normal, color: colours.muted },
        { anchor: [0, 0.5], bind: 'attrName' },
      ),
      text('attrValue', -60, 0, { size: fontSizes.normal, color: colours.highlight }, { bind: 'attrValue' }),
      signButton('minus', '－', 52),
      text('unDisValue', 122, 0, { size: fontSizes.normal }, { bind: 'unDisValue' }),
      signButton('puls', '＋', 192),
    ],
  },
  Statebonusitem,
);
