import { refuse, silence } from '../answers';
import { tell } from '../tell';
import type { Actor } from '../world/actor';
import type { Requests } from '../world/ask';
import { Character } from '../world/character';
import { distance } from '../world/directions';
import type { Realm } from '../world/realm';
import { Stroller } from '../world/travellers';
import { guildName, hasBlocked, personNamed, profileOf } from './people';
import { notice, remarks } from './speech';
import { type Team, teammates, teams } from './team';

const MOST = 10;
/** Cells within which a team can be found, and within which its members share experience. */
const NEAR = 15;
const THOUGHT = 1500;
/** Milliseconds between two checks whether the level or the map of a member has changed. */
const NEWS = 2000;

const leaderOf = (team: Team) => team.members[0];
const teamLedBy = (person: Actor): Team | undefined => {
  const team = teams.get(person);
  return team && leaderOf(team) === person ? team : undefined;
};

/** Who gets experience from a fight: the player, and the members of his team near him. */
export const teammatesNear = (character: Character): Character[] =>
  teammates(character)
    .filter((one) => one instanceof Character)
    .filter((one) => one === character || (one.player && !one.dead && isNear(one, character)));

const isNear = (one: Actor, other: Actor) => one.map === other.map && distance(one, other) <= NEAR;

const send = (person: Actor | undefined, ...news: Parameters<Character['send']>) => {
  if (person instanceof Character) person.send(...news);
};

const rowsOf = ({ members, realm }: Team) =>
  members.map((member, index) => {
    const { name, job, sex, level } = profileOf(member);
    return {
      name,
      level,
      sex,
      job,
      guild: guildName(realm, name),
      captain: index === 0 ? 1 : 0,
      map: member.map.name,
      members: members.length,
    };
  });

function tellMembers(team: Team) {
  const rows = rowsOf(team);
  team.sentRows = JSON.stringify(rows);
  for (const member of team.members) send(member, tell('GROUPMEMBERS', { body: rows }));
}

/** Ends somebody's membership in his team. */
function release(person: Actor) {
  teams.delete(person);
  if (person instanceof Stroller) person.leader = undefined;
  send(person, tell('GROUPCANCEL'));
}

function announce(team: Team, text: string) {
  for (const member of team.members) send(member, ...remarks(text));
}

function followLeader(team: Team) {
  const leader = leaderOf(team);
  for (const member of team.members) if (member instanceof Stroller && member !== leader) member.leader = leader;
}

/**
 * Removes somebody from his team. If he was the leader, the next player leads it. The team ends when one member is
 * left, or when its leader leaves only simulated players behind.
 */
export function leaveTeam(person: Actor) {
  const team = teams.get(person);
  if (!team) return;
  const hasLed = leaderOf(team) === person;
  team.members = team.members.filter((member) => member !== person);
  if (hasLed) team.members.sort((a, b) => Number(b instanceof Character) - Number(a instanceof Character));
  release(person);
  announce(team, `${person.name}离开了队伍。`);
  send(person, notice('你离开了队伍。'));
  const isOver = team.members.length < 2 || (hasLed && leaderOf(team) instanceof Stroller);
  if (isOver) {
    for (const member of team.members.splice(0)) release(member);
    return;
  }
  followLeader(team);
  tellMembers(team);
  if (!hasLed) return;
  for (const applicant of team.applicants) send(leaderOf(team), application(applicant));
}

function watchMembers(team: Team) {
  team.realm.after(NEWS, () => {
    if (!team.members.length) return;
    if (JSON.stringify(rowsOf(team)) !== team.sentRows) tellMembers(team);
    watchMembers(team);
  });
}

function formTeam(realm: Realm, ...members: Actor[]) {
  const team: Team = { realm, members, applicants: new Set(), sentRows: '' };
  for (const member of members) teams.set(member, team);
  followLeader(team);
  watchMembers(team);
  return team;
}

function join(team: Team, person: Actor) {
  team.applicants.delete(person);
  team.members.push(person);
  teams.set(person, team);
  followLeader(team);
  announce(team, `${person.name}加入了队伍。`);
  tellMembers(team);
}

/** Leaves the team. If the player is in none any more, his client is only informed again. */
const leaveByRequest = (person: Character) => (teams.has(person) ? leaveTeam(person) : release(person));

/** Lets somebody join who has applied for it. */
function acceptApplicant(team: Team, person: Actor) {
  join(team, person);
  send(person, tell('GROUPAPPLY', { body: { name: leaderOf(team)?.name ?? '' } }));
}

function application(person: Actor) {
  const { name, level, job } = profileOf(person);
  return tell('GROUPAPPLY', { record: 1, body: { name, level, job } });
}

/** Simulated players accept all invitations. */
const takesInvitations = (person: Actor) => !(person instanceof Character) || person.parts.social.takesInvitations;

const FORM = { inTeam: -1, unknown: -2, taken: -3, unwilling: -4, blocked: -6, selfUnwilling: -9 } as const;
/** Reasons why no team was formed. The client itself shows them only while its team panel is open. */
const NOT_FORMED = new Map<number, string>([
  [FORM.inTeam, '你已经有队伍了。'],
  [FORM.taken, '对方已经有队伍了。'],
  [FORM.unwilling, '对方不接受组队邀请。'],
  [FORM.blocked, '对方不接受组队邀请。'],
]);
const INVITE = { noTeam: -1, unknown: -2, member: -3, unwilling: -4, taken: -5 } as const;
const APPLY = { inTeam: -1, unknown: -2, blocked: -3, full: -4, waiting: -5 } as const;

