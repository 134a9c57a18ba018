import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import { TMonFeature } from '../../defs/records/actor';
import { boundLater } from '../../engine/bind';
import { lastLine } from '../../res/rules/texts';
import { ObjectRole } from '../actors/object-role';
import { type Cell, distance } from '../map/directions';
import { checkAttackDirObjOnRange } from '../map/grid';
import { monsterCheck } from './monster-filter';
import { object_list } from './object-list';

/** Rules of other folders that exclude targets; they are bound at the start. */
export const targetRules = boundLater('targetRules', {
  /** Whether hunting leaves this actor alone, because no way leads to him. */
  isUnreachable: (_id: number): boolean => false,
  /** Names of the members of the player's group. */
  team: (): readonly string[] => [],
});

/** Monsters in human shape. They have the look of players, and count as such. */
const HUMAN_MONSTER_RACE = 150;
/** Monsters that only decorate the map. */
const DECORATION_APPEARANCES = [0, 71];

/** Appearance of a monster or an NPC. */
const appearanceOf = ({ data }: ObjectRole) => (data?.fea ? TMonFeature.read(data.fea.buffer).wAppr : 0);
/** An actor's name with guild and titles, as its label shows it. */
const nameOf = (actor: ObjectRole) => actor.labels?.text ?? '';

/** Name without guild and title. */
export const getPureName = (actor: ObjectRole) => lastLine(nameOf(actor));

/** The own name; empty while the player is not in the world. */
export const ownName = () => (ObjectRole.own ? getPureName(ObjectRole.own) : '');

/** In a companion's title, this follows the player's name. For spouses, masters and pupils the attack mode decides. */
const COMPANION_TITLE = /^的(?!老公|老婆|师傅|徒弟)/;

/** Whether an actor's name says that he belongs to a player: "骷髅(青云)", or a line such as "青云的宝宝". */
function isCompanionOf(player: string, actor: ObjectRole) {
  const name = nameOf(actor);
  const isTitle = (line: string) => line.startsWith(player) && COMPANION_TITLE.test(line.slice(player.length));
  return player !== '' && (name.includes(`(${player})`) || name.split('\n').some(isTitle));
}

/** Conditions that all searches for a target share. */
function isCandidate(actor: ObjectRole, type: number) {
  const name = nameOf(actor);
  if (actor.isMe || actor.is_die || !name || isCompanionOf(ownName(), actor) || actor.OwnerID) return false;
  // Monsters in human shape have the type of players. Every search finds them.
  if (actor.type !== type && actor.playerLook?.wRace !== HUMAN_MONSTER_RACE) return false;
  if (actor.type === OBJECT_Type.MONSTER && DECORATION_APPEARANCES.includes(appearanceOf(actor))) return false;
  return !targetRules.isUnreachable(actor.id);
}

/** Whether the player may attack this actor without having chosen it: no pets, and nothing that hunting leaves alone. */
function isAutoTarget(actor: ObjectRole, type: number) {
  const name = nameOf(actor);
  // Its owner's name stands in parentheses.
  const isPet = name.includes('(');
  if (isPet || !isCandidate(actor, type)) return false;
  // A title stands above the name.
  const monsterName = name.includes('\n') ? (name.split(/[\n/]/)[1] ?? '') : name;
  return !Config.autohookstate || !monsterCheck(monsterName);
}

/** The nearest actor within `range` cells that the player may attack without having chosen a target. */
export function findlateobject(cell: Cell, range: number, type: number = OBJECT_Type.MONSTER): ObjectRole | null {
  let nearestDistance = range;
  let nearest: ObjectRole | null = null;
  for (const actor of object_list) {
    if (actor.labels?.curBlood === 0 || !isAutoTarget(actor, type)) continue;
    const actorDistance = Math.floor(distance(cell, actor.grid));
    if (actorDistance > nearestDistance) continue;
    nearestDistance = actorDistance;
    nearest = actor;
  }
  return nearest;
}

/** The first target straight ahead of an actor. For blows without a chosen target. */
export function getStormObject(
  actor: ObjectRole,
  cell: Cell,
  range: number,
  type: number = OBJECT_Type.MONSTER,
): ObjectRole | null {
  const dir = actor.cur_dir ?? 0;
  const isAhead = (other: ObjectRole) => checkAttackDirObjOnRange(dir, cell, other.grid, range);
  return object_list.find((other) => isAhead(other) && isAutoTarget(other, type)) ?? null;
}

// ---- cycling through the targets

/** Name of a player's guild, without his rank in it. */
const guildNameOf = ({ guildName }: ObjectRole) => guildName.slice(0, Math.max(0, guildName.indexOf('[')));

/** Players whom each attack mode spares. The modes are peace, spouses, master and pupil, team, and guild. */
const SPARED_BY_ATTACK_MODE = new Map<string, (actor: ObjectRole, own: ObjectRole) => boolean>([
  ['[和平攻击]', () => true],
  ['[夫妻攻击]', (actor, own) => hasBondTitle(actor, own, ['的老公', '的老婆'])],
  ['[师徒攻击]', (actor, own) => hasBondTitle(actor, own, ['的师傅', '的徒弟'])],
  [
    '[组队攻击]',
    (actor) => targetRules.team().some((name) => getPureName(actor) === name || isCompanionOf(name, actor)),
  ],
  ['[行会攻击]', (actor, own) => guildNameOf(own) !== '' && guildNameOf(own) === guildNameOf(actor)],
]);

/** Whether an actor's title says that he is the spouse, master or pupil of the player. */
const hasBondTitle = ({ labels }: ObjectRole, own: ObjectRole, bonds: readonly string[]) =>
  bonds.some((bond) => labels?.cur_name.includes(getPureName(own) + bond));

/** Whether the player can lock this actor by switching from target to target: no own pets, nobody whom he spares. */
function isCycleTarget(actor: ObjectRole, own: ObjectRole, type: number) {
  if (Config.g_babyList.includes(actor.id) || !isCandidate(actor, type)) return false;
  // Only names with a title after two backslashes are compared with the monsters that hunting leaves alone.
  const [name, ...titles] = actor.labels?.cur_name.split('\\\\') ?? [];
  if (Config.autohookstate && name && titles.length > 0 && monsterCheck(name)) return false;
  return actor.type !== OBJECT_Type.PLAYER || !SPARED_BY_ATTACK_MODE.get(Config.G_att_type)?.(actor, own);
}

/** Index of the next target in the cycle. */
let lock_idx = 0;

/** When the player next switches his target, he begins again with the nearest one. */
export const resetLockID = () => {
  lock_idx = 0;
};

/** Returns the next target at each call, from the nearest to the farthest, so that the player can switch through them. */
export function findlateobject1(cell: Cell, range: number, type: number = OBJECT_Type.MONSTER): ObjectRole | null {
  const { own } = ObjectRole;
  if (!own) return null;
  const targets = object_list
    .filter((actor) => Math.floor(distance(cell, actor.grid)) <= range && isCycleTarget(actor, own, type))
    .sort((a, b) => distance(own.grid, a.grid) - distance(own.grid, b.grid));
  if (lock_idx >= targets.length) lock_idx = 0;
  const nextTarget = targets[lock_idx] ?? null;
  if (nextTarget) lock_idx += 1;
  return nextTarget;
}
