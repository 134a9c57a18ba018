import { Config } from '../defs/config';
import { EFFECT } from '../defs/skill-numbers';
import { ObjectRole } from '../world/actors/object-role';
import { reverse8dis } from '../world/map/directions';
import { heartbeat } from '../world/registry/heartbeat';
import { player, REQUEST_KIND, WALK_CELLS } from './player';

/** Arms a skill for a blow. Skills that were armed earlier are used first. */
function armSkill(effect: number) {
  player.atttype = effect;
  if (!player.skillList.includes(effect)) player.skillList.push(effect);
}

/** Makes the next blow a plain one, unless other skills are still armed (`player.skillList`). */
function disarmSkill(effect: number) {
  player.atttype = 0;
  player.skillList = player.skillList.filter((armedEffect) => armedEffect !== effect);
}

/** What the server's answers about a warrior's skills switch on or, with a "U" in front, off. */
const skillReplies = new Map<string, () => void>([
  // The wide blow.
  ['+WID!', () => (player.is_open_by = true)],
  ['+UWID!', () => (player.is_open_by = false)],
  // The thrust.
  ['+LNG!', () => (player.is_open_cs = true)],
  ['+ULNG!', () => (player.is_open_cs = false)],
  // Skills for a single blow.
  ['+FIR!', () => armSkill(EFFECT.FIRE_BLOW)],
  ['+KTZ!', () => armSkill(EFFECT.SKY_BLOW)],
  ['+SWO!', () => armSkill(EFFECT.SUN_BLOW)],
  ['+TWN!', () => armSkill(EFFECT.DRAGON_BLOW)],
  ['+UFIR!', () => disarmSkill(EFFECT.FIRE_BLOW)],
  ['+UKTZ!', () => disarmSkill(EFFECT.SKY_BLOW)],
  ['+USWO!', () => disarmSkill(EFFECT.SUN_BLOW)],
  ['+UTWN!', () => disarmSkill(EFFECT.DRAGON_BLOW)],
]);
/** Answers after which the server waits for a blow. */
const BLOW_REPLIES = /^\+U?(FIR|KTZ|SWO)!$/;

/** Ends the fight, because the server has refused a blow. During automatic hunting, the player also takes a step back. */
function onBlowRefused() {
  const { own } = ObjectRole;
  Config.chaseing = false;
  Config.attackerID = 0;
  player.use_attack = false;
  player.use_skill = false;
  // Two counters time the drawing of a step. The next one glides from its beginning.
  heartbeat.play_count = 0;
  if (!own) return;
  own.trans_count = 0;
  const oppositeDir = reverse8dis(own.cur_dir ?? -1);
  if (Config.autohookstate && oppositeDir !== undefined) player.contiunemove(oppositeDir, WALK_CELLS);
}

/**
 * Handles the server's answer to the player's last action. A refused step needs nothing here: a correction of the
 * position follows.
 */
export function sendresult(reply: string) {
  const { controltype } = player;
  if (reply === '+GOOD!') {
    player.move_call_result = true;
    // After a step, the assistant doesn't go on repeating the last spell.
    if (controltype === REQUEST_KIND.STEP) Config.g_boMagicGood = false;
  }
  if (reply === '+FAIL!' && controltype === REQUEST_KIND.SPELL) {
    player.use_skill = false;
    // The refused spell may have been a charge. No other message would end that.
    player.allowNextAction();
  }
  if (reply === '+FAIL!' && controltype === REQUEST_KIND.BLOW) onBlowRefused();
  if (reply === '+PWR!') armSkill(EFFECT.POWER_BLOW);
  const applyReply = skillReplies.get(reply);
  if (!applyReply) return;
  applyReply();
  if (BLOW_REPLIES.test(reply)) player.controltype = REQUEST_KIND.BLOW;
  player.move_call_result = true;
}
