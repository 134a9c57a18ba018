import { Config } from '../defs/config';
import { ObjectRole } from '../world/actors/object-role';
import { reverse8dis } from '../world/map/directions';
import { heartbeat } from '../world/registry/heartbeat';
import { player, REQUEST } from './player';

const WALKS = 1;

/** Makes the next blow that of a skill, or a plain one for effect 0. */
const arm = (effect: number) => {
  player.atttype = effect;
  if (effect) player.skillList.push(effect);
};

/** What each answer about a warrior's skill switches on or off. */
const armings = new Map<string, () => void>([
  ['+WID!', () => (player.is_open_by = true)],
  ['+UWID!', () => (player.is_open_by = false)],
  ['+LNG!', () => (player.is_open_cs = true)],
  ['+ULNG!', () => (player.is_open_cs = false)],
  ['+FIR!', () => arm(24)],
  ['+KTZ!', () => arm(43)],
  ['+SWO!', () => arm(53)],
  ['+TWN!', () => arm(38)],
  [
    '+UFIR!',
    () => {
      arm(0);
      player.skillList = player.skillList.filter((effect) => effect !== 24);
    },
  ],
  ['+UKTZ!', () => arm(0)],
  ['+USWO!', () => arm(0)],
  ['+UTWN!', () => arm(0)],
]);
/** Answers after which the server waits for a blow. */
const BLOWS = /^\+U?(FIR|KTZ|SWO)!$/;

function refuseBlow() {
  const { own } = ObjectRole;
  Config.chaseing = false;
  Config.attackerID = 0;
  player.use_attack = false;
  player.use_skill = false;
  heartbeat.play_count = 0;
  if (!own) return;
  own.trans_count = 0;
  const back = reverse8dis(own.cur_dir ?? -1);
  if (Config.autohookstate && back !== undefined) player.contiunemove(back, WALKS);
}

/**
 * Handles the server's answer to the player's last action. A refused step needs nothing here: a correction of the
 * position follows.
 */
export function sendresult(reply: string) {
  const { controltype } = player;
  if (reply === '+GOOD!') {
    player.move_call_result = true;
    if (controltype === REQUEST.STEP) Config.g_boMagicGood = false;
  }
  if (reply === '+FAIL!' && controltype === REQUEST.SPELL) {
    player.use_skill = false;
    // The refused spell may have been a charge. No other message would end that.
    player.settle();
  }
  if (reply === '+FAIL!' && controltype === REQUEST.BLOW) refuseBlow();
  if (reply === '+PWR!') arm(5);
  const arming = armings.get(reply);
  if (!arming) return;
  arming();
  if (BLOWS.test(reply)) player.controltype = REQUEST.BLOW;
  player.move_call_result = true;
}
