import { HUM_FEATURE } from '../provisional/layouts';
import { type BodyCodecs, compressedList } from '../wire/body';
import {
  at,
  i32,
  mapped,
  nested,
  type RecordInput,
  type RecordOf,
  record,
  seq,
  str,
  u8,
  u16,
  u16OrNone,
} from '../wire/record';

/** The bytes of an actor's look, as received. */
export interface TFeature {
  buffer: Uint8Array;
}

/** How a player looks. */
export const THumFeature = record('THumFeature', 84, {
  /** 0, 1, 150 and 220 count as players; 220 is a general. */
  wRace: at(0, u16),
  /** Number of the weapon's pictures. */
  wWeapon: at(2, u16),
  /** Number of the clothes' pictures. */
  wDress: at(4, u16),
  wShield: at(6, u16),
  /** 0 male, 1 female. */
  btGender: at(8, u8),
  /** 0 warrior, 1 wizard, 2 Taoist. */
  btJob: at(9, u8),
  btHair: at(10, u8),
  /** 0 when on foot. */
  btHorseType: at(11, u8),
  /** Strength of the magic shield. */
  btMagBubbleLevel: at(HUM_FEATURE.btMagBubbleLevel, u8),
  /** Not 0 while the player has a stall open. */
  boShopStall: at(13, u8),
  /** Not 0 while the player looks for team members. */
  btZhaoMuCount: at(14, u8),
  /** 1 for members of the guild that holds the castle, 2 for its leader. */
  btCaseltGuild: at(HUM_FEATURE.btCaseltGuild, u8),
  /** Wings. */
  wDressEffType: at(18, u16),
  /** Pack of the light around the weapon; 0 and 65535 for none. */
  nWeaponEffectIndex: at(20, u16),
  /** First frame of the light around the weapon. */
  wWeaponEffectOffSet: at(22, u16),
  /** Pack of the light around the clothes. */
  nDressEffectIndex: at(24, u16),
  /** First frame of the light around the clothes. */
  wDressEffectOffSet: at(26, u16),
  /** Title picture, below 0 for none. */
  nIcon: at(HUM_FEATURE.nIcon, i32),
  /** Players with this mark are missing in the list of players nearby. */
  boLeader: at(32, u8),
  /** Palette index of the title, 0 for the usual colour. */
  btIconColor: at(HUM_FEATURE.btIconColor, u8),
  /** The title as text. */
  sIconName: at(HUM_FEATURE.sIconName, str(30)),
  /** 255 for none. */
  btHat: at(70, u8),
  /** Pack of the light around the shield, 0 or −1 for none. */
  nShieldEffectIndex: at(
    74,
    mapped(
      u16,
      (wire) => (wire >= 65530 ? -1 : wire),
      (value) => value & 0xffff,
    ),
  ),
  /** First frame of the light around the shield. */
  wShieldEffectOffSet: at(76, u16),
});
export type THumFeature = RecordOf<typeof THumFeature>;

/** How a monster or an NPC looks. */
export const TMonFeature = record(
  'TMonFeature',
  8,
  seq({
    /** 50 for NPCs, 98 and 99 for parts of a castle. */
    wRaceImg: u16,
    wWeapon: u16,
    /** Number of the pictures. */
    wAppr: u16,
    btColor: u8,
    Reserved: u8,
  }),
);
export type TMonFeature = RecordOf<typeof TMonFeature>;

const MAX_POSITIVE_OFFSET = 60000;
/** How far an icon stands from its actor, in x or y. Very high numbers stand for negative ones. */
const iconOffset = mapped(
  u16,
  (wire) => (wire > MAX_POSITIVE_OFFSET ? wire - 65536 : wire),
  (value) => value & 0xffff,
);

/** A small animation beside an actor. With `nFileIndex` −1, the message removes one instead. */
export const TActorIcon = record('TActorIcon', 28, {
  /** Index of the image pack. */
  nFileIndex: at(0, u16OrNone),
  /** First frame. */
  nIconIndex: at(4, i32),
  /** Number of frames. */
  nIconCount: at(8, u8),
  /** Where the icon stands beside the actor. */
  nX: at(10, iconOffset),
  nY: at(12, iconOffset),
  boBlend: at(14, u8), // never read
  nMode: at(16, i32), // never read
  /** 1: shown only on the own actor. */
  nSeeMode: at(20, i32),
  /** Milliseconds of one frame. */
  nPlayTimeTick: at(
    24,
    mapped(
      i32,
      (wire) => Math.max(10, wire),
      (value) => value,
    ),
  ),
});
export type TActorIcon = RecordOf<typeof TActorIcon>;

/** In a message, an unused byte stands before each icon. */
const TIconRow = record('TIconRow', TActorIcon.size + 1, { icon: at(1, nested(TActorIcon)) });
/** Icons beside actors. With `nFileIndex` −1 an icon is removed; its `nMode` is −1 then too. */
const actorIconsBody = compressedList<TActorIcon, RecordInput<typeof TActorIcon>>({
  readMany: (bytes, count) =>
    TIconRow.readMany(bytes, count).map(({ icon }) => (icon.nFileIndex === -1 ? { ...icon, nMode: -1 } : icon)),
  writeMany: (list) => TIconRow.writeMany(list.map((icon) => ({ icon }))),
});

export const iconBodies = { SENDUSERICON: actorIconsBody, SENDUSERICONGIF: actorIconsBody } satisfies BodyCodecs;
