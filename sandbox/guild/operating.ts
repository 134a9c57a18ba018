import type { Packet } from '../../src/net/message';
import { refuse } from '../answers';
import { notice } from '../social/speech';
import { tell } from '../tell';
import type { Ask, Requests } from '../world/ask';
import { ahead } from '../world/directions';
import { playerNamed } from '../world/people';
import type { Realm } from '../world/realm';
import { type Guild, leaderOf, membersOf, note, titleOf } from './guild';
import { diplomacy, memberList, summary } from './lists';
import {
  guildLedBy,
  hintLeader,
  hintOthers,
  join,
  memberRecord,
  NOT_ADDED,
  ownGuild,
  removeMembers,
  showMembers,
  tellGuild,
} from './membership';

/** Result codes, for which the client has texts. */
const ALLY = { noRight: -1, failed: -2, notWanted: -4, noGuild: -5 } as const;
const WAR = { isAlly: -1, already: -2, noRight: -3, noGuild: -5 } as const;
const FOLLOW = { done: 0, failed: -1 } as const;
const PART = { done: -1, noAlly: -2 } as const;
const KICK = { noRight: 1, noMember: 2, self: 3 } as const;
const TRANSFER = { failed: -1, noLeader: -6 } as const;
const BAD_TITLE = -7;

const WAR_LASTS = 3 * 3600_000;

interface Operation {
  grant(ask: Ask, text: string): void;
  refusal(reason: number | undefined, text: string): Packet;
}

/** Makes the answers to one kind of operation. `param` chooses the client's texts for them. */
const result =
  (param: number, usualReason: number) =>
  (record = usualReason, body = ''): Packet =>
    tell('GUILDMAKEALLY_FAIL', { param, record, body });

const allied = result(0, ALLY.failed);
const declared = result(1, WAR.already);
const followed = result(2, FOLLOW.failed);
const unfollowed = result(3, FOLLOW.failed);

const otherGuild = (realm: Realm, own: Guild, name: string, reason: number): Guild =>
  realm.shared.guilds.find((guild) => guild.name === name && guild !== own) ?? refuse(reason);

const isAtWar = ({ wars }: Guild, name: string) =>
  wars.some(({ guild, until }) => guild === name && until > Date.now());
const without = (list: readonly string[], name: string) => list.filter((one) => one !== name);

const answerSuitor = ({ accepts }: { accepts: boolean }): Operation => ({
  grant: ({ realm, character }, name) => {
    const own = guildLedBy(realm, character, ALLY.noRight);
    if (!own.suitors.includes(name)) refuse(ALLY.failed);
    const other = otherGuild(realm, own, name, ALLY.noGuild);
    if (accepts && isAtWar(own, name)) refuse(ALLY.failed);
    own.suitors = without(own.suitors, name);
    if (!accepts) return tellGuild(realm, other, `${own.name}谢绝了${name}的结盟请求。`);
    other.suitors = without(other.suitors, own.name);
    for (const [one, ally] of [
      [own, other],
      [other, own],
    ] as const) {
      one.allies.push(ally.name);
      note(one, 'allied', leaderOf(one), ally.name);
      tellGuild(realm, one, `${one.name}与${ally.name}结为同盟。`);
      hintOthers(realm, one, character);
    }
  },
  refusal: allied,
});

/** What members of a guild can do, by the client's numbers. All but `leave` are for its leader. */
const OPERATION = {
  follow: 1,
  askForAlliance: 2,
  declareWar: 3,
  giveTitle: 5,
  transfer: 7,
  leave: 8,
  kick: 9,
  invite: 10,
  unfollow: 11,
  endAlliance: 22,
  acceptAlliance: 221,
  declineAlliance: 222,
} as const;