export const teamAnswers: Requests = {
  GROUPMODE: {
    grant: ({ character, message: { param } }) => {
      const { social } = character.parts;
      const takesInvitations = param === 1;
      if (social.takesInvitations === takesInvitations) return;
      social.takesInvitations = takesInvitations;
      character.send(tell('GROUPMODECHANGED'));
    },
    refusal: silence,
  },

  CREATEGROUP: {
    grant: ({ realm, character, message }) => {
      if (teams.has(character)) refuse(FORM.inTeam);
      const other = personNamed(realm, message.text()) ?? refuse(FORM.unknown);
      if (other === character) refuse(FORM.unknown);
      if (hasBlocked(other, character.name)) refuse(FORM.blocked);
      if (teams.has(other)) refuse(FORM.taken);
      if (!takesInvitations(other)) {
        send(other, tell('CREATEGROUP_FAIL', { record: FORM.selfUnwilling, body: character.name }));
        refuse(FORM.unwilling);
      }
      const team = formTeam(realm, character, other);
      character.send(tell('CREATEGROUP_OK'));
      announce(team, `${character.name}和${other.name}组成了队伍。`);
      tellMembers(team);
    },
    refusal: (_ask, reason = FORM.unknown) => tell('CREATEGROUP_FAIL', { record: reason }),
    excuse: (_ask, reason = FORM.unknown) => remarks(NOT_FORMED.get(reason) ?? '组队没有成功。'),
  },

  ADDGROUPMEMBER: {
    grant: ({ realm, character, message }) => {
      const team = teamLedBy(character) ?? refuse(INVITE.noTeam);
      const other = personNamed(realm, message.text()) ?? refuse(INVITE.unknown);
      if (team.members.includes(other)) refuse(INVITE.member);
      if (teams.has(other)) refuse(INVITE.taken);
      if (!takesInvitations(other) || hasBlocked(other, character.name) || team.members.length >= MOST)
        refuse(INVITE.unwilling);
      character.send(tell('GROUPADDMEM_OK'));
      join(team, other);
    },
    refusal: (_ask, reason = INVITE.unknown) => tell('GROUPADDMEM_FAIL', { record: reason }),
  },

  /** The leader removes a member, or leaves the team himself. */
  DELGROUPMEMBER: {
    grant: ({ character, message }) => {
      const name = message.text();
      if (name === character.name) return leaveByRequest(character);
      const team = teamLedBy(character) ?? refuse();
      const member = team.members.find((one) => one.name === name);
      character.send(tell('GROUPDELMEM_OK'));
      // He may have left by himself.
      if (member) leaveTeam(member);
      else tellMembers(team);
    },
    refusal: () => tell('GROUPDELMEM_FAIL'),
  },
  GROUPLEAVE: {
    grant: ({ character }) => leaveByRequest(character),
    refusal: () => tell('GROUPDELMEM_FAIL'),
  },

  GROUPLIST: {
    grant: ({ realm, character }) => {
      const near = [...realm.on(character.map)].filter((actor) => distance(actor, character) <= NEAR);
      const found = new Set(near.flatMap((actor) => teams.get(actor) ?? []));
      const own = teams.get(character);
      if (own) found.delete(own);
      const rows = [...found].map((team) => {
        const { name = '' } = leaderOf(team) ?? {};
        return { name, members: team.members.length, captain: name };
      });
      character.send(tell('GROUPLIST', { body: rows }));
    },
    refusal: silence,
  },

  GROUPAPPLY: {
    grant: ({ realm, character, message }) => {
      if (teams.has(character)) refuse(APPLY.inTeam);
      const captain = personNamed(realm, message.text()) ?? refuse(APPLY.unknown);
      const team = teamLedBy(captain) ?? refuse(APPLY.unknown);
      if (hasBlocked(captain, character.name)) refuse(APPLY.blocked);
      if (team.members.length >= MOST) refuse(APPLY.full);
      if (team.applicants.has(character)) refuse(APPLY.waiting);
      team.applicants.add(character);
      send(captain, application(character));
      if (captain instanceof Stroller)
        realm.after(THOUGHT, () => {
          const isWaiting = team.applicants.delete(character);
          if (isWaiting && !teams.has(character) && teamLedBy(captain)) acceptApplicant(team, character);
        });
    },
    refusal: (_ask, reason = APPLY.unknown) => tell('GROUPAPPLY_FAIL', { record: reason }),
  },
  GROUPACCEPT: {
    grant: ({ character, message }) => {
      const team = teamLedBy(character) ?? refuse();
      const person = [...team.applicants].find(({ name }) => name === message.text());
      if (!person) return;
      team.applicants.delete(person);
      const isAway = person instanceof Character && !person.player;
      if (isAway || teams.has(person) || team.members.length >= MOST)
        character.send(notice(`${person.name}已经不能加入队伍。`));
      else acceptApplicant(team, person);
    },
    refusal: () => tell('GROUPACCEPT_FAIL', { record: -1 }),
  },
  GROUPREFUSE: {
    grant: ({ character, message }) => {
      const team = teamLedBy(character) ?? refuse();
      const person = [...team.applicants].find(({ name }) => name === message.text()) ?? refuse();
      team.applicants.delete(person);
      send(person, notice(`${character.name}拒绝了你的入队申请。`));
    },
    refusal: silence,
  },
};

/** For a player who has come back: the members of his team, if he still has one, and those who want to join it. */
export const teamNews = (character: Character) => {
  const team = teams.get(character);
  const applicants = teamLedBy(character)?.applicants ?? [];
  return [tell('GROUPMEMBERS', { body: team ? rowsOf(team) : [] }), ...[...applicants].map(application)];
};

/** Two simulated players are a team from the start. */
export function settleTeam(realm: Realm) {
  const pair = ['陆行舟', '柳依依'].flatMap((name) => personNamed(realm, name) ?? []);
  formTeam(realm, ...pair);
}
