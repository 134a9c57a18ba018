import { OBJECT_Type } from '../../defs/enums';
import { ACTOR_EFFECT, SM } from '../../defs/ids';
import type { LetterSpec } from '../../engine/text/letters';
import { TextTag } from '../../engine/text/tag';
import { tween } from '../../engine/time/tween';
import { Animationmodule } from '../../res/animation/animation-module';
import type { ObjectRole } from '../actors/object-role';
import { tagLayer } from '../map/map-layers';

interface Style {
  name: string;
  spec: LetterSpec;
}

const style = (name: string, color: string, size = 20): Style => ({
  name,
  spec: { size, bold: true, outline: 1.5, color },
});

const struck = style('value130', '#ff5b45');
const blast = style('value150', '#ffb02e', 24);
const rebound = style('value170', '#d58bff');
const healed = style('value190', '#6fe06a');
const lost = style('value210', '#ff8d7c');
const mana = style('value230', '#6fb4ff');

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

function styleOf(kind: number, change: number) {
  if (kind === SM.NPCHSPELLCHANGED) return change > 0 ? healed : lost;
  return STYLES.get(kind) ?? struck;
}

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
function rise(number: TextTag, done: () => void) {
  const { y } = number;
  tween(number)
    .to(0.3, { scale: 1, y: y + 60 })
    .to(0.4, { scale: 0.8 })
    .start();
  tween(number)
    .to(0.3, { opacity: 255 }, { easing: 'cubicInOut' })
    .to(0.41, { opacity: 0 }, { easing: 'quartIn' })
    .call(done)
    .start();
}

/** Plays a floating number or a status word over an actor. `numbers` holds the numbers on the screen. */
export function showvaule(actor: ObjectRole, numbers: Set<TextTag>, kind: number, change = 0) {
  if (actor.type === OBJECT_Type.NPC) return;
  const word = WORDS.get(kind);
  if (word) return playWord(word, actor);
  const { name, spec } = styleOf(kind, change);
  const number = new TextTag(name);
  number.setup(spec);
  number.color = spec.color ?? 0xffffff;
  number.text = `${change > 0 ? '+' : '-'}${Math.abs(change)}`;
  number.opacity = 50;
  number.scale = 0.8;
  number.setPosition(0, Math.min(HIGHEST, actor.parts.sp.height));
  number.enter(tagLayer('roleValueLayer'), actor.node);
  numbers.add(number);
  rise(number, () => {
    number.leave();
    numbers.delete(number);
  });
}
