import { OBJECT_Type } from '../../defs/enums';
import { ACTOR_EFFECT, SM } from '../../defs/ids';
import { Component } from '../../engine/component';
import { GlyphText } from '../../engine/glyph-text';
import { layout } from '../../engine/layout';
import type { Node } from '../../engine/node';
import { type Prefab, prefab } from '../../engine/prefab';
import { tween } from '../../engine/tween';
import { Animationmodule } from '../../res/animation-module';
import { nodeMgr } from '../../res/node-mgr';
import type { ObjectRole } from '../actors/object-role';

/** A pool is named after the pictures that its numbers once had. */
interface Style {
  pool: string;
  prefab: Prefab;
}

function style(pool: string, colour: string, size = 20): Style {
  class FloatingNumber extends Component {
    protected override onLoad() {
      this.node.need(GlyphText).setup({ size, bold: true, outline: 1.5, color: colour });
    }
  }
  return { pool, prefab: prefab(`prefab/value${pool}`, layout({ name: pool }), FloatingNumber) };
}

const struck = style('130-141', '#ff5b45');
const blast = style('150-161', '#ffb02e', 24);
const rebound = style('170-181', '#d58bff');
const healed = style('190-201', '#6fe06a');
const lost = style('210-221', '#ff8d7c');
const mana = style('230-241', '#6fb4ff');

interface Word {
  start: number;
  time: number;
  name?: string;
}

const WORDS = new Map<number, Word>([
  [ACTOR_EFFECT.E_ROLE_POISONING_RED, { start: 360, time: 200, name: 'hongdu' }],
  [ACTOR_EFFECT.E_ROLE_POISONING_GRE, { start: 370, time: 200, name: 'lvdu' }],
  [ACTOR_EFFECT.E_ROLE_ALIVE, { start: 380, time: 200 }],
  [ACTOR_EFFECT.E_ROLE_LULL, { start: 390, time: 80, name: 'mabi' }],
]);

const STYLES = new Map<number, Style>([
  [SM.STRUCK_BLAST, blast],
  [SM.HEROGROUPATTACK, blast],
  [SM.REBOUND, rebound],
  [ACTOR_EFFECT.E_ROLE_CHANGE_HP, lost],
  [ACTOR_EFFECT.E_ROLE_CHANGE_MP, mana],
]);

const HIGHEST = 100;

function playWord({ start, time, name }: Word, { node, parts }: ObjectRole) {
  const ani = Animationmodule.playframe({
    root: node,
    path: 'Animation/goneWord/',
    start,
    end: start + 4,
    time,
    loop: false,
    position: { x: 25, y: -parts.sp.height / 2 },
  });
  if (ani && name) ani.name = name;
}

/** Moves the number up and fades it out. */
function rise(number: Node, pool: string) {
  const { y } = number;
  tween(number)
    .tag(1)
    .to(0.3, { scale: 1, y: y + 60 })
    .to(0.4, { scale: 0.8 })
    .start();
  tween(number)
    .tag(1)
    .to(0.3, { opacity: 255 }, { easing: 'cubicInOut' })
    .to(0.41, { opacity: 0 }, { easing: 'quartIn' })
    .call(() => nodeMgr.putNode(number, pool))
    .start();
}

/** Plays a floating number or a status word over an actor. `over` returns the node that holds numbers. */
export function showvaule(actor: ObjectRole, over: () => Node, kind: number, change = 0) {
  if (actor.type === OBJECT_Type.NPC) return;
  const word = WORDS.get(kind);
  if (word) return playWord(word, actor);
  const { pool, prefab } = kind === SM.NPCHSPELLCHANGED ? (change > 0 ? healed : lost) : (STYLES.get(kind) ?? struck);
  const number = nodeMgr.getNode(prefab, over(), pool);
  if (!number) return;
  number.need(GlyphText).text = `${change > 0 ? '+' : '-'}${Math.abs(change)}`;
  number.opacity = 50;
  number.scale = 0.8;
  number.setPosition(0, Math.min(HIGHEST, actor.parts.sp.height));
  rise(number, pool);
}
