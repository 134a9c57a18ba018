import { HEROBATTLESTATUS_Type } from '../enums';
import {
  type BodyCodec,
  type BodyCodecs,
  type BodyEncoder,
  compressedJson,
  json,
  parseJsonLike,
  type Received,
} from '../wire/body';
import type { RecordInput } from '../wire/record';
import { type ClientItemInput, TClientItem } from './item';
import { TClientMagic } from './magic';
import { itemsAndJson } from './treasure';

/** A general of the army, as the server's JSON describes it. */
const generalRecord = {
  aid: 0,
  name: '',
  level: 0,
  /** Needed for the next level. */
  exp: 0,
  curExp: 0,
  maxLevel: 0,
  battleStatus: HEROBATTLESTATUS_Type.NOSTAGE as HEROBATTLESTATUS_Type,
  /** Portrait. */
  appr: 0,
  quality: 0,
  sex: 0,
};
export type GeneralRecord = typeof generalRecord;

const generalAttributes = {
  name: '',
  job: 0,
  level: 0,
  maxHP: 0,
  DC: 0,
  maxDC: 0,
  MC: 0,
  maxMC: 0,
  SC: 0,
  maxSC: 0,
  AC: 0,
  maxAC: 0,
  MAC: 0,
  maxMAC: 0,
  maxHandWeight: 0,
  maxWeight: 0,
};
export type GeneralAttributes = typeof generalAttributes;

/** What a general wears and can do. */
export interface GeneralDetail {
  itemArr: TClientItem[];
  skillArr: TClientMagic[];
  attri?: GeneralAttributes;
  armyID?: number;
}

const generalLevel = { level: 0, curExp: 0, exp: 0 };
export type GeneralLevel = typeof generalLevel;

/** Where to find the materials that raise a general's level. `mapInfo` leads from map ids to the names of the maps. */
const materialSource = { name: '', mapInfo: {} as Readonly<Record<string, string>> };
export type MaterialSource = typeof materialSource;

interface GeneralDetailInput {
  readonly itemArr: readonly ClientItemInput[];
  readonly skillArr: readonly RecordInput<typeof TClientMagic>[];
  readonly attri?: GeneralAttributes;
  readonly armyID?: number;
}

const readItems = (message: Received, count: number, coded: string) =>
  count && coded ? TClientItem.readMany(message.decompress(coded), count) : [];
const readSkills = (message: Received, count: number, coded: string) =>
  count && coded ? TClientMagic.readMany(message.decompress(coded), count) : [];
/** A general's level, health, attack and defence, which the server may leave out. */
const readAttributes = (message: Received, coded: string) => {
  const attri = parseJsonLike(message.decompressText(coded), generalAttributes);
  return attri ? { attri } : {};
};
const compressAttributes = (attri: GeneralAttributes | undefined, encoder: BodyEncoder) =>
  attri ? encoder.compress(JSON.stringify(attri)) : '';

/** One general: items, skills and attributes, separated by "/". The header counts the first two. Null for a refusal. */
const generalBody: BodyCodec<GeneralDetail | null, GeneralDetailInput> = {
  read(message) {
    const { raw, param: itemCount, tag: skillCount } = message;
    if (!raw) return null;
    const [items, skills, attributes] = raw.split('/');
    if (!items || !skills || !attributes) throw new RangeError('a general without all his parts');
    return {
      itemArr: readItems(message, itemCount, items),
      skillArr: readSkills(message, skillCount, skills),
      ...readAttributes(message, attributes),
    };
  },
  write: ({ itemArr, skillArr, attri }, encoder) => ({
    param: itemArr.length,
    tag: skillArr.length,
    raw: [
      encoder.compress(TClientItem.writeMany(itemArr)),
      encoder.compress(TClientMagic.writeMany(skillArr)),
      compressAttributes(attri, encoder),
    ].join('/'),
  }),
};

/**
 * What all generals wear and can do, each general with a "|" at the end. The items and the skills both have their
 * number before them. The attributes and the general's id may be missing.
 */
const generalsBody: BodyCodec<GeneralDetail[], readonly GeneralDetailInput[]> = {
  read: (message) =>
    message.raw
      .split('|')
      .slice(0, -1)
      .map((entry) => {
        const [itemCount, items = '', skillCount, skills = '', attributes = '', id = ''] = entry.split('/');
        return {
          itemArr: readItems(message, Number(itemCount), items),
          skillArr: readSkills(message, Number(skillCount), skills),
          ...readAttributes(message, attributes),
          ...(id && { armyID: parseJsonLike(id, 0) ?? 0 }),
        };
      }),
  write: (list, encoder) => ({
    raw: list
      .map(({ itemArr, skillArr, attri, armyID = '' }) => {
        const items = encoder.compress(TClientItem.writeMany(itemArr));
        const skills = encoder.compress(TClientMagic.writeMany(skillArr));
        const parts = [itemArr.length, items, skillArr.length, skills, compressAttributes(attri, encoder), armyID];
        return `${parts.join('/')}|`;
      })
      .join(''),
  }),
};

/** The new attributes of a general, and his id. */
const newAttributesBody: BodyCodec<
  { attri: GeneralAttributes | null; armyID: number },
  { readonly attri: GeneralAttributes; readonly armyID: number }
> = {
  read(message) {
    const [attributes = '', id = ''] = message.raw.split('|');
    return {
      attri: parseJsonLike(message.decompressText(attributes), generalAttributes),
      armyID: parseJsonLike(id, 0) ?? 0,
    };
  },
  write: ({ attri, armyID }, encoder) => ({ raw: `${compressAttributes(attri, encoder)}|${armyID}` }),
};

export const generalBodies = {
  HEROLIST: json([generalRecord]),
  HERO_BATTLE_ONOFF: json(generalRecord),
  ARMY_FIGHT_ONOFF_ALL: json<unknown>(undefined),
  ARMY_ATTR: generalBody,
  ARMY_TAKEON_ITEM_LIST: generalsBody,
  ARMY_PROPERTY_CHANGE: newAttributesBody,
  ARMY_MATERIAL_LIST: itemsAndJson([materialSource]),
  ARMY_MATERIAL_SPECIAL: compressedJson(generalLevel),
  ARMY_MATERIAL_LEVEL: compressedJson(generalLevel),
} satisfies BodyCodecs;
