import { CM, SM } from '../../src/defs/ids';
import { TCharDesc } from '../../src/defs/provisional/bodies';
import { packet } from '../../src/net/message';
import { _HIWORD, _LOWORD, _MAKELONG, _MAKEWORD } from '../../src/net/words';
import { type Cell, canStand } from '../data/maps';
import type { Actor } from './actor';
import type { Character } from './character';
import { Creature } from './creature';
import { ahead, distance } from './directions';
import { hurt } from './fighting';
import { scatter } from './places';
import type { Realm } from './realm';
import { type Skill, skills } from './skills.data';
import type { WorldAnswers } from './world-answers';

const LEVEL = 3;
const REACH = 12;
/** The magic id shares its field with the skill's attribute. */
const ID_BITS = 0x1fff;
/** How a spell shows where it strikes. */
const FLIES = 1;
const APPEARS = 2;
const ARMED_FOR = 10_000;
const SHIELD_LASTS = 30_000;

interface Cast extends Cell {
  realm: Realm;
  caster: Character;
  skill: Skill;
  target: Actor | undefined;
}

type Replies = readonly [on: string, off: string];

/** Skills that are switched: the answers tell whether the next blows have them. */
const switches = new Map<number, Replies>([
  [12, ['+LNG!', '+ULNG!']],
  [25, ['+WID!', '+UWID!']],
]);

/** Skills that serve for one blow, which must come soon. */
const charges = new Map<number, Replies>([
  [26, ['+FIR!', '+UFIR!']],
  [43, ['+TWN!', '+UTWN!']],
  [76, ['+SWO!', '+USWO!']],
]);

function arm({ realm, caster, skill: { id } }: Cast, [on, off]: Replies, once: boolean) {
  if (!once && caster.armed.delete(id)) return caster.player?.reply(off);
  caster.armed.add(id);
  caster.player?.reply(on);
  if (!once) return;
  realm.after(ARMED_FOR, () => {
    if (caster.armed.delete(id)) caster.player?.reply(off);
  });
}

/** Runs up to three cells in a direction, which travels in the place of x. */
function charge({ realm, caster, x }: Cast) {
  caster.dir = x & 7;
  for (let i = 0; i < 3; i++) {
    const cell = ahead(caster, caster.dir);
    if (!realm.isFree(caster.map, cell)) break;
    Object.assign(caster, cell);
    realm.tellAll(caster, caster.appearance(SM.RUSH));
  }
  caster.send(packet(SM.RUSHKUNG_STOP, { record: caster.id }));
  realm.lookAround(caster);
}

/** Pushes creatures around the caster two cells away. */
function repel({ realm, caster }: Cast) {
  for (const other of realm.on(caster.map)) {
    if (!(other instanceof Creature) || other.dead || distance(caster, other) !== 1) continue;
    const cell = { x: 2 * other.x - caster.x, y: 2 * other.y - caster.y };
    if (!realm.isFree(other.map, cell)) continue;
    Object.assign(other, cell);
    realm.tell(other, other.appearance(SM.BACKSTEP));
  }
}

function shield({ realm, caster }: Cast) {
  caster.shielded = true;
  realm.tellAll(caster, caster.health());
  realm.after(SHIELD_LASTS, () => {
    caster.shielded = false;
    realm.tellAll(caster, caster.health());
  });
}

const special = new Map<number, (cast: Cast) => void>([
  [8, repel],
  [21, ({ realm, caster }) => scatter(realm, caster)],
  [27, charge],
  [31, shield],
]);

function strike({ realm, caster, skill, target, x, y }: Cast) {
  const { power = 0, around = 0 } = skill;
  const middle = target ?? { x, y };
  for (const other of [...realm.on(caster.map)]) {
    if (other.dead || distance(other, middle) > around) continue;
    if (power > 0 && other instanceof Creature) hurt(caster, other, power + Math.floor(caster.level / 2));
    if (power < 0 && realm.isPlayer(other)) {
      other.hp = Math.min(other.maxHp, other.hp - power);
      realm.tellAll(other, other.health());
    }
  }
}

function cast(made: Cast) {
  const { realm, caster, skill, target, x, y } = made;
  const place = { record: caster.id, param: x, tag: y };
  realm.tell(caster, packet(SM.SPELL, { ...place, series: skill.effect, text: String(_MAKELONG(skill.id, LEVEL)) }));
  const kind = skill.flies ? FLIES : APPEARS;
  const bytes = TCharDesc.write({ feature: 2 * LEVEL, status: target?.id ?? 0 });
  realm.tellAll(caster, packet(SM.MAGICFIRE, { ...place, series: _MAKEWORD(kind, skill.effect), bytes }));
  const own = special.get(skill.id);
  if (own) own(made);
  else strike(made);
}

export const magicAnswers: WorldAnswers = {
  [CM.SPELL]: (realm, caster, { record, param, tag, series }, refused) => {
    const id = tag & ID_BITS;
    const skill = skills.find((one) => one.id === id && one.job === caster.role.job);
    const goal = { x: _LOWORD(record), y: _HIWORD(record) };
    const target = realm.actors.get(_MAKELONG(param, series));
    const near = target?.map === caster.map && distance(caster, target) <= REACH ? target : undefined;
    if (!skill || refused || caster.dead || caster.mp < skill.cost) {
      caster.player?.reply('+FAIL!');
      return caster.send(packet(SM.MAGICFIRE_FAIL, { record: caster.id }));
    }
    caster.mp -= skill.cost;
    const made = { realm, caster, skill, target: near, ...goal };
    const [switched, charged] = [switches.get(skill.id), charges.get(skill.id)];
    if (switched) return arm(made, switched, false);
    if (charged) return arm(made, charged, true);
    caster.player?.reply('+GOOD!');
    const inReach = canStand(caster.map, goal.x, goal.y) && distance(caster, goal) <= REACH;
    // A charge names its direction instead of a cell.
    if (near || inReach || special.has(skill.id)) cast(made);
    caster.send(caster.health());
  },
};
