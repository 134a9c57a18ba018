import { THumFeature } from '../../src/defs/records/actor';
import type { TUserStateInfo } from '../../src/defs/records/user-state';
import type { RecordInput } from '../../src/defs/wire/record';
import type { Role } from '../accounts';
import { guildOfMember } from '../guild/guild';
import { type Item, itemRecord, kindByName } from '../items/item';
import { FULL_DURABILITY } from '../items/item-kind';
import { playerLook } from '../world/looks';
import type { Realm } from '../world/realm';
import { champions } from './champions.data';

/** A player as others may see him, whether he is in the world or not. */
interface KnownPlayer extends Pick<Role, 'name' | 'job' | 'sex' | 'level'> {
  guild: string;
  worn: Readonly<Record<number, Item>>;
  titles: readonly Item[];
}

const SLOT_COUNT = 53;

/** An item that is only shown and belongs to nobody. `index` keeps the ids of one player's items apart. */
const sampleItem = (name: string, index: number): Item => {
  const { DuraMax = FULL_DURABILITY } = kindByName(name);
  return { id: index + 1, name, dura: DuraMax, duraMax: DuraMax };
};

/** Simulated players who fill the rankings. A player can look at their equipment and titles. */
const simulatedChampions = champions.map(
  ({ wears, titles, ...champion }): KnownPlayer => ({
    ...champion,
    guild: '',
    worn: Object.fromEntries(Object.entries(wears).map(([slot, name]) => [slot, sampleItem(name, Number(slot))])),
    titles: titles.map((name, index) => sampleItem(name, SLOT_COUNT + index)),
  }),
);

/** All characters, and the simulated players of the rankings. */
export const knownPlayers = (realm: Realm): KnownPlayer[] => [
  ...realm.roles().map((role) => {
    // A character that has never entered the world has no items yet.
    const { worn = {}, titles = [] } = role.parts?.items ?? {};
    return { ...role, guild: guildOfMember(realm.shared.guilds, role.name)?.name ?? '', worn, titles };
  }),
  ...simulatedChampions,
];

/** What a player sees when he looks at another one. */
export const userStateRecord = ({
  name,
  job,
  sex,
  guild,
  worn,
  titles,
}: KnownPlayer): RecordInput<typeof TUserStateInfo> => ({
  UserName: name,
  GuildName: guild,
  // The client reads only his sex and hair here: it finds his clothes in `UseItems`.
  Feature: { look: THumFeature.read(playerLook({ job, sex, dress: 0, weapon: 0 })) },
  UseItems: Array.from({ length: SLOT_COUNT }, (_, slot) => (worn[slot] ? itemRecord(worn[slot]) : {})),
  UserIconList: titles.map(itemRecord),
});
