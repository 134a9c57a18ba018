import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import type { THumFeature, TMonFeature } from '../../defs/records/actor';
import type { LayerFrames, Look } from '../looks/frames';
import { rulebymon } from '../looks/monster-looks';
import { CUSTOM_RACE, NPC_RACE } from '../looks/monster-models';
import * as looks from '../looks/player-looks';
import { getDiyNpcData, ruleByDiyMon, ruleByDiyNpc } from '../looks/server-looks';
import { GUARD } from './actor-fields';

/** Frames of each layer of a player; undefined for a layer that the look lacks. */
export interface Dress {
  body?: LayerFrames | undefined;
  hair?: LayerFrames | undefined;
  weapon?: LayerFrames | undefined;
  shield?: LayerFrames | undefined;
  horse?: LayerFrames | undefined;
  wing?: LayerFrames | undefined;
  weaponEffect?: LayerFrames | undefined;
  shieldEffect?: LayerFrames | undefined;
  /** Plays the looping body effect around the player. */
  hasBodyEffect: boolean;
}

const BODY_EFFECT_WING = 50;
const HORSE_SLOT = 15;
const NO_HAT = 255;
/** Number of empty frames at the end of the war-mode stand, during which its last picture stays. */
const GUARD_HOLD = 5;

/** Simple clothes and weapons by job, when server and settings enable them. */
function simpleLooks() {
  const { g_ClientConfig: server, GlobalCfglist: wanted } = Config;
  const { boClothesSimple, nClothesZ, nClothesF, nClothesD, boWeaponSimple, nWeaponZ, nWeaponF, nWeaponD } = server;
  return {
    simpleClothes: wanted.humsimple && boClothesSimple ? [nClothesZ, nClothesF, nClothesD] : null,
    simpleWeapons: wanted.weaponsimple && boWeaponSimple ? [nWeaponZ, nWeaponF, nWeaponD] : null,
  };
}

function ownHorse(look: THumFeature, isOwn: boolean): looks.OwnHorse | undefined {
  const horse = isOwn && Config.g_UserItemList[HORSE_SLOT];
  return horse ? { Reserved: horse.s.Reserved, btGender: look.btGender } : undefined;
}

/** Builds the frames of all layers of a player for one action and direction. */
export function dressPlayer(look: THumFeature, state: number, dir: number, isOwn: boolean): Dress {
  const { g_pak_list: paks, g_ClientConfig: server } = Config;
  const { btGender, btJob, btHair, btHat, btHorseType } = look;
  const rides = btHorseType > 0;
  const { simpleClothes, simpleWeapons } = simpleLooks();
  const ofJob = (numbers: readonly (number | undefined)[] | null) => {
    const number = numbers?.[btJob];
    return number === undefined ? undefined : 2 * number;
  };
  const framesOf = (found: Look | undefined) => looks.playerFrames(Config.obj_config, found, state, dir);

  const simpleDress = look.wDress ? ofJob(simpleClothes) : undefined;
  const dress = simpleDress === undefined ? look.wDress : simpleDress + btGender;
  const simpleWeapon = look.wWeapon ? ofJob(simpleWeapons) : undefined;
  const weapon = simpleWeapon ?? look.wWeapon;

  const bodyLook = rides ? looks.rulebydressforhores(dress, 0, ownHorse(look, isOwn)) : looks.rulebydress(dress);
  const body = framesOf(bodyLook);
  if (body && !rides && state === GUARD) body.frames.push(...Array.from({ length: GUARD_HOLD }, () => ''));
  const hairLook =
    btHat === NO_HAT ? looks.rulebyhair(btHair, btGender, btHorseType) : looks.rulebyhat(btHat, btGender);
  const hair = framesOf(hairLook);
  // Riders take hair and hat from the horse-hair pack.
  if (hair && rides) hair.file = 'l-hairhorse';

  const showsEffects = !simpleClothes && !server.boHideHumEffect;
  const wingType = showsEffects ? look.wDressEffType : 0;
  const hasBodyEffect = wingType === BODY_EFFECT_WING;
  const dressEffect =
    simpleClothes || rides ? undefined : looks.DreesEffect(paks, look.nDressEffectIndex, look.wDressEffectOffSet);
  const wing = wingType > 0 && !hasBodyEffect ? looks.rulebywing(wingType, btGender) : undefined;

  const { nWeaponEffectIndex, wWeaponEffectOffSet, nShieldEffectIndex, wShieldEffectOffSet } = look;
  const hasWeaponEffect = nWeaponEffectIndex !== 0 && nWeaponEffectIndex !== 65535 && !server.boHideWeaponEffect;
  return {
    body,
    hair,
    weapon: rides || weapon < 2 ? undefined : framesOf(looks.rulebyWeapon(weapon, btGender)),
    shield: rides || simpleWeapons || look.wShield < 2 ? undefined : framesOf(looks.rulebyShield(look.wShield)),
    horse: rides ? framesOf(looks.rulebyhores(btHorseType)) : undefined,
    wing: framesOf(dressEffect ?? wing),
    weaponEffect:
      rides || simpleWeapons || !hasWeaponEffect
        ? undefined
        : framesOf(looks.rulebyweaponeeffect(paks, nWeaponEffectIndex, wWeaponEffectOffSet, btGender)),
    shieldEffect:
      simpleWeapons || nShieldEffectIndex <= 0
        ? undefined
        : framesOf(looks.rulebyShieldEffect(paks, nShieldEffectIndex, wShieldEffectOffSet)),
    hasBodyEffect,
  };
}

const WALL = 98;
const GATE = 99;
/** Appearance that keeps the previous body frames. */
const KEEPS_BODY = 999;

export const isCastleGate = (look: TMonFeature | null) => look?.wRaceImg === GATE && look.wAppr === 900;

/** NPCs that always stand in direction 0. */
export const isStill = (look: TMonFeature) => look.wRaceImg === NPC_RACE && look.wAppr >= 91 && look.wAppr <= 100;

interface MonsterPose {
  type: OBJECT_Type;
  state: number;
  dir: number;
  /** Damage of a wall. */
  series: number;
  /** Action row of a custom monster. */
  row: number;
}

/** Builds the body frames of a monster or an NPC; undefined keeps the old ones. */
export function dressMonster(look: TMonFeature, pose: MonsterPose): LayerFrames | undefined {
  const { g_ClientConfig: server, GlobalCfglist, g_pak_list: paks, obj_config } = Config;
  const { wRaceImg: race } = look;
  const isCastle = race === WALL || race === GATE || (look.wAppr >= 900 && look.wAppr <= 903);
  const isSimple = GlobalCfglist.monsimple && server.boMonSimple === 1 && pose.type === OBJECT_Type.MONSTER;
  const appearance = isSimple && !isCastle ? (server.nMonAppr ?? look.wAppr) : look.wAppr;
  if (appearance === KEEPS_BODY) return undefined;

  const { state, dir, series, row } = pose;
  if (race === CUSTOM_RACE && pose.type === OBJECT_Type.MONSTER) {
    const monster = Config.g_diymonsterlist.find(({ MonAppr }) => MonAppr === appearance);
    if (monster) return ruleByDiyMon(paks, monster, row, dir);
    // A simple look is missing in the server's list, since it is a built-in one.
    if (!isSimple) return undefined;
  }
  const npc = race === NPC_RACE ? getDiyNpcData(Config.g_DiyNPCList, appearance) : undefined;
  if (npc) return ruleByDiyNpc(paks, npc, state, dir);
  return rulebymon(obj_config, race, appearance, state, dir, race === WALL ? series : 0);
}
