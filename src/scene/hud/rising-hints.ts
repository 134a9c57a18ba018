import { Config } from '../../defs/config';
import { HINT } from '../../defs/enums';
import type { TClientItem } from '../../defs/records/item';
import { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { fontSizes, group } from '../../ui/kit/index';

interface Hint {
  readonly text: string;
  readonly color?: string;
  /** The hint is about the player's attributes. Such hints rise in a column of their own. */
  readonly attrMode?: boolean;
}

type Subject = TClientItem | string;

const GAIN_COLOUR = '#00ff00';
const LOSS_COLOUR = '#ff0000';
const MAX_WAITING_HINTS = 7;
const HINT_INTERVAL_MS = 400;
const RISE_SECONDS = 1.5;
const RISE_HEIGHT = 100;

/** Attributes that have a single value. All others are a range from minimum to maximum. */
const SINGLE_VALUE_ATTRIBUTES = ['生命值', '魔法值'];

/**
 * The hint for an item, or for what the text `subject` names: experience, a skill or an attribute. Some have none. For
 * an attribute, `minGain` and `amount` tell how much its minimum and its maximum have grown.
 */
function makeHint(subject: Subject, amount: number | 'skill', kind?: number, minGain = 0): Hint | null {
  if (!subject) return null;
  const count = Math.abs(Number(amount));
  if (typeof subject !== 'string') {
    const name = subject.s.Name;
    if (Number(amount) > 0) return { text: `获得物品：${name} x${count}` };
    return { text: `消耗物品：${name} *${count}`, color: LOSS_COLOUR };
  }
  if (kind === HINT.experience) return Config.G_SHOW_EXP ? { text: `获得经验 ${count}` } : null;
  if (kind === HINT.practice) return { text: `技能 ${subject} 增加熟练度 ${count}` };
  if (kind === HINT.skill) return { text: `获得新技能; ${subject}` };
  if (kind !== HINT.attribute) return null;
  const range = SINGLE_VALUE_ATTRIBUTES.includes(subject) ? amount : `${minGain}-${amount}`;
  return { text: `${subject}：+ ${range}`, attrMode: true };
}

const hintsLayout = group('hints', [
  group('hintTXT', [], { bind: 'hintTXT' }),
  group('hintTXT1', [], { at: [325, 0], bind: 'hintTXT1' }),
]);

/** What the player has gained and lost rises beside the drug bar, one line after another. */
class RisingHints extends Component {
  declare readonly hintTXT: Node;
  declare readonly hintTXT1: Node;
  /** The next hints. The first one is already rising. */
  private readonly waitingHints: Hint[] = [];

  /** Whatever the player gains or loses, such as experience, appears as a rising line, one after another. */
  protected override onLoad() {
    this.listen('item_hint', ([subject, amount, kind, minGain]) => {
      const hint = makeHint(subject, amount, kind, minGain);
      if (!hint) return;
      this.waitingHints.push(hint);
      if (this.waitingHints.length > MAX_WAITING_HINTS) this.waitingHints.shift();
      // Behind another hint, it waits for its turn.
      if (this.waitingHints.length < 2) this.makeHintRoll();
    });
  }

  /** Shows the first waiting hint, and the next one after a pause. */
  private makeHintRoll() {
    const [hint] = this.waitingHints;
    if (!hint) return;
    this.showRisingHint(hint);
    this.after(HINT_INTERVAL_MS, () => {
      this.waitingHints.shift();
      this.makeHintRoll();
    });
  }

  /** Lets a line rise beside the potions and disappear. Those about attributes have a column of their own. */
  private showRisingHint({ text, color = GAIN_COLOUR, attrMode }: Hint) {
    const node = (attrMode ? this.hintTXT1 : this.hintTXT).addChild(new Node('hint'));
    node.setAnchor(0, 1);
    node.addComponent(Label).setup({ text, color, size: fontSizes.normal, outline: { color: '#000000', width: 2 } });
    this.tween(node)
      .to(RISE_SECONDS, { y: RISE_HEIGHT })
      .call(() => node.destroy())
      .start();
  }
}

export const risingHints = prefab('prefab/hud/RisingHints', hintsLayout, RisingHints);
