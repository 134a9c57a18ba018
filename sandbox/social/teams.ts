import { noReply, refuse } from '../answers';
import { serverPacket } from '../server-packet';
import type { Actor } from '../world/actor';
import { Character } from '../world/character';
import { distance } from '../world/directions';
import type { Realm } from '../world/realm';
import type { WorldHandlers } from '../world/request';
import { SimulatedPlayer } from '../world/simulated-players';
import { importantMessages, systemMessage } from './chat-messages';
import { findPlayerActor, friendRecord, guildNameOf, hasBlocked } from './people';
import { type Team, teammates, teams } from './team';

const MAX_MEMBERS = 10;
/** Cells within which a team can be found, and within which its members share experience. */
const NEAR_CELLS = 15;
const ANSWER_DELAY_MS = 1500;
/** Milliseconds between two checks whether the level or the map of a member has changed. */
const CHECK_INTERVAL_MS = 2000;

const leaderOf = (team: Team) => team.members[0];
const teamLedBy = (person: Actor): Team | undefined => {
  const team = teams.get(person);
  return team && leaderOf(team) === person ? team : undefined;
};

/** Who gets experience from a fight: the player, and the members of his team near him. */
export const nearbyTeammates = (character: Character): Character[] =>
  teammates(character)
    .filter((teammate) => teammate instanceof Character)
    .filter(
      (teammate) => teammate === character || (teammate.session && !teammate.dead && isNear(teammate, character)),
    );

const isNear = (actor: Actor, other: Actor) => actor.map === other.map && distance(actor, other) <= NEAR_CELLS;

const sendToPlayer = (person: Actor | undefined, ...messages: Parameters<Character['send']>) => {
  if (person instanceof Character) person.send(...messages);
};

/** The members of a team, as the client lists them. The first one leads it. */
const memberRows = ({ members, realm }: Team) =>
  members.map((member, index) => {
    const { name, job, sex, level } = friendRecord(member);
    return {
      name,
      level,
      sex,
      job,
      guild: guildNameOf(realm, name),
      captain: index === 0 ? 1 : 0,
      map: member.map.name,
      members: members.length,
    };
  });

function sendMemberList(team: Team) {
  const rows = memberRows(team);
  team.sentRows = JSON.stringify(rows);
  for (const member of team.members) sendToPlayer(member, serverPacket('GROUPMEMBERS', { body: rows }));
}

/** Ends somebody's membership in his team. */
function endMembership(person: Actor) {
  teams.delete(person);
  if (person instanceof SimulatedPlayer) person.leader = undefined;
  sendToPlayer(person, serverPacket('GROUPCANCEL'));
}

function announceToTeam(team: Team, text: string) {
  for (const member of team.members) sendToPlayer(member, ...importantMessages(text));
}

/** Simulated players walk behind the leader of their team. */
function letSimulatedPlayersFollow(team: Team) {
  const leader = leaderOf(team);
  for (const member of team.members) if (member instanceof SimulatedPlayer && member !== leader) member.leader = leader;
}

/**
 * Removes somebody from his team. If he was the leader, the next player leads it. The team ends when one member is
 * left, or when its leader leaves only simulated players behind.
 */
export function leaveTeam(person: Actor) {
  const team = teams.get(person);
  if (!team) return;
  const wasLeader = leaderOf(team) === person;
  team.members = team.members.filter((member) => member !== person);
  if (wasLeader) team.members.sort((a, b) => Number(b instanceof Character) - Number(a instanceof Character));
  endMembership(person);
  announceToTeam(team, `${person.name}离开了队伍。`);
  sendToPlayer(person, systemMessage('你离开了队伍。'));
  const isOver = team.members.length < 2 || (wasLeader && leaderOf(team) instanceof SimulatedPlayer);
  if (isOver) {
    for (const member of team.members.splice(0)) endMembership(member);
    return;
  }
  letSimulatedPlayersFollow(team);
  sendMemberList(team);
  if (!wasLeader) return;
  for (const applicant of team.applicants) sendToPlayer(leaderOf(team), applicationMessage(applicant));
}

/** Sends the list of members again whenever it has changed, for example by a new level. */
function watchMemberChanges(team: Team) {
  team.realm.after(CHECK_INTERVAL_MS, () => {
    if (!team.members.length) return;
    if (JSON.stringify(memberRows(team)) !== team.sentRows) sendMemberList(team);
    watchMemberChanges(team);
  });
}

function createTeam(realm: Realm, ...members: Actor[]) {
  const team: Team = { realm, members, applicants: new Set(), sentRows: '' };
  for (const member of members) teams.set(member, team);
  letSimulatedPlayersFollow(team);
  watchMemberChanges(team);
  return team;
}

