import { formatServerDate, msToServerDate } from '../../src/defs/wire/server-date';
import type { Packet } from '../../src/net/message';
import { noReply, refuse } from '../answers';
import { serverPacket } from '../server-packet';
import type { Character } from '../world/character';
import { findOnlineCharacter } from '../world/online-characters';
import type { Realm } from '../world/realm';
import type { WorldHandlers } from '../world/request';
import { type Guild, leaderName, MAX_MEMBERS, type Member, membersOf } from './guild';
import { ownGuild, refreshMember } from './membership';

/** `tag` of messages about the player's own guild, and of the list of all guilds. */
const TAG_OWN_GUILD = 1;
const TAG_ALL_GUILDS = 2;
/** Lists of the own guild, by the client's numbers. */
const LIST_KIND = { members: 1, applicants: 2, relations: 3, log: 4 } as const;
const dateText = (ms: number) => formatServerDate(msToServerDate(ms));
const minutesUntil = (ms: number) => Math.ceil((ms - Date.now()) / 60_000);

/** Fills the first page of the guild's window. */
export function summaryMessage(realm: Realm, guild: Guild, character: Character): Packet {
  const members = membersOf(guild);
  const onlineCount = members.filter(({ name }) => findOnlineCharacter(realm, name)).length;
  const leader = leaderName(guild);
  const fields = [
    guild.name,
    onlineCount,
    members.length,
    MAX_MEMBERS,
    Number(guild.takesAllies),
    leader,
    guild.notice,
  ];
  return serverPacket('OPENNEWGUILDDLG', {
    record: Number(leader === character.name),
    tag: TAG_OWN_GUILD,
    body: { text: fields.join(';') },
  });
}

/** The guild's log. The client has a text for each kind of event, with places for the names A, B and C. */
function logMessage({ log: entries }: Guild): Packet {
  const events = entries.map(({ kind, names: [A = '', B = '', C = ''], at }) => ({
    kind,
    A,
    B,
    C,
    time: msToServerDate(at),
  }));
  return serverPacket('OPENNEWGUILDDLG', { tag: TAG_OWN_GUILD, series: LIST_KIND.log, body: { events } });
}

/** The members of a guild, title by title. */
export function memberListMessage(realm: Realm, guild: Guild): Packet {
  // Those who are in the world may have another level by now.
  for (const { name } of membersOf(guild)) {
    const character = findOnlineCharacter(realm, name);
    if (character) refreshMember(realm, character);
  }
  const memberText = ({ name, job, sex, level, seen }: Member) =>
    [name, Number(findOnlineCharacter(realm, name) !== undefined), job, sex, level, dateText(seen)].join('|');
  const text = guild.titles
    .map(({ name, most: maxBearers, members }) =>
      [name, maxBearers, members.length, ...members.map(memberText)].join(','),
    )
    .join(';');
  return serverPacket('OPENNEWGUILDDLG', { tag: TAG_OWN_GUILD, series: LIST_KIND.members, body: { text } });
}

/** The players who want to join the guild. Each entry of the text ends with ";". */
function applicantsMessage(realm: Realm, { name: guildName, applicants, level: minLevel }: Guild): Packet {
  const entries = applicants.map(({ name, job, sex, level, seen }) =>
    [name, sex, job, level, findOnlineCharacter(realm, name) ? 'TRUE' : 'FALSE', dateText(seen)].join(','),
  );
  return serverPacket('OPENNEWGUILDDLG', {
    tag: TAG_OWN_GUILD,
    series: LIST_KIND.applicants,
    body: { text: [guildName, applicants.length, minLevel, ...entries, ''].join(';') },
  });
}

/** Relations of the guild to other guilds. In two of the groups, the client expects a "|" after each name. */
export function diplomacyMessage({ follows: watched, suitors: askingForAlliance, wars, allies }: Guild): Packet {
  // The client shows only the first relation to a guild. It must not hide a request, a war or an alliance.
  const otherRelations = new Set([...askingForAlliance, ...wars.map(({ guild }) => guild), ...allies]);
  const groups = [
    watched.filter((name) => !otherRelations.has(name)).map((name) => `${name}|`),
    askingForAlliance,
    wars.map(({ guild, until }) => `${guild}|${minutesUntil(until)}`),
    allies,
  ];
  return serverPacket('OPENNEWGUILDDLG', {
    tag: TAG_OWN_GUILD,
    series: LIST_KIND.relations,
    body: { text: groups.map((group) => group.join(',')).join('/') },
  });
}

/** The list of all guilds. Members need it for the windows of their own guild, other players to join one. */
function allGuildsMessage(realm: Realm, { name: playerName }: Character, { isMember }: { isMember: boolean }): Packet {
  const { guilds } = realm.shared;
  const entries = guilds.map((guild) => {
    const leader = leaderName(guild);
    const isLeaderOnline = Number(findOnlineCharacter(realm, leader) !== undefined);
    const { name, allies, level, isOpen } = guild;
    const members = membersOf(guild).length;
    return [name, leader, members, MAX_MEMBERS, allies.length, level, Number(isOpen), isLeaderOnline].join(',');
  });
  const appliedGuildName =
    guilds.find(({ applicants }) => applicants.some(({ name }) => name === playerName))?.name ?? '';
  const text = [...entries, `${guilds.length}/${appliedGuildName}`].join(';');
  return serverPacket('OPENNEWGUILDDLG', { param: Number(isMember), tag: TAG_ALL_GUILDS, body: { text } });
}

/** Lists for all tabs but the first. */
const listMessages = [memberListMessage, applicantsMessage, (_realm: Realm, guild: Guild) => diplomacyMessage(guild)];

export const listAnswers: WorldHandlers = {
  /** Fills a tab of the guild's window. Tab 0 is the summary; players without a guild see only the list of all guilds. */
  OPENNEWGUILDDLG: {
    handle: ({ realm, character, message: { tag: tab } }) => {
      const guild = ownGuild(realm, character);
      if (!guild) {
        if (tab) refuse();
        return character.send(allGuildsMessage(realm, character, { isMember: false }));
      }
      guild.wars = guild.wars.filter(({ until }) => until > Date.now());
      if (!tab) {
        const guilds = allGuildsMessage(realm, character, { isMember: true });
        return character.send(summaryMessage(realm, guild, character), logMessage(guild), guilds);
      }
      const createMessage = listMessages[tab - 1] ?? refuse();
      // The client shows relations only to guilds that it knows, so it gets the list of all guilds first.
      if (tab === LIST_KIND.relations) character.send(allGuildsMessage(realm, character, { isMember: true }));
      character.send(createMessage(realm, guild));
    },
    refusal: ({ message: { tag: tab } }) => (tab ? noReply() : serverPacket('OPENGUILDDLG_FAIL')),
  },
};
