import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import { EventMgr } from '../../engine/event-bus';
import { directionIn } from '../../net/words';
import { weaponAttackSound } from '../../res/sound/sounds';
import { PLAYER_ACTION, WALK } from '../actors/actor-fields';
import type { ActorRecord } from '../actors/actor-record';
import { ObjectRole } from '../actors/object-role';
import { type Action, ROW, setRow } from './action';
import { bigHit, hit, SPECIAL_HITS, skillHit, spell } from './blows';
import { digDown, digUp } from './digging';
import { backstep, charge, step, turn } from './steps';
import { burst, death, revive, skeleton, struck } from './wounds';

const reskin: Action = ({ actor, record }) => {
  const oldLook = actor.data?.fea?.buffer;
  const newLook = record.fea?.buffer;
  if (!newLook) return;
  const isSame = oldLook?.length === newLook.length && newLook.every((byte, i) => byte === oldLook[i]);
  if (isSame) return;
  setRow(actor, ROW.stand);
  actor.updateskin({ record, endEvent: actor.call_str });
};

const sit: Action = ({ actor, dir }) => actor.changestate(PLAYER_ACTION.SIT, dir, { endEvent: 'play_by_stand' });

const all = (idents: readonly number[], action: Action) => idents.map((ident) => [ident, action] as const);
const { HIT60, HIT61, HIT62, CRSHIT, HIT43, HIT101, HIT102, HIT103, FLYAXE } = SM;

const actions = new Map<number, Action>([
  [SM.BACKSTEP, backstep],
  ...all([SM.TURN, SM.SPACEMOVE_SHOW], turn),
  ...all([SM.RUSH, SM.RUSHKUNG], charge),
  ...all([SM.WALK, SM.HIT100], step(WALK, 1)),
  ...all([SM.RUN, SM.HORSERUN], step(PLAYER_ACTION.RUN, 2)),
  [SM.POWERHIT, skillHit(5, 7)],
  [SM.LONGHIT, skillHit(13, 12)],
  [SM.WIDEHIT, skillHit(23, 25)],
  [SM.FIREHIT, skillHit(24, 26)],
  [SM.HIT66, skillHit(43, 95)],
  [SM.TWNHIT, skillHit(38, 43)],
  [SM.SWORDHIT, skillHit(53, 76)],
  [SM.HEAVYHIT, ({ actor, dir }) => actor.changestate(PLAYER_ACTION.HEAVY_HIT, dir, { endEvent: 'play_by_mining' })],
  ...all([...SPECIAL_HITS, HIT60, HIT61, HIT62, CRSHIT, HIT43, HIT101, HIT102, HIT103, FLYAXE], hit),
  [SM.BIGHIT, bigHit],
  [SM.STRUCK, struck],
  ...all([SM.STRUCK_BLAST, SM.HEROGROUPATTACK, SM.REBOUND], burst),
  ...all([SM.DEATH, SM.NOWDEATH], death),
  [SM.FEATURECHANGED, reskin],
  [SM.DIGUP, digUp],
  [SM.DIGDOWN, digDown],
  ...all([SM.BUTCH, SM.SITDOWN], sit),
  [SM.SKELETON, skeleton],
  [SM.ALIVE, revive],
  [SM.SPELL, spell],
]);

/** Changes an actor's name and registers own pets, which carry their owner's name. */
function rename(actor: ObjectRole, name: string) {
  // Movement messages repeat the name; an unchanged one must not reset a later colour.
  if (name !== actor.labels?.cur_name) actor.labels?.changename(name);
  const { own } = ObjectRole;
  if (!actor.OwnerID || !own) return;
  const { g_RoleNameOnly, g_babyList } = Config;
  const ownName = own.labels?.text;
  const isPet = (g_RoleNameOnly && name.includes(g_RoleNameOnly)) || (ownName && name.includes(`${ownName}的宝宝`));
  if (!isPet) return;
  if (!g_babyList.includes(actor.id)) g_babyList.push(actor.id);
  EventMgr.raiseEvent('show_petBtn');
}

/** Applies a server action to an existing actor. */
export function changeState(actor: ObjectRole, record: ActorRecord, number?: number) {
  if (record.level !== undefined) {
    if (actor.level !== record.level) actor.labels?.addJobAndLevel(record.level);
    actor.level = record.level;
  }
  if (record.fea) actor.boisZmuCount = record.fea.buffer[14] || 1;
  if (actor.is_die && record.ident !== SM.ALIVE && record.ident !== SM.SKELETON) {
    // A corpse keeps its picture, but the new look is stored.
    if (record.ident === SM.FEATURECHANGED) actor.syndata(record);
    return;
  }
  // This comes first, because the name of a dead actor can't be changed.
  if (record.ident === SM.ALIVE) actor.is_die = false;
  if (record.str) rename(actor, record.str);
  const { humLook } = actor;
  if (humLook) weaponAttackSound(record.ident, humLook.wWeapon, humLook.btGender, humLook.wDress);
  actions.get(record.ident)?.({ actor, record, dir: directionIn(record.series), look: actor.monLook, number });
}