const operations = new Map<number, Operation>([
  [
    OPERATION.follow,
    {
      grant: ({ realm, character }, name) => {
        const own = guildLedBy(realm, character, FOLLOW.failed);
        if (own.follows.includes(name)) refuse(FOLLOW.failed);
        own.follows.push(otherGuild(realm, own, name, FOLLOW.failed).name);
        note(own, 'followed', character.name, name);
        character.send(followed(FOLLOW.done, name));
      },
      refusal: followed,
    },
  ],
  [
    OPERATION.unfollow,
    {
      grant: ({ realm, character }, name) => {
        const own = guildLedBy(realm, character, FOLLOW.failed);
        if (!own.follows.includes(name)) refuse(FOLLOW.failed);
        own.follows = without(own.follows, name);
        note(own, 'unfollowed', character.name, name);
        character.send(unfollowed(FOLLOW.done, name));
      },
      refusal: unfollowed,
    },
  ],
  [
    OPERATION.askForAlliance,
    {
      grant: ({ realm, character }, name) => {
        const own = guildLedBy(realm, character, ALLY.noRight);
        const other = otherGuild(realm, own, name, ALLY.noGuild);
        if (!other.takesAllies) refuse(ALLY.notWanted);
        if (own.allies.includes(name) || isAtWar(own, name) || other.suitors.includes(own.name)) refuse(ALLY.failed);
        other.suitors.push(own.name);
        character.send(notice(`已向${name}提出结盟，等对方会长定夺。`));
        playerNamed(realm, leaderOf(other))?.send(notice(`${own.name}请求与${name}结盟。`));
        hintLeader(realm, other);
      },
      refusal: allied,
    },
  ],
  [OPERATION.acceptAlliance, answerSuitor({ accepts: true })],
  [OPERATION.declineAlliance, answerSuitor({ accepts: false })],
  [
    OPERATION.endAlliance,
    {
      grant: ({ realm, character }, name) => {
        const own = guildLedBy(realm, character, PART.noAlly);
        if (!own.allies.includes(name)) refuse(PART.noAlly);
        const other = otherGuild(realm, own, name, PART.noAlly);
        own.allies = without(own.allies, name);
        other.allies = without(other.allies, own.name);
        note(own, 'parted', character.name, name);
        note(other, 'parted', leaderOf(other), own.name);
        tellGuild(realm, other, `${own.name}与${name}解除了同盟。`);
        for (const one of [own, other]) hintOthers(realm, one, character);
        character.send(tell('GUILDBREAKALLY_FAIL', { record: PART.done }));
      },
      refusal: (reason = PART.noAlly) => tell('GUILDBREAKALLY_FAIL', { record: reason }),
    },
  ],
  [
    OPERATION.declareWar,
    {
      grant: ({ realm, character }, name) => {
        const own = guildLedBy(realm, character, WAR.noRight);
        const other = otherGuild(realm, own, name, WAR.noGuild);
        if (own.allies.includes(name)) refuse(WAR.isAlly);
        if (isAtWar(own, name)) refuse(WAR.already);
        const until = Date.now() + WAR_LASTS;
        for (const [one, enemy] of [
          [own, other],
          [other, own],
        ] as const) {
          one.suitors = without(one.suitors, enemy.name);
          one.wars = [...one.wars.filter(({ guild }) => guild !== enemy.name), { guild: enemy.name, until }];
          tellGuild(realm, one, `${own.name}向${name}宣战了！`);
          hintOthers(realm, one, character);
        }
        note(own, 'war', character.name, name);
      },
      refusal: declared,
    },
  ],
  [
    OPERATION.giveTitle,
    {
      grant: ({ realm, character }, text) => {
        const [name, who = ''] = text.split('/');
        const own = guildLedBy(realm, character);
        const [leader, ...others] = own.titles;
        const title = others.find((one) => one.name === name) ?? refuse(BAD_TITLE);
        const before = titleOf(own, who) ?? refuse(BAD_TITLE);
        if (before === leader || before === title || title.members.length >= title.most) refuse(BAD_TITLE);
        const moved = before.members.filter((member) => member.name === who);
        before.members = before.members.filter((member) => member.name !== who);
        title.members.push(...moved);
        note(own, 'titled', character.name, who, `设为${title.name}`);
        showMembers(realm, moved);
      },
      refusal: (reason = BAD_TITLE) =>
        reason === NOT_ADDED.noRight
          ? tell('GUILDADDMEMBER_FAIL', { record: reason })
          : tell('GUILDRANKUPDATE_FAIL', { record: reason }),
    },
  ],
  [
    OPERATION.transfer,
    {
      grant: ({ realm, character }, name) => {
        const own = guildLedBy(realm, character, TRANSFER.noLeader);
        const [leader, ordinary] = own.titles;
        const before = titleOf(own, name);
        if (!before || before === leader) return refuse(TRANSFER.failed);
        const next = before.members.filter((member) => member.name === name);
        before.members = before.members.filter((member) => member.name !== name);
        const former = leader.members;
        ordinary.members.push(...former);
        leader.members = next;
        note(own, 'transferred', character.name, name);
        showMembers(realm, [...former, ...next]);
        // From the summary the new leader's client knows what he may do now.
        const newLeader = playerNamed(realm, name);
        newLeader?.send(summary(realm, own, newLeader));
      },
      refusal: result(7, TRANSFER.failed),
    },
  ],
  [
    OPERATION.leave,
    {
      grant: ({ realm, character }) => {
        const own = ownGuild(realm, character);
        if (!own || leaderOf(own) === character.name) return refuse();
        note(own, 'left', character.name);
        removeMembers(
          realm,
          own,
          membersOf(own).filter(({ name }) => name === character.name),
        );
      },
      refusal: result(8, -1),
    },
  ],
  [
    OPERATION.kick,
    {
      grant: ({ realm, character }, name) => {
        const own = guildLedBy(realm, character, KICK.noRight);
        if (name === character.name) refuse(KICK.self);
        const member = membersOf(own).find((one) => one.name === name) ?? refuse(KICK.noMember);
        removeMembers(realm, own, [member]);
        playerNamed(realm, name)?.send(notice(`你已被请出${own.name}。`));
        note(own, 'kicked', character.name, name);
        // The client asks only for the summary, so the members are sent without a request.
        character.send(tell('GUILDDELMEMBER_OK'), memberList(realm, own));
      },
      refusal: (reason = KICK.noRight) => tell('GUILDDELMEMBER_FAIL', { record: reason }),
    },
  ],
  [
    OPERATION.invite,
    {
      grant: ({ realm, character }, name) => {
        const own = guildLedBy(realm, character);
        const guest = playerNamed(realm, name) ?? refuse(NOT_ADDED.notFacing);
        // A guest agrees by looking at the leader from the next cell.
        const { x, y } = ahead(guest, guest.dir);
        if (guest.map !== character.map || x !== character.x || y !== character.y) refuse(NOT_ADDED.notFacing);
        join(realm, own, memberRecord(guest));
        note(own, 'invited', character.name, name);
      },
      refusal: (reason = NOT_ADDED.noRight) => tell('GUILDADDMEMBER_FAIL', { record: reason }),
    },
  ],
]);

export const operatingAnswers: Requests = {
  GUILDOPERATE: {
    grant: (ask) => (operations.get(ask.message.record) ?? refuse()).grant(ask, ask.message.text()),
    refusal: ({ message }, reason) => operations.get(message.record)?.refusal(reason, message.text()) ?? [],
  },
};

/** The command of the switch for alliances. */
export function switchAlliances({ realm, character }: Ask) {
  const own = ownGuild(realm, character) ?? refuse();
  if (leaderOf(own) === character.name) own.takesAllies = !own.takesAllies;
  // The client has moved the switch already. For players who may not do so it is set back.
  else character.send(summary(realm, own, character), diplomacy(own));
}
