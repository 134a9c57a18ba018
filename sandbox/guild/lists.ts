import { msToServerDate, serverDateText } from '../../src/defs/wire/server-date';
import type { Packet } from '../../src/net/message';
import { refuse, silence } from '../answers';
import { tell } from '../tell';
import type { Requests } from '../world/ask';
import type { Character } from '../world/character';
import { playerNamed } from '../world/people';
import type { Realm } from '../world/realm';
import { type Guild, leaderOf, type Member, MOST_MEMBERS, membersOf } from './guild';
import { ownGuild, refreshMember } from './membership';

const OWN = 1;
const WORLD = 2;
/** Lists of the own guild, by the client's numbers. */
const LIST = { members: 1, applicants: 2, diplomacy: 3, log: 4 } as const;
const timeText = (ms: number) => serverDateText(msToServerDate(ms));
const minutesUntil = (ms: number) => Math.ceil((ms - Date.now()) / 60_000);

export function summary(realm: Realm, guild: Guild, character: Character): Packet {
  const members = membersOf(guild);
  const online = members.filter(({ name }) => playerNamed(realm, name)).length;
  const leader = leaderOf(guild);
  const facts = [guild.name, online, members.length, MOST_MEMBERS, Number(guild.takesAllies), leader, guild.notice];
  return tell('OPENNEWGUILDDLG', {
    record: Number(leader === character.name),
    tag: OWN,
    body: { text: facts.join(';') },
  });
}

function log({ log: deeds }: Guild): Packet {
  const events = deeds.map(({ kind, names: [A = '', B = '', C = ''], at }) => ({
    kind,
    A,
    B,
    C,
    time: msToServerDate(at),
  }));
  return tell('OPENNEWGUILDDLG', { tag: OWN, series: LIST.log, body: { events } });
}

export function memberList(realm: Realm, guild: Guild): Packet {
  for (const { name } of membersOf(guild)) {
    const character = playerNamed(realm, name);
    if (character) refreshMember(realm, character);
  }
  const field = ({ name, job, sex, level, seen }: Member) =>
    [name, Number(playerNamed(realm, name) !== undefined), job, sex, level, timeText(seen)].join('|');
  const text = guild.titles
    .map(({ name, most, members }) => [name, most, members.length, ...members.map(field)].join(','))
    .join(';');
  return tell('OPENNEWGUILDDLG', { tag: OWN, series: LIST.members, body: { text } });
}

function applicants(realm: Realm, { name: guild, applicants: list, level: least }: Guild): Packet {
  const entries = list.map(({ name, job, sex, level, seen }) =>
    [name, sex, job, level, playerNamed(realm, name) ? 'TRUE' : 'FALSE', timeText(seen)].join(','),
  );
  return tell('OPENNEWGUILDDLG', {
    tag: OWN,
    series: LIST.applicants,
    body: { text: [guild, list.length, least, ...entries, ''].join(';') },
  });
}

/** Relations of the guild to other guilds. */
export function diplomacy({ follows, suitors, wars, allies }: Guild): Packet {
  const groups = [
    follows.map((name) => `${name}|`),
    suitors,
    wars.map(({ guild, until }) => `${guild}|${minutesUntil(until)}`),
    allies,
  ];
  return tell('OPENNEWGUILDDLG', {
    tag: OWN,
    series: LIST.diplomacy,
    body: { text: groups.map((group) => group.join(',')).join('/') },
  });
}

/** The list of all guilds. Members need it for the windows of their own guild, other players to join one. */
function allGuilds(realm: Realm, { name: asker }: Character, { isMember }: { isMember: boolean }): Packet {
  const { guilds } = realm.shared;
  const entries = guilds.map((guild) => {
    const leader = leaderOf(guild);
    const isThere = Number(playerNamed(realm, leader) !== undefined);
    const { name, allies, level, isOpen } = guild;
    const members = membersOf(guild).length;
    return [name, leader, members, MOST_MEMBERS, allies.length, level, Number(isOpen), isThere].join(',');
  });
  const asked = guilds.find(({ applicants: list }) => list.some(({ name }) => name === asker))?.name ?? '';
  const text = [...entries, `${guilds.length}/${asked}`].join(';');
  return tell('OPENNEWGUILDDLG', { param: Number(isMember), tag: WORLD, body: { text } });
}

/** Lists for all tabs but the first. */
const tabs = [memberList, applicants, (_realm: Realm, guild: Guild) => diplomacy(guild)];

export const listAnswers: Requests = {
  OPENNEWGUILDDLG: {
    grant: ({ realm, character, message: { tag: tab } }) => {
      const guild = ownGuild(realm, character);
      if (!guild) {
        if (tab) refuse();
        return character.send(allGuilds(realm, character, { isMember: false }));
      }
      guild.wars = guild.wars.filter(({ until }) => until > Date.now());
      if (!tab) {
        const guilds = allGuilds(realm, character, { isMember: true });
        return character.send(summary(realm, guild, character), log(guild), guilds);
      }
      const list = tabs[tab - 1] ?? refuse();
      // The client shows relations only to guilds that it knows, so it gets the list of all guilds first.
      if (tab === LIST.diplomacy) character.send(allGuilds(realm, character, { isMember: true }));
      character.send(list(realm, guild));
    },
    refusal: ({ message: { tag } }) => (tag ? silence() : tell('OPENGUILDDLG_FAIL')),
  },
};
