import { CLIENT_CONFIG_REST } from '../provisional/layouts';
import type { CustomItemAttr } from '../state/server-config.types';
import { type Bodies, type Body, parsed } from '../wire/body';
import { array, at, i16, i32, type RecordInput, type RecordOf, record, seq, u8, u16 } from '../wire/record';

/** Settings that the server sends to every client after the logon. Flags are 0 or 1. */
export const TClientConfig = record('TClientConfig', 2175, {
  ...seq({ boParalyCanRun: u8, boParalyCanWalk: u8, boParalyCanHit: u8, boParalyCanSpell: u8 }, 2),
  ...seq(
    {
      boWeaponSimple: u8,
      boClothesSimple: u8,
      boMonSimple: u8,
      nWeaponZ: u16,
      nWeaponF: u16,
      nWeaponD: u16,
      nClothesZ: u16,
      nClothesF: u16,
      nClothesD: u16,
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
      btItemSpeed: u8,
      AttackIntervalTime: i32,
      SpellIntervalTime: i32,
      MagicAttackRage: i32,
      /** Pack of title pictures, below 0 to hide them. */
      nShowUserIcon: i32,
      boDisabledDoubleFireHitSkill: i32,
      boAutoCHangePoison: i32,
      boNoSmartPosLongHit: i32,
      Params: array(i32, 10),
      boExtendDB: i32,
      maxExtendItemCount: i32,
      boItem25Value: i32,
      btShowItemType: i32,
      nMagicItemRate: i32,
      /** Kind of stall; 1 allows one. */
      nMyShopType: u8,
      DOpenHeroButton: i32,
    },
    CLIENT_CONFIG_REST,
  ),
  ...seq(
    {
      nShowExpHintY: i32,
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
const serverConfig: Body<
  { config: TClientConfig; own: CustomItemAttr | null },
  { readonly config: RecordInput<typeof TClientConfig>; readonly own: CustomItemAttr }
> = {
  read(message) {
    const { param, record, raw } = message;
    const isWhole = raw.length === param + record;
    return {
      config: TClientConfig.read(message.deciphered(raw.slice(0, param))),
      own: isWhole ? parsed<CustomItemAttr>(message.inflatedText(raw.slice(param))) : null,
    };
  },
  write({ config, own }, code) {
    const secret = code.secret(TClientConfig.write(config));
    const open = code.packed(JSON.stringify(own));
    return { raw: secret + open, param: secret.length, record: open.length };
  },
};

export const configBodies = { SERVERCONFIG: serverConfig } satisfies Bodies;
