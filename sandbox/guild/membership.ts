import { refuse } from '../answers';
import { serverPacket } from '../server-packet';
import { systemMessage } from '../social/chat-messages';
import type { Character } from '../world/character';
import { findOnlineCharacter } from '../world/online-characters';
import type { Realm } from '../world/realm';
import { type Guild, guildOfMember, leaderName, MAX_MEMBERS, type Member, membersOf, titleOfMember } from './guild';

/** Reason codes when somebody can't become a member; `told` when he reads the reason elsewhere. */
export const ADD_MEMBER_ERROR = {
  told: 0,
  noRight: 1,
  notFacing: 2,
  isOurs: 3,
  hasGuild: 4,
  notAllowed: 5,
  full: 6,
} as const;

export const ownGuild = (realm: Realm, { name }: Character): Guild | undefined =>
  guildOfMember(realm.shared.guilds, name);

/** The guild that a character leads. Refuses when he leads none. */
export function requireLedGuild(realm: Realm, character: Character, reason: number = ADD_MEMBER_ERROR.noRight): Guild {
  const guild = ownGuild(realm, character);
  return guild && leaderName(guild) === character.name ? guild : refuse(reason);
}

/** A character as his guild remembers him while he is away. */
export const memberRecord = ({ name, level, role: { job, sex } }: Character): Member => ({
  name,
  level,
  job,
  sex,
  seen: Date.now(),
});

/** Updates a member's data while he is in the world. */
export function refreshMember(realm: Realm, character: Character) {
  const guild = ownGuild(realm, character);
  const member = guild && membersOf(guild).find(({ name }) => name === character.name);
  if (member) Object.assign(member, memberRecord(character));
}

/** Sends a player the name of his guild, and everyone near him the new text over his head. */
export function broadcastGuild(realm: Realm, character: Character) {
  const guild = ownGuild(realm, character);
  const body = guild ? `${guild.name}/${titleOfMember(guild, character.name)?.name}` : '';
  character.send(serverPacket('CHANGEGUILDNAME', { body }));
  realm.broadcast(character, character.lookChangedMessage());
  // A player who has just come, or has just become the leader, doesn't know yet that somebody waits for his decision.
  const isAwaited = guild && (guild.applicants.length > 0 || guild.suitors.length > 0);
  if (isAwaited && leaderName(guild) === character.name) hintLeaderOfNews(realm, guild);
}

/** Sends members the name of their guild, and everyone near them the new texts over their heads. */
export function broadcastGuildOf(realm: Realm, members: readonly Member[]) {
  for (const { name } of members) {
    const character = findOnlineCharacter(realm, name);
    if (character) broadcastGuild(realm, character);
  }
}

/** Sends all members of a guild a line in the chat. */
export function notifyGuild(realm: Realm, guild: Guild, text: string) {
  for (const { name } of membersOf(guild)) findOnlineCharacter(realm, name)?.send(systemMessage(text));
}

/** `tag` of the message that only says that there is something new. */
const TAG_HAS_NEWS = 3;
/** Informs a player that there is something new in the guild's window. */
const sendNewsHint = (realm: Realm, name: string) =>
  findOnlineCharacter(realm, name)?.send(serverPacket('OPENNEWGUILDDLG', { tag: TAG_HAS_NEWS }));

/** Informs the leader that he has something to decide. */
export const hintLeaderOfNews = (realm: Realm, guild: Guild) => sendNewsHint(realm, leaderName(guild));

/**
 * Tells the clients of all members that the guild's window has something new to show. The player who has caused it is
 * left out: his own window asks for it anyway.
 */
export function hintOthersOfNews(realm: Realm, guild: Guild, initiator?: Character) {
  for (const { name } of membersOf(guild)) if (name !== initiator?.name) sendNewsHint(realm, name);
}

/** Deletes all applications of a player. */
export function deleteApplications(realm: Realm, name: string) {
  for (const guild of realm.shared.guilds)
    guild.applicants = guild.applicants.filter((applicant) => applicant.name !== name);
}

/** Makes somebody a member, or refuses. */
export function addMember(realm: Realm, guild: Guild, member: Member) {
  const { guilds } = realm.shared;
  const other = guildOfMember(guilds, member.name);
  if (other) refuse(other === guild ? ADD_MEMBER_ERROR.isOurs : ADD_MEMBER_ERROR.hasGuild);
  if (membersOf(guild).length >= MAX_MEMBERS) refuse(ADD_MEMBER_ERROR.full);
  deleteApplications(realm, member.name);
  const [, memberTitle] = guild.titles;
  memberTitle.members.push(member);
  notifyGuild(realm, guild, `${member.name}加入了行会。`);
  broadcastGuildOf(realm, [member]);
  findOnlineCharacter(realm, member.name)?.send(serverPacket('GUILDADDMEMBER_OK'));
}

/** Fields of the message by which the client knows that its player has no guild any more. */
const NO_GUILD_FIELDS = { param: 66, tag: 1, series: 99 };

/** Removes members who leave, who are sent away, or whose guild has ended. */
export function removeMembers(realm: Realm, guild: Guild, members: readonly Member[]) {
  for (const title of guild.titles) title.members = title.members.filter((member) => !members.includes(member));
  for (const { name } of members)
    findOnlineCharacter(realm, name)?.send(
      serverPacket('OPENNEWGUILDDLG', NO_GUILD_FIELDS),
      serverPacket('SENDLEAVEGUILD'),
    );
  broadcastGuildOf(realm, members);
}

/** Ends a guild, and its relations to other guilds. */
export function disbandGuild(realm: Realm, guild: Guild) {
  const { shared } = realm;
  notifyGuild(realm, guild, `${guild.name}解散了。`);
  removeMembers(realm, guild, membersOf(guild));
  shared.guilds = shared.guilds.filter((other) => other !== guild);
  const isOtherGuild = (name: string) => name !== guild.name;
  for (const other of shared.guilds) {
    // `follows` are the guilds that it watches, `suitors` those that ask it for an alliance.
    const relatedGuilds = [...other.follows, ...other.allies, ...other.suitors, ...other.wars.map((war) => war.guild)];
    if (relatedGuilds.includes(guild.name)) hintOthersOfNews(realm, other);
    other.follows = other.follows.filter(isOtherGuild);
    other.allies = other.allies.filter(isOtherGuild);
    other.suitors = other.suitors.filter(isOtherGuild);
    other.wars = other.wars.filter((war) => isOtherGuild(war.guild));
  }
}
