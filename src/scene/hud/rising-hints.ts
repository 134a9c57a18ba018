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

const GAIN = '#00ff00';
const LOSS = '#ff0000';
const MOST = 7;
const NEXT_MS = 400;
const RISE_SECONDS = 1.5;
const HEIGHT = 100;

/** Attributes with a single value. All others are a range. */
const SINGLE = ['生命值', '魔法值'];

function hintOf(subject: Subject, amount: number | 'skill', kind?: number, least = 0): Hint | null {
  if (!subject) return null;
  const count = Math.abs(Number(amount));
  if (typeof subject !== 'string') {
    const name = subject.s.Name;
    if (Number(amount) > 0) return { text: `获得物品：${name} x${count}` };
    return { text: `消耗物品：${name} *${count}`, color: LOSS };
  }
  if (kind === HINT.experience) return Config.G_SHOW_EXP ? { text: `获得经验 ${count}` } : null;
  if (kind === HINT.practice) return { text: `技能 ${subject} 增加熟练度 ${count}` };
  if (kind === HINT.skill) return { text: `获得新技能; ${subject}` };
  if (kind !== HINT.attribute) return null;
  const range = SINGLE.includes(subject) ? amount : `${least}-${amount}`;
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
  private readonly waiting: Hint[] = [];

  protected override onLoad() {
    this.listen('item_hint', ([subject, amount, kind, least]) => {
      const hint = hintOf(subject, amount, kind, least);
      if (!hint) return;
      this.waiting.push(hint);
      if (this.waiting.length > MOST) this.waiting.shift();
      if (this.waiting.length < 2) this.makeHintRoll();
    });
  }

  private makeHintRoll() {
    const [hint] = this.waiting;
    if (!hint) return;
    this.rise(hint);
    this.after(NEXT_MS, () => {
      this.waiting.shift();
      this.makeHintRoll();
    });
  }

  private rise({ text, color = GAIN, attrMode }: Hint) {
    const node = (attrMode ? this.hintTXT1 : this.hintTXT).addChild(new Node('hint'));
    node.setAnchor(0, 1);
    node.add(Label).setup({ text, color, size: fontSizes.text, outline: { color: '#000000', width: 2 } });
    this.tween(node)
      .to(RISE_SECONDS, { y: HEIGHT })
      .call(() => node.destroy())
      .start();
  }
}

export const risingHints = prefab('prefab/hud/RisingHints', hintsLayout, RisingHints);
