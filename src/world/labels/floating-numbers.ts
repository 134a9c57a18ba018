import { OBJECT_Type } from '../../defs/enums';
import { ACTOR_EFFECT, SM } from '../../defs/ids';
import type { GlyphTextSpec } from '../../engine/text/glyph-layout';
import { TextTag } from '../../engine/text/tag';
import { tween } from '../../engine/time/tween';
import { Animationmodule } from '../../res/animation/animation-module';
import type { ObjectRole } from '../actors/object-role';
import { tagLayer } from '../map/map-layers';

interface NumberStyle {
  /** Name of the number's tag. */
  name: string;
  spec: GlyphTextSpec;
}

/** Style of the numbers that float over an actor after one kind of change. */
const createStyle = (name: string, color: string, size = 20): NumberStyle => ({
  name,
  spec: { size, bold: true, outline: 1.5, color },
});

const damageStyle = createStyle('value130', '#ff5b45');
const criticalStyle = createStyle('value150', '#ffb02e', 24);
const reboundStyle = createStyle('value170', '#d58bff');
const healStyle = createStyle('value190', '#6fe06a');
const lossStyle = createStyle('value210', '#ff8d7c');
const manaStyle = createStyle('value230', '#6fb4ff');

/** A word such as "poisoned", drawn as a short animation. */
interface StatusWord {
  /** Number of the first frame. */
  start: number;
  frameMs: number;
  /** Name of the animation, by which others can find it. */
  name?: string;
}

const WORD_FRAME_COUNT = 5;

const STATUS_WORDS = new Map<number, StatusWord>([
  [ACTOR_EFFECT.E_ROLE_POISONING_RED, { start: 360, frameMs: 200, name: 'hongdu' }],
  [ACTOR_EFFECT.E_ROLE_POISONING_GRE, { start: 370, frameMs: 200, name: 'lvdu' }],
  [ACTOR_EFFECT.E_ROLE_ALIVE, { start: 380, frameMs: 200 }],
  [ACTOR_EFFECT.E_ROLE_LULL, { start: 390, frameMs: 80, name: 'mabi' }],
]);

const STYLE_BY_KIND = new Map<number, NumberStyle>([
  [SM.STRUCK_BLAST, criticalStyle],
  [SM.HEROGROUPATTACK, criticalStyle],
  [SM.REBOUND, reboundStyle],
  [ACTOR_EFFECT.E_ROLE_CHANGE_HP, lossStyle],
  [ACTOR_EFFECT.E_ROLE_CHANGE_MP, manaStyle],
]);

/** Colour and size of a floating number. `kind` is a message id or an `ACTOR_EFFECT`. */
function styleOf(kind: number, change: number) {
  if (kind === SM.NPCHSPELLCHANGED) return change > 0 ? healStyle : lossStyle;
  return STYLE_BY_KIND.get(kind) ?? damageStyle;
}

/** A number starts at the actor's head, but not higher than this, in pixels. */
const MAX_START_HEIGHT = 100;

/** Plays a word such as "poisoned" over an actor's head. */
function playStatusWord({ start, frameMs, name }: StatusWord, { node, parts }: ObjectRole) {
  const ani = Animationmodule.playframe({
    root: node,
    path: 'Animation/goneWord/',
    start,
    end: start + WORD_FRAME_COUNT - 1,
    time: frameMs,
    loop: false,
    position: { x: 25, y: -parts.sp.height / 2 },
  });
  if (ani && name) ani.name = name;
}

/** Moves a number up and fades it out. */
function animateNumber(numberTag: TextTag, onEnd: () => void) {
  const { y } = numberTag;
  tween(numberTag)
    .to(0.3, { scale: 1, y: y + 60 })
    .to(0.4, { scale: 0.8 })
    .start();
  tween(numberTag)
    .to(0.3, { opacity: 255 }, { easing: 'cubicInOut' })
    .to(0.41, { opacity: 0 }, { easing: 'quartIn' })
    .call(onEnd)
    .start();
}

/**
 * Plays a floating number, such as "-20", or a word, such as "poisoned", over an actor. `kind` is a message id or an
 * `ACTOR_EFFECT`; `numberTags` holds the actor's numbers that are on the screen.
 */
export function showvaule(actor: ObjectRole, numberTags: Set<TextTag>, kind: number, change = 0) {
  if (actor.type === OBJECT_Type.NPC) return;
  const word = STATUS_WORDS.get(kind);
  if (word) return playStatusWord(word, actor);
  const { name, spec } = styleOf(kind, change);
  const numberTag = new TextTag(name);
  numberTag.setup(spec);
  numberTag.color = spec.color ?? 0xffffff;
  numberTag.text = `${change > 0 ? '+' : '-'}${Math.abs(change)}`;
  numberTag.opacity = 50;
  numberTag.scale = 0.8;
  numberTag.setPosition(0, Math.min(MAX_START_HEIGHT, actor.parts.sp.height));
  numberTag.attachTo(tagLayer('roleValueLayer'), actor.node);
  numberTags.add(numberTag);
  animateNumber(numberTag, () => {
    numberTag.detach();
    numberTags.delete(numberTag);
  });
}