function addMember(team: Team, person: Actor) {
  team.applicants.delete(person);
  team.members.push(person);
  teams.set(person, team);
  letSimulatedPlayersFollow(team);
  announceToTeam(team, `${person.name}加入了队伍。`);
  sendMemberList(team);
}

/** Leaves the team. If the player is in none any more, his client is only informed again. */
const leaveByRequest = (person: Character) => (teams.has(person) ? leaveTeam(person) : endMembership(person));

/** Lets somebody join who has applied for it. */
function acceptApplicant(team: Team, person: Actor) {
  addMember(team, person);
  sendToPlayer(person, serverPacket('GROUPAPPLY', { body: { name: leaderOf(team)?.name ?? '' } }));
}

/** `record` of the message to a leader. The same message, without it, tells the applicant that he has been accepted. */
const SOMEBODY_APPLIES = 1;

/** Tells the leader of a team that somebody wants to join it. */
function applicationMessage(person: Actor) {
  const { name, level, job } = friendRecord(person);
  return serverPacket('GROUPAPPLY', { record: SOMEBODY_APPLIES, body: { name, level, job } });
}

/** Simulated players accept all invitations. */
const acceptsInvitations = (person: Actor) =>
  !(person instanceof Character) || person.savedData.social.takesInvitations;

const CREATE_ERROR = { inTeam: -1, unknown: -2, taken: -3, unwilling: -4, blocked: -6, selfUnwilling: -9 } as const;
/** Reasons why no team was formed. The client itself shows them only while its team panel is open. */
const CREATE_ERROR_TEXTS = new Map<number, string>([
  [CREATE_ERROR.inTeam, '你已经有队伍了。'],
  [CREATE_ERROR.taken, '对方已经有队伍了。'],
  [CREATE_ERROR.unwilling, '对方不接受组队邀请。'],
  [CREATE_ERROR.blocked, '对方不接受组队邀请。'],
]);
const INVITE_ERROR = { noTeam: -1, unknown: -2, member: -3, unwilling: -4, taken: -5 } as const;
const APPLY_ERROR = { inTeam: -1, unknown: -2, blocked: -3, full: -4, waiting: -5 } as const;

