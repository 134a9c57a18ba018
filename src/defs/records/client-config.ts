import { CLIENT_CONFIG_REST_OFFSET } from '../provisional/layouts';
import type { CustomItemAttr } from '../state/server-config.types';
import { type BodyCodec, type BodyCodecs, parseJsonLike } from '../wire/body';
import { array, at, i16, i32, type RecordInput, type RecordOf, record, seq, u8, u16 } from '../wire/record';

/** Settings that the server sends to every client after the logon. Flags are 0 or 1. */
export const TClientConfig = record('TClientConfig', 2175, {
  ...seq({ boParalyCanRun: u8, boParalyCanWalk: u8, boParalyCanHit: u8, boParalyCanSpell: u8 }, 2),
  ...seq(
    {
      /** The player may have weapons drawn with a simple look. */
      boWeaponSimple: u8,
      /** The player may have players drawn in simple clothes. */
      boClothesSimple: u8,
      /** The player may have monsters drawn with a simple look. */
      boMonSimple: u8,
      /** Simple weapon of warriors. */
      nWeaponZ: u16,
      /** Simple weapon of wizards. */
      nWeaponF: u16,
      /** Simple weapon of Taoists. */
      nWeaponD: u16,
      /** Simple clothes of warriors. */
      nClothesZ: u16,
      /** Simple clothes of wizards. */
      nClothesF: u16,
      /** Simple clothes of Taoists. */
      nClothesD: u16,
      /** Look of all simple monsters. */
      nMonAppr: u16,
    },
    73,
  ),
  boHideHumEffect: at(147, u8),
  boHideWeaponEffect: at(148, u8),
  ...seq(
    {
      nMoveSpeed: i16,
      nAttackSpeed: i16,
      nSpellSpeed: i16,
      /** How much the speed of equipment counts. */
      btItemSpeed: u8,
      /** Least milliseconds between two blows. */
      AttackIntervalTime: i32,
      /** Least milliseconds between two spells. */
      SpellIntervalTime: i32,
      /** How far away a skill finds its target by itself, in cells. */
      MagicAttackRage: i32,
      /** Pack of title pictures, below 0 to hide them. */
      nShowUserIcon: i32,
      /** The cooldown of the fire sword begins with the blow. */
      boDisabledDoubleFireHitSkill: i32,
      /** New players use both poisons in turn. */
      boAutoCHangePoison: i32,
      /** Players can't thrust at targets two cells away. */
      boNoSmartPosLongHit: i32,
      /** Entries 0 and 1 turn off struck animations, for all actors and for players. 4 is a rule about amulets. */
      Params: array(i32, 10),
      /** The bag can get more than its usual places. */
      boExtendDB: i32,
      /** How many places the bag can get. */
      maxExtendItemCount: i32,
      /** Amulets show their count. */
      boItem25Value: i32,
      /** 3 if fashion clothes are for one gender only. */
      btShowItemType: i32,
      /** How much durability one piece of an amulet has, 0 for 100. */
      nMagicItemRate: i32,
      /** Kind of stall; 1 allows one. */
      nMyShopType: u8,
      /** The main screen has buttons for the hero. */
      DOpenHeroButton: i32,
    },
    CLIENT_CONFIG_REST_OFFSET,
  ),
  ...seq(
    {
      nShowExpHintY: i32,
      /** Least amount of gold coins in a red packet; the other limits follow. */
      nRedPackGoldMin: i32,
      nRedPackGoldMax: i32,
      nRedPackGameGoldMin: i32,
      nRedPackGameGoldMax: i32,
      nRedPackGamePointMin: i32,
      nRedPackGamePointMax: i32,
      nRedPackGameDiamondMin: i32,
      nRedPackGameDiamondMax: i32,
      nRedPackGameGirdMin: i32,
      nRedPackGameGirdMax: i32,
      nRedPackGameGloryMin: i32,
      nRedPackGameGloryMax: i32,
      /** Bits 0 to 5: which currencies a red packet may hold. */
      btRedPackGameUsesOptions: u8,
    },
    2122,
  ),
});
export type TClientConfig = RecordOf<typeof TClientConfig>;

/** The client's settings, enciphered, and after them the server's own as a compressed JSON text. */
const serverConfigBody: BodyCodec<
  { config: TClientConfig; own: CustomItemAttr | null },
  { readonly config: RecordInput<typeof TClientConfig>; readonly own: CustomItemAttr }
> = {
  /** Reads `config`, the client's settings, and `own`, those that only this server has. */
  read(message) {
    const { param: configLength, record: ownLength, raw } = message;
    // If the header gives another length, the rest isn't the server's own settings.
    const isWhole = raw.length === configLength + ownLength;
    return {
      config: TClientConfig.read(message.decrypt(raw.slice(0, configLength))),
      own: isWhole ? parseJsonLike<CustomItemAttr>(message.decompressText(raw.slice(configLength))) : null,
    };
  },
  /** Writes `config`, the client's settings, and `own`, those that only this server has. */
  write({ config, own }, encoder) {
    const codedConfig = encoder.encrypt(TClientConfig.write(config));
    const codedOwn = encoder.compress(JSON.stringify(own));
    return { raw: codedConfig + codedOwn, param: codedConfig.length, record: codedOwn.length };
  },
};

export const configBodies = { SERVERCONFIG: serverConfigBody } satisfies BodyCodecs;
