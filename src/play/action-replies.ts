import { Config } from '../defs/config';
import { ObjectRole } from '../world/actors/object-role';
import { reverse8dis } from '../world/map/directions';
import { heartbeat } from '../world/registry/heartbeat';
import { player, REQUEST } from './player';

const WALKS = 1;
/** Effect of the blow with fire. */
const FIRE = 24;

/** Arms a skill for a blow. Skills that were armed earlier are used first. */
function arm(effect: number) {
  player.atttype = effect;
  player.skillList.push(effect);
}

/** Makes the next blow a plain one if `skillList` is empty. */
function disarm() {
  player.atttype = 0;
}

/** What each answer about a warrior's skill switches on or off. */
const armings = new Map<string, () => void>([
  ['+WID!', () => (player.is_open_by = true)],
  ['+UWID!', () => (player.is_open_by = false)],
  ['+LNG!', () => (player.is_open_cs = true)],
  ['+ULNG!', () => (player.is_open_cs = false)],
  ['+FIR!', () => arm(FIRE)],
  ['+KTZ!', () => arm(43)],
  ['+SWO!', () => arm(53)],
  ['+TWN!', () => arm(38)],
  [
    '+UFIR!',
    () => {
      disarm();
      player.skillList = player.skillList.filter((effect) => effect !== FIRE);
    },
  ],
  ['+UKTZ!', disarm],
  ['+USWO!', disarm],
  ['+UTWN!', disarm],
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
    player.letActAgain();
  }
  if (reply === '+FAIL!' && controltype === REQUEST.BLOW) refuseBlow();
  if (reply === '+PWR!') arm(5);
  const arming = armings.get(reply);
  if (!arming) return;
  arming();
  if (BLOWS.test(reply)) player.controltype = REQUEST.BLOW;
  player.move_call_result = true;
}
