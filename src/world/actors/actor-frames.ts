import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import type { THumFeature, TMonFeature } from '../../defs/records/actor';
import type { LayerFrames, Look } from '../looks/frames';
import { rulebymon } from '../looks/monster-looks';
import { CUSTOM_MONSTER_RACE, NPC_RACE } from '../looks/monster-models';
import * as looks from '../looks/player-looks';
import { getDiyNpcData, ruleByDiyMon, ruleByDiyNpc } from '../looks/server-looks';
import { STATE_GUARD } from './actor-fields';

/** Frames of each layer of a player; undefined for a layer that the look lacks. */
export interface PlayerFrames {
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

const WING_TYPE_BODY_EFFECT = 50;
const HORSE_SLOT = 15;
const NO_HAT = 255;
const NO_WEAPON_EFFECTS = [0, 65535];
/** Weapons and shields with lower numbers have no pictures. */
const FIRST_DRAWN_ITEM = 2;
/** Number of empty frames at the end of the war-mode stand, during which its last picture stays. */
const GUARD_HOLD_FRAMES = 5;

/**
 * Simple clothes and weapons, which players are drawn with instead of their own if server and settings want it. Each list
 * contains those of warriors (Z), wizards (F) and Taoists (D).
 */
function simpleLooks() {
  const { g_ClientConfig: serverConfig, GlobalCfglist: settings } = Config;
  const { boClothesSimple, nClothesZ, nClothesF, nClothesD, boWeaponSimple, nWeaponZ, nWeaponF, nWeaponD } =
    serverConfig;
  return {
    simpleClothes: settings.humsimple && boClothesSimple ? [nClothesZ, nClothesF, nClothesD] : null,
    simpleWeapons: settings.weaponsimple && boWeaponSimple ? [nWeaponZ, nWeaponF, nWeaponD] : null,
  };
}

/** The horse item that the own actor wears; its `Reserved` tells the kind of horse. Those of others are unknown. */
function ownHorse(look: THumFeature, isOwn: boolean): looks.OwnHorse | undefined {
  const horse = isOwn && Config.g_UserItemList[HORSE_SLOT];
  return horse ? { Reserved: horse.s.Reserved, btGender: look.btGender } : undefined;
}

/** Builds the frames of all layers of a player for one action and direction. */
export function buildPlayerFrames(look: THumFeature, state: number, dir: number, isOwn: boolean): PlayerFrames {
  const { g_pak_list: paks, g_ClientConfig: serverConfig } = Config;
  const { btGender, btJob, btHair, btHat, btHorseType } = look;
  const isRiding = btHorseType > 0;
  const { simpleClothes, simpleWeapons } = simpleLooks();
  const simpleLookOfJob = (looksByJob: readonly (number | undefined)[] | null) => {
    const pairNumber = looksByJob?.[btJob];
    // Each number stands for a male and a female look.
    return pairNumber === undefined ? undefined : 2 * pairNumber;
  };
  const framesOf = (layerLook: Look | undefined) => looks.playerLayerFrames(Config.obj_config, layerLook, state, dir);

  const simpleDress = look.wDress ? simpleLookOfJob(simpleClothes) : undefined;
  const dress = simpleDress === undefined ? look.wDress : simpleDress + btGender;
  const simpleWeapon = look.wWeapon ? simpleLookOfJob(simpleWeapons) : undefined;
  const weapon = simpleWeapon ?? look.wWeapon;

  const bodyLook = isRiding ? looks.rulebydressforhores(dress, 0, ownHorse(look, isOwn)) : looks.rulebydress(dress);
  const body = framesOf(bodyLook);
  if (body && !isRiding && state === STATE_GUARD)
    body.frames.push(...Array.from({ length: GUARD_HOLD_FRAMES }, () => ''));
  const hairLook =
    btHat === NO_HAT ? looks.rulebyhair(btHair, btGender, btHorseType) : looks.rulebyhat(btHat, btGender);
  const hair = framesOf(hairLook);
  // Riders take hair and hat from the horse-hair pack.
  if (hair && isRiding) hair.file = 'l-hairhorse';

  const showsEffects = !simpleClothes && !serverConfig.boHideHumEffect;
  const wingType = showsEffects ? look.wDressEffType : 0;
  const hasBodyEffect = wingType === WING_TYPE_BODY_EFFECT;
  const dressEffect =
    simpleClothes || isRiding ? undefined : looks.DreesEffect(paks, look.nDressEffectIndex, look.wDressEffectOffSet);
  const wing = wingType > 0 && !hasBodyEffect ? looks.rulebywing(wingType, btGender) : undefined;

  const { nWeaponEffectIndex, wWeaponEffectOffSet, nShieldEffectIndex, wShieldEffectOffSet } = look;
  const hasWeaponEffect = !NO_WEAPON_EFFECTS.includes(nWeaponEffectIndex) && !serverConfig.boHideWeaponEffect;
  return {
    body,
    hair,
    weapon: isRiding || weapon < FIRST_DRAWN_ITEM ? undefined : framesOf(looks.rulebyWeapon(weapon, btGender)),
    shield:
      isRiding || simpleWeapons || look.wShield < FIRST_DRAWN_ITEM
        ? undefined
        : framesOf(looks.rulebyShield(look.wShield)),
    horse: isRiding ? framesOf(looks.rulebyhores(btHorseType)) : undefined,
    wing: framesOf(dressEffect ?? wing),
    weaponEffect:
      isRiding || simpleWeapons || !hasWeaponEffect
        ? undefined
        : framesOf(looks.rulebyweaponeeffect(paks, nWeaponEffectIndex, wWeaponEffectOffSet, btGender)),
    shieldEffect:
      simpleWeapons || nShieldEffectIndex <= 0
        ? undefined
        : framesOf(looks.rulebyShieldEffect(paks, nShieldEffectIndex, wShieldEffectOffSet)),
    hasBodyEffect,
  };
}

const WALL_RACE = 98;
const GATE_RACE = 99;
const GATE_APPEARANCE = 900;
const LAST_WALL_APPEARANCE = 903;
/** Appearance that keeps the previous body frames. */
const APPEARANCE_KEEP_BODY = 999;

export const isCastleGate = (look: TMonFeature | null) =>
  look?.wRaceImg === GATE_RACE && look.wAppr === GATE_APPEARANCE;

/** NPCs that always stand in direction 0. */
export const isStaticNpc = (look: TMonFeature) => look.wRaceImg === NPC_RACE && look.wAppr >= 91 && look.wAppr <= 100;

interface MonsterPose {
  type: OBJECT_Type;
  state: number;
  dir: number;
  /** Damage of a wall. */
  series: number;
  /** Action row of a custom monster. */
  actionRow: number;
}

/** Builds the body frames of a monster or an NPC; undefined keeps the old ones. */
export function buildMonsterFrames(look: TMonFeature, pose: MonsterPose): LayerFrames | undefined {
  const { g_ClientConfig: serverConfig, GlobalCfglist, g_pak_list: paks, obj_config } = Config;
  const { wRaceImg: race } = look;
  const isCastle =
    race === WALL_RACE || race === GATE_RACE || (look.wAppr >= GATE_APPEARANCE && look.wAppr <= LAST_WALL_APPEARANCE);
  // With this setting, all monsters look the same, except for the parts of a castle.
  const hasSimpleLook = GlobalCfglist.monsimple && serverConfig.boMonSimple === 1 && pose.type === OBJECT_Type.MONSTER;
  const appearance = hasSimpleLook && !isCastle ? (serverConfig.nMonAppr ?? look.wAppr) : look.wAppr;
  if (appearance === APPEARANCE_KEEP_BODY) return undefined;

  const { state, dir, series, actionRow } = pose;
  if (race === CUSTOM_MONSTER_RACE && pose.type === OBJECT_Type.MONSTER) {
    const customMonster = Config.g_diymonsterlist.find(({ MonAppr }) => MonAppr === appearance);
    if (customMonster) return ruleByDiyMon(paks, customMonster, actionRow, dir);
    // A simple look is missing in the server's list, since it is a built-in one.
    if (!hasSimpleLook) return undefined;
  }
  const customNpc = race === NPC_RACE ? getDiyNpcData(Config.g_DiyNPCList, appearance) : undefined;
  if (customNpc) return ruleByDiyNpc(paks, customNpc, state, dir);
  const wallDamage = race === WALL_RACE ? series : 0;
  return rulebymon(obj_config, race, appearance, state, dir, wallDamage);
}
