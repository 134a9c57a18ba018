import type { HEROBATTLESTATUS_Type } from '../enums';
import { type Bodies, type Body, type Coder, json, packedJson, parsed, type Received } from '../wire/body';
import type { RecordInput } from '../wire/record';
import { type ClientItemInput, TClientItem } from './item';
import { TClientMagic } from './magic';
import { itemsWith } from './treasure';

/** A general of the army, as the server's JSON describes it. */
export interface GeneralRecord {
  aid: number;
  name: string;
  level: number;
  /** Needed for the next level. */
  exp: number;
  curExp: number;
  maxLevel: number;
  battleStatus: HEROBATTLESTATUS_Type;
  /** Portrait. */
  appr: number;
  quality: number;
  sex: number;
}

export interface GeneralAttributes {
  name: string;
  job: number;
  level: number;
  maxHP: number;
  DC: number;
  maxDC: number;
  MC: number;
  maxMC: number;
  SC: number;
  maxSC: number;
  maxHandWeight: number;
  maxWeight: number;
  AC: number;
  maxAC: number;
  MAC: number;
  maxMAC: number;
}

/** What a general wears and can do. */
export interface GeneralDetail {
  itemArr: TClientItem[];
  skillArr: TClientMagic[];
  attri?: GeneralAttributes;
  armyID?: number;
}

export interface GeneralLevel {
  level: number;
  curExp: number;
  exp: number;
}

/** Where to find what raises a general: map ids to the names of the maps. */
export interface MaterialSource {
  name: string;
  mapInfo: Readonly<Record<string, string>>;
}

interface GeneralDetailInput {
  readonly itemArr: readonly ClientItemInput[];
  readonly skillArr: readonly RecordInput<typeof TClientMagic>[];
  readonly attri?: GeneralAttributes;
  readonly armyID?: number;
}

const readItems = (message: Received, count: number, coded: string) =>
  count && coded ? TClientItem.readMany(message.inflated(coded), count) : [];
const readSkills = (message: Received, count: number, coded: string) =>
  count && coded ? TClientMagic.readMany(message.inflated(coded), count) : [];
const readAttributes = (message: Received, coded: string) => {
  const attri = parsed<GeneralAttributes>(message.inflatedText(coded));
  return attri ? { attri } : {};
};
const packedAttributes = (attri: GeneralAttributes | undefined, code: Coder) =>
  attri ? code.packed(JSON.stringify(attri)) : '';

/** One general: items, skills and attributes between "/"; the header counts the first two. Null for a refusal. */
const general: Body<GeneralDetail | null, GeneralDetailInput> = {
  read(message) {
    if (!message.raw) return null;
    const [items, skills, attributes] = message.raw.split('/');
    if (!items || !skills || !attributes) throw new RangeError('a general without all his parts');
    return {
      itemArr: readItems(message, message.param, items),
      skillArr: readSkills(message, message.tag, skills),
      ...readAttributes(message, attributes),
    };
  },
  write: ({ itemArr, skillArr, attri }, code) => ({
    param: itemArr.length,
    tag: skillArr.length,
    raw: [
      code.packed(TClientItem.writeMany(itemArr)),
      code.packed(TClientMagic.writeMany(skillArr)),
      packedAttributes(attri, code),
    ].join('/'),
  }),
};

/** All generals, each before a "|" and with the counts of his items and skills in front of them. */
const generals: Body<GeneralDetail[], readonly GeneralDetailInput[]> = {
  read: (message) =>
    message.raw
      .split('|')
      .slice(0, -1)
      .map((entry) => {
        const [items = '', itemArr = '', skills = '', skillArr = '', attributes = '', id = ''] = entry.split('/');
        return {
          itemArr: readItems(message, Number(items), itemArr),
          skillArr: readSkills(message, Number(skills), skillArr),
          ...readAttributes(message, attributes),
          ...(id && { armyID: Number(parsed(id)) }),
        };
      }),
  write: (list, code) => ({
    raw: list
      .map(({ itemArr, skillArr, attri, armyID = '' }) => {
        const items = code.packed(TClientItem.writeMany(itemArr));
        const skills = code.packed(TClientMagic.writeMany(skillArr));
        const parts = [itemArr.length, items, skillArr.length, skills, packedAttributes(attri, code), armyID];
        return `${parts.join('/')}|`;
      })
      .join(''),
  }),
};

/** What a general can do now, and who he is. */
const newAttributes: Body<
  { attri: GeneralAttributes | null; armyID: number },
  { readonly attri: GeneralAttributes; readonly armyID: number }
> = {
  read(message) {
    const [attributes = '', id = ''] = message.raw.split('|');
    return { attri: parsed(message.inflatedText(attributes)), armyID: Number(parsed(id)) };
  },
  write: ({ attri, armyID }, code) => ({ raw: `${packedAttributes(attri, code)}|${armyID}` }),
};

export const generalBodies = {
  HEROLIST: json<GeneralRecord[]>(),
  HERO_BATTLE_ONOFF: json<GeneralRecord>(),
  ARMY_FIGHT_ONOFF_ALL: json<unknown>(),
  ARMY_ATTR: general,
  ARMY_TAKEON_ITEM_LIST: generals,
  ARMY_PROPERTY_CHANGE: newAttributes,
  ARMY_MATERIAL_LIST: itemsWith<MaterialSource[]>(),
  ARMY_MATERIAL_SPECIAL: packedJson<GeneralLevel>(),
  ARMY_MATERIAL_LEVEL: packedJson<GeneralLevel>(),
} satisfies Bodies;
