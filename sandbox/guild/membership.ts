import { refuse } from '../answers';
import { notice } from '../social/speech';
import { tell } from '../tell';
import type { Character } from '../world/character';
import { playerNamed } from '../world/people';
import type { Realm } from '../world/realm';
import { type Guild, guildOf, leaderOf, type Member, MOST_MEMBERS, membersOf, titleOf } from './guild';

/** Reason codes when somebody can't become a member; `told` when he reads the reason elsewhere. */
export const NOT_ADDED = { told: 0, noRight: 1, notFacing: 2, isOurs: 3, hasGuild: 4, notAllowed: 5, full: 6 } as const;

export const ownGuild = (realm: Realm, { name }: Character): Guild | undefined => guildOf(realm.shared.guilds, name);

/** The guild that a character leads. Refuses when he leads none. */
export function guildLedBy(realm: Realm, character: Character, reason: number = NOT_ADDED.noRight): Guild {
  const guild = ownGuild(realm, character);
  return guild && leaderOf(guild) === character.name ? guild : refuse(reason);
}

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
export function showGuild(realm: Realm, character: Character) {
  const guild = ownGuild(realm, character);
  const body = guild ? `${guild.name}/${titleOf(guild, character.name)?.name}` : '';
  character.send(tell('CHANGEGUILDNAME', { body }));
  realm.tellAll(character, character.changedLook());
  // A player who has just come, or has just become the leader, doesn't know yet that somebody waits for his decision.
  const isAwaited = guild && (guild.applicants.length > 0 || guild.suitors.length > 0);
  if (isAwaited && leaderOf(guild) === character.name) hintLeader(realm, guild);
}

export function showMembers(realm: Realm, members: readonly Member[]) {
  for (const { name } of members) {
    const character = playerNamed(realm, name);
    if (character) showGuild(realm, character);
  }
}

export function tellGuild(realm: Realm, guild: Guild, text: string) {
  for (const { name } of membersOf(guild)) playerNamed(realm, name)?.send(notice(text));
}

const HINT = 3;
/** Informs a player that there is something new in the guild's window. */
const hint = (realm: Realm, name: string) => playerNamed(realm, name)?.send(tell('OPENNEWGUILDDLG', { tag: HINT }));

/** Informs the leader that he has something to decide. */
export const hintLeader = (realm: Realm, guild: Guild) => hint(realm, leaderOf(guild));

/** Informs all members but the one who has caused the news: his window asks for it anyway. */
export function hintOthers(realm: Realm, guild: Guild, doer?: Character) {
  for (const { name } of membersOf(guild)) if (name !== doer?.name) hint(realm, name);
}

/** Deletes all applications of a player. */
export function forgetApplicant(realm: Realm, name: string) {
  for (const guild of realm.shared.guilds) guild.applicants = guild.applicants.filter((one) => one.name !== name);
}

/** Makes somebody a member, or refuses. */
export function join(realm: Realm, guild: Guild, member: Member) {
  const { guilds } = realm.shared;
  const other = guildOf(guilds, member.name);
  if (other) refuse(other === guild ? NOT_ADDED.isOurs : NOT_ADDED.hasGuild);
  if (membersOf(guild).length >= MOST_MEMBERS) refuse(NOT_ADDED.full);
  forgetApplicant(realm, member.name);
  guild.titles[1].members.push(member);
  tellGuild(realm, guild, `${member.name}加入了行会。`);
  showMembers(realm, [member]);
  playerNamed(realm, member.name)?.send(tell('GUILDADDMEMBER_OK'));
}

/** Fields of the message by which the client knows that its player has no guild any more. */
const GONE = { param: 66, tag: 1, series: 99 };

export function removeMembers(realm: Realm, guild: Guild, members: readonly Member[]) {
  for (const title of guild.titles) title.members = title.members.filter((member) => !members.includes(member));
  for (const { name } of members) playerNamed(realm, name)?.send(tell('OPENNEWGUILDDLG', GONE), tell('SENDLEAVEGUILD'));
  showMembers(realm, members);
}

export function disband(realm: Realm, guild: Guild) {
  const { shared } = realm;
  tellGuild(realm, guild, `${guild.name}解散了。`);
  removeMembers(realm, guild, membersOf(guild));
  shared.guilds = shared.guilds.filter((one) => one !== guild);
  const isOther = (name: string) => name !== guild.name;
  for (const one of shared.guilds) {
    const known = [...one.follows, ...one.allies, ...one.suitors, ...one.wars.map((war) => war.guild)];
    if (known.includes(guild.name)) hintOthers(realm, one);
    one.follows = one.follows.filter(isOther);
    one.allies = one.allies.filter(isOther);
    one.suitors = one.suitors.filter(isOther);
    one.wars = one.wars.filter((war) => isOther(war.guild));
  }
}
