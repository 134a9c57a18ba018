import { THumFeature } from '../../src/defs/records/actor';
import type { TUserStateInfo } from '../../src/defs/records/user-state';
import type { RecordInput } from '../../src/defs/wire/record';
import type { Role } from '../accounts';
import { guildOf } from '../guild/guild';
import { type Item, itemRecord, kindNamed } from '../items/item';
import { FULL_DURABILITY } from '../items/item-kind';
import { playerLook } from '../world/looks';
import type { Realm } from '../world/realm';
import { champions } from './champions.data';

/** A player as others may see him, whether he is in the world or not. */
interface Known extends Pick<Role, 'name' | 'job' | 'sex' | 'level'> {
  guild: string;
  worn: Readonly<Record<number, Item>>;
  titles: readonly Item[];
}

const SLOTS = 53;

/** An item that is only shown. It belongs to nobody. */
const shown = (name: string, place: number): Item => {
  const { DuraMax = FULL_DURABILITY } = kindNamed(name);
  return { id: place + 1, name, dura: DuraMax, duraMax: DuraMax };
};

const legends = champions.map(
  ({ wears, titles, ...one }): Known => ({
    ...one,
    guild: '',
    worn: Object.fromEntries(Object.entries(wears).map(([slot, name]) => [slot, shown(name, Number(slot))])),
    titles: titles.map((name, place) => shown(name, SLOTS + place)),
  }),
);

/** All characters, and the simulated players of the rankings. */
export const knownPlayers = (realm: Realm): Known[] => [
  ...realm.roles().map((role) => {
    const { worn = {}, titles = [] } = role.parts?.items ?? {};
    return { ...role, guild: guildOf(realm.shared.guilds, role.name)?.name ?? '', worn, titles };
  }),
  ...legends,
];

export const stateOf = ({ name, job, sex, guild, worn, titles }: Known): RecordInput<typeof TUserStateInfo> => ({
  UserName: name,
  GuildName: guild,
  Feature: { look: THumFeature.read(playerLook({ job, sex, dress: 0, weapon: 0 })) },
  UseItems: Array.from({ length: SLOTS }, (_, slot) => (worn[slot] ? itemRecord(worn[slot]) : {})),
  UserIconList: titles.map(itemRecord),
});