export const teamAnswers: WorldHandlers = {
  /** Allows or forbids other players to invite him to a team. */
  GROUPMODE: {
    handle: ({ character, message: { param: invitationSwitch } }) => {
      const { social } = character.savedData;
      const takesInvitations = invitationSwitch === 1;
      if (social.takesInvitations === takesInvitations) return;
      social.takesInvitations = takesInvitations;
      character.send(serverPacket('GROUPMODECHANGED'));
    },
    refusal: noReply,
  },

  CREATEGROUP: {
    handle: ({ realm, character, message }) => {
      if (teams.has(character)) refuse(CREATE_ERROR.inTeam);
      const other = findPlayerActor(realm, message.decodeText()) ?? refuse(CREATE_ERROR.unknown);
      if (other === character) refuse(CREATE_ERROR.unknown);
      if (hasBlocked(other, character.name)) refuse(CREATE_ERROR.blocked);
      if (teams.has(other)) refuse(CREATE_ERROR.taken);
      if (!acceptsInvitations(other)) {
        sendToPlayer(
          other,
          serverPacket('CREATEGROUP_FAIL', { record: CREATE_ERROR.selfUnwilling, body: character.name }),
        );
        refuse(CREATE_ERROR.unwilling);
      }
      const team = createTeam(realm, character, other);
      character.send(serverPacket('CREATEGROUP_OK'));
      announceToTeam(team, `${character.name}和${other.name}组成了队伍。`);
      sendMemberList(team);
    },
    refusal: (_request, reason = CREATE_ERROR.unknown) => serverPacket('CREATEGROUP_FAIL', { record: reason }),
    explanation: (_request, reason = CREATE_ERROR.unknown) =>
      importantMessages(CREATE_ERROR_TEXTS.get(reason) ?? '组队没有成功。'),
  },

  ADDGROUPMEMBER: {
    handle: ({ realm, character, message }) => {
      const team = teamLedBy(character) ?? refuse(INVITE_ERROR.noTeam);
      const other = findPlayerActor(realm, message.decodeText()) ?? refuse(INVITE_ERROR.unknown);
      if (team.members.includes(other)) refuse(INVITE_ERROR.member);
      if (teams.has(other)) refuse(INVITE_ERROR.taken);
      if (!acceptsInvitations(other) || hasBlocked(other, character.name) || team.members.length >= MAX_MEMBERS)
        refuse(INVITE_ERROR.unwilling);
      character.send(serverPacket('GROUPADDMEM_OK'));
      addMember(team, other);
    },
    refusal: (_request, reason = INVITE_ERROR.unknown) => serverPacket('GROUPADDMEM_FAIL', { record: reason }),
  },

  /** The leader removes a member, or leaves the team himself. */
  DELGROUPMEMBER: {
    handle: ({ character, message }) => {
      const name = message.decodeText();
      if (name === character.name) return leaveByRequest(character);
      const team = teamLedBy(character) ?? refuse();
      const member = team.members.find((teamMember) => teamMember.name === name);
      character.send(serverPacket('GROUPDELMEM_OK'));
      // He may have left by himself.
      if (member) leaveTeam(member);
      else sendMemberList(team);
    },
    refusal: () => serverPacket('GROUPDELMEM_FAIL'),
  },
  GROUPLEAVE: {
    handle: ({ character }) => leaveByRequest(character),
    refusal: () => serverPacket('GROUPDELMEM_FAIL'),
  },

  GROUPLIST: {
    handle: ({ realm, character }) => {
      const nearbyActors = [...realm.actorsOn(character.map)].filter(
        (actor) => distance(actor, character) <= NEAR_CELLS,
      );
      const foundTeams = new Set(nearbyActors.flatMap((actor) => teams.get(actor) ?? []));
      const ownTeam = teams.get(character);
      if (ownTeam) foundTeams.delete(ownTeam);
      const rows = [...foundTeams].map((team) => {
        const { name = '' } = leaderOf(team) ?? {};
        return { name, members: team.members.length, captain: name };
      });
      character.send(serverPacket('GROUPLIST', { body: rows }));
    },
    refusal: noReply,
  },

  GROUPAPPLY: {
    handle: ({ realm, character, message }) => {
      if (teams.has(character)) refuse(APPLY_ERROR.inTeam);
      const captain = findPlayerActor(realm, message.decodeText()) ?? refuse(APPLY_ERROR.unknown);
      const team = teamLedBy(captain) ?? refuse(APPLY_ERROR.unknown);
      if (hasBlocked(captain, character.name)) refuse(APPLY_ERROR.blocked);
      if (team.members.length >= MAX_MEMBERS) refuse(APPLY_ERROR.full);
      if (team.applicants.has(character)) refuse(APPLY_ERROR.waiting);
      team.applicants.add(character);
      sendToPlayer(captain, applicationMessage(character));
      if (captain instanceof SimulatedPlayer)
        realm.after(ANSWER_DELAY_MS, () => {
          const isWaiting = team.applicants.delete(character);
          if (isWaiting && !teams.has(character) && teamLedBy(captain)) acceptApplicant(team, character);
        });
    },
    refusal: (_request, reason = APPLY_ERROR.unknown) => serverPacket('GROUPAPPLY_FAIL', { record: reason }),
  },
  GROUPACCEPT: {
    handle: ({ character, message }) => {
      const team = teamLedBy(character) ?? refuse();
      const person = [...team.applicants].find(({ name }) => name === message.decodeText());
      if (!person) return;
      team.applicants.delete(person);
      const isAway = person instanceof Character && !person.session;
      if (isAway || teams.has(person) || team.members.length >= MAX_MEMBERS)
        character.send(systemMessage(`${person.name}已经不能加入队伍。`));
      else acceptApplicant(team, person);
    },
    refusal: () => serverPacket('GROUPACCEPT_FAIL', { record: -1 }),
  },
  GROUPREFUSE: {
    handle: ({ character, message }) => {
      const team = teamLedBy(character) ?? refuse();
      const person = [...team.applicants].find(({ name }) => name === message.decodeText()) ?? refuse();
      team.applicants.delete(person);
      sendToPlayer(person, systemMessage(`${character.name}拒绝了你的入队申请。`));
    },
    refusal: noReply,
  },
};

/** For a player who has come back: the members of his team, if he still has one, and those who want to join it. */
export const teamMessages = (character: Character) => {
  const team = teams.get(character);
  const applicants = teamLedBy(character)?.applicants ?? [];
  return [
    serverPacket('GROUPMEMBERS', { body: team ? memberRows(team) : [] }),
    ...[...applicants].map(applicationMessage),
  ];
};

/** Two simulated players are a team from the start. */
export function createSimulatedTeam(realm: Realm) {
  const pair = ['陆行舟', '柳依依'].flatMap((name) => findPlayerActor(realm, name) ?? []);
  createTeam(realm, ...pair);
}
