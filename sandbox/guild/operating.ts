import type { Packet } from '../../src/net/message';
import { refuse } from '../answers';
import { serverPacket } from '../server-packet';
import { systemMessage } from '../social/chat-messages';
import { cellAhead } from '../world/directions';
import { findOnlineCharacter } from '../world/online-characters';
import type { Realm } from '../world/realm';
import type { WorldHandlers, WorldRequest } from '../world/request';
import { addLogEntry, type Guild, leaderName, membersOf, titleOfMember } from './guild';
import { diplomacyMessage, memberListMessage, summaryMessage } from './lists';
import {
  ADD_MEMBER_ERROR,
  addMember,
  broadcastGuildOf,
  hintLeaderOfNews,
  hintOthersOfNews,
  memberRecord,
  notifyGuild,
  ownGuild,
  removeMembers,
  requireLedGuild,
} from './membership';

/** Result codes, for which the client has texts. */
const ALLIANCE_RESULT = { noRight: -1, failed: -2, notWanted: -4, noGuild: -5 } as const;
const WAR_RESULT = { isAlly: -1, already: -2, noRight: -3, noGuild: -5 } as const;
const FOLLOW_RESULT = { done: 0, failed: -1 } as const;
const END_ALLIANCE_RESULT = { done: -1, noAlly: -2 } as const;
const KICK_ERROR = { noRight: 1, noMember: 2, self: 3 } as const;
const TRANSFER_ERROR = { failed: -1, noLeader: -6 } as const;
const ERROR_BAD_TITLE = -7;

const WAR_DURATION_MS = 3 * 3600_000;

interface OperationHandler {
  handle(request: WorldRequest, text: string): void;
  refusal(reason: number | undefined, text: string): Packet;
}

const LEAVE_FAILED = -1;

/** Operations whose results the client has texts for, by the number in `param` of the answer. */
const RESULT_KIND = { alliance: 0, war: 1, follow: 2, unfollow: 3, transfer: 7, leave: 8 } as const;

/**
 * Returns a function that makes the answers to one kind of operation, such as a declaration of war. `record` is the
 * result code. The message also reports successes, despite its name.
 */
const resultMessage =
  (resultKind: number, defaultReason: number) =>
  (record = defaultReason, body = ''): Packet =>
    serverPacket('GUILDMAKEALLY_FAIL', { param: resultKind, record, body });

const allianceMessage = resultMessage(RESULT_KIND.alliance, ALLIANCE_RESULT.failed);
const warMessage = resultMessage(RESULT_KIND.war, WAR_RESULT.already);
const followMessage = resultMessage(RESULT_KIND.follow, FOLLOW_RESULT.failed);
const unfollowMessage = resultMessage(RESULT_KIND.unfollow, FOLLOW_RESULT.failed);

const requireOtherGuild = (realm: Realm, myGuild: Guild, name: string, reason: number): Guild =>
  realm.shared.guilds.find((guild) => guild.name === name && guild !== myGuild) ?? refuse(reason);

const isAtWar = ({ wars }: Guild, enemyName: string) =>
  wars.some(({ guild, until }) => guild === enemyName && until > Date.now());
const withoutName = (names: readonly string[], name: string) => names.filter((listedName) => listedName !== name);

/** The leader's decision about one of the `suitors`, the guilds that ask his guild for an alliance. */
const answerAllianceRequest = ({ accepts }: { accepts: boolean }): OperationHandler => ({
  handle: ({ realm, character }, guildName) => {
    const myGuild = requireLedGuild(realm, character, ALLIANCE_RESULT.noRight);
    if (!myGuild.suitors.includes(guildName)) refuse(ALLIANCE_RESULT.failed);
    const otherGuild = requireOtherGuild(realm, myGuild, guildName, ALLIANCE_RESULT.noGuild);
    if (accepts && isAtWar(myGuild, guildName)) refuse(ALLIANCE_RESULT.failed);
    myGuild.suitors = withoutName(myGuild.suitors, guildName);
    if (!accepts) return notifyGuild(realm, otherGuild, `${myGuild.name}谢绝了${guildName}的结盟请求。`);
    otherGuild.suitors = withoutName(otherGuild.suitors, myGuild.name);
    for (const [guild, ally] of [
      [myGuild, otherGuild],
      [otherGuild, myGuild],
    ] as const) {
      guild.allies.push(ally.name);
      addLogEntry(guild, 'allied', leaderName(guild), ally.name);
      notifyGuild(realm, guild, `${guild.name}与${ally.name}结为同盟。`);
      hintOthersOfNews(realm, guild, character);
    }
  },
  refusal: allianceMessage,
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

const operationHandlers = new Map<number, OperationHandler>([
  [
    OPERATION.follow,
    {
      handle: ({ realm, character }, guildName) => {
        const myGuild = requireLedGuild(realm, character, FOLLOW_RESULT.failed);
        if (myGuild.follows.includes(guildName)) refuse(FOLLOW_RESULT.failed);
        myGuild.follows.push(requireOtherGuild(realm, myGuild, guildName, FOLLOW_RESULT.failed).name);
        addLogEntry(myGuild, 'followed', character.name, guildName);
        character.send(followMessage(FOLLOW_RESULT.done, guildName));
      },
      refusal: followMessage,
    },
  ],
  [
    OPERATION.unfollow,
    {
      handle: ({ realm, character }, guildName) => {
        const myGuild = requireLedGuild(realm, character, FOLLOW_RESULT.failed);
        if (!myGuild.follows.includes(guildName)) refuse(FOLLOW_RESULT.failed);
        myGuild.follows = withoutName(myGuild.follows, guildName);
        addLogEntry(myGuild, 'unfollowed', character.name, guildName);
        character.send(unfollowMessage(FOLLOW_RESULT.done, guildName));
      },
      refusal: unfollowMessage,
    },
  ],
  [
    OPERATION.askForAlliance,
    {
      handle: ({ realm, character }, guildName) => {
        const myGuild = requireLedGuild(realm, character, ALLIANCE_RESULT.noRight);
        const otherGuild = requireOtherGuild(realm, myGuild, guildName, ALLIANCE_RESULT.noGuild);
        if (!otherGuild.takesAllies) refuse(ALLIANCE_RESULT.notWanted);
        if (
          myGuild.allies.includes(guildName) ||
          isAtWar(myGuild, guildName) ||
          otherGuild.suitors.includes(myGuild.name)
        )
          refuse(ALLIANCE_RESULT.failed);
        otherGuild.suitors.push(myGuild.name);
        character.send(systemMessage(`已向${guildName}提出结盟，等对方会长定夺。`));
        findOnlineCharacter(realm, leaderName(otherGuild))?.send(
          systemMessage(`${myGuild.name}请求与${guildName}结盟。`),
        );
        hintLeaderOfNews(realm, otherGuild);
      },
      refusal: allianceMessage,
    },
  ],
  [OPERATION.acceptAlliance, answerAllianceRequest({ accepts: true })],
  [OPERATION.declineAlliance, answerAllianceRequest({ accepts: false })],
  [
    OPERATION.endAlliance,
    {
      handle: ({ realm, character }, guildName) => {
        const myGuild = requireLedGuild(realm, character, END_ALLIANCE_RESULT.noAlly);
        if (!myGuild.allies.includes(guildName)) refuse(END_ALLIANCE_RESULT.noAlly);
        const otherGuild = requireOtherGuild(realm, myGuild, guildName, END_ALLIANCE_RESULT.noAlly);
        myGuild.allies = withoutName(myGuild.allies, guildName);
        otherGuild.allies = withoutName(otherGuild.allies, myGuild.name);
        addLogEntry(myGuild, 'parted', character.name, guildName);
        addLogEntry(otherGuild, 'parted', leaderName(otherGuild), myGuild.name);
        notifyGuild(realm, otherGuild, `${myGuild.name}与${guildName}解除了同盟。`);
        for (const guild of [myGuild, otherGuild]) hintOthersOfNews(realm, guild, character);
        character.send(serverPacket('GUILDBREAKALLY_FAIL', { record: END_ALLIANCE_RESULT.done }));
      },
      refusal: (reason = END_ALLIANCE_RESULT.noAlly) => serverPacket('GUILDBREAKALLY_FAIL', { record: reason }),
    },
  ],
  [
    OPERATION.declareWar,
    {
      handle: ({ realm, character }, guildName) => {
        const myGuild = requireLedGuild(realm, character, WAR_RESULT.noRight);
        const otherGuild = requireOtherGuild(realm, myGuild, guildName, WAR_RESULT.noGuild);
        if (myGuild.allies.includes(guildName)) refuse(WAR_RESULT.isAlly);
        if (isAtWar(myGuild, guildName)) refuse(WAR_RESULT.already);
        const until = Date.now() + WAR_DURATION_MS;
        for (const [guild, enemy] of [
          [myGuild, otherGuild],
          [otherGuild, myGuild],
        ] as const) {
          guild.suitors = withoutName(guild.suitors, enemy.name);
          guild.wars = [...guild.wars.filter((war) => war.guild !== enemy.name), { guild: enemy.name, until }];
          notifyGuild(realm, guild, `${myGuild.name}向${guildName}宣战了！`);
          hintOthersOfNews(realm, guild, character);
        }
        addLogEntry(myGuild, 'war', character.name, guildName);
      },
      refusal: warMessage,
    },
  ],
  [
    OPERATION.giveTitle,
    {
      handle: ({ realm, character }, text) => {
        const [titleName, memberName = ''] = text.split('/');
        const myGuild = requireLedGuild(realm, character);
        const [leaderTitle, ...otherTitles] = myGuild.titles;
        const title = otherTitles.find(({ name }) => name === titleName) ?? refuse(ERROR_BAD_TITLE);
        const previousTitle = titleOfMember(myGuild, memberName) ?? refuse(ERROR_BAD_TITLE);
        if (previousTitle === leaderTitle || previousTitle === title || title.members.length >= title.most)
          refuse(ERROR_BAD_TITLE);
        const movedMembers = previousTitle.members.filter((member) => member.name === memberName);
        previousTitle.members = previousTitle.members.filter((member) => member.name !== memberName);
        title.members.push(...movedMembers);
        addLogEntry(myGuild, 'titled', character.name, memberName, `设为${title.name}`);
        broadcastGuildOf(realm, movedMembers);
      },
      refusal: (reason = ERROR_BAD_TITLE) =>
        reason === ADD_MEMBER_ERROR.noRight
          ? serverPacket('GUILDADDMEMBER_FAIL', { record: reason })
          : serverPacket('GUILDRANKUPDATE_FAIL', { record: reason }),
    },
  ],
  [
    OPERATION.transfer,
    {
      handle: ({ realm, character }, memberName) => {
        const myGuild = requireLedGuild(realm, character, TRANSFER_ERROR.noLeader);
        const [leaderTitle, memberTitle] = myGuild.titles;
        const previousTitle = titleOfMember(myGuild, memberName);
        if (!previousTitle || previousTitle === leaderTitle) return refuse(TRANSFER_ERROR.failed);
        const newLeaders = previousTitle.members.filter((member) => member.name === memberName);
        previousTitle.members = previousTitle.members.filter((member) => member.name !== memberName);
        const formerLeaders = leaderTitle.members;
        memberTitle.members.push(...formerLeaders);
        leaderTitle.members = newLeaders;
        addLogEntry(myGuild, 'transferred', character.name, memberName);
        broadcastGuildOf(realm, [...formerLeaders, ...newLeaders]);
        // From the summary the new leader's client knows what he may do now.
        const newLeader = findOnlineCharacter(realm, memberName);
        newLeader?.send(summaryMessage(realm, myGuild, newLeader));
      },
      refusal: resultMessage(RESULT_KIND.transfer, TRANSFER_ERROR.failed),
    },
  ],
  [
    OPERATION.leave,
    {
      handle: ({ realm, character }) => {
        const myGuild = ownGuild(realm, character);
        if (!myGuild || leaderName(myGuild) === character.name) return refuse();
        addLogEntry(myGuild, 'left', character.name);
        removeMembers(
          realm,
          myGuild,
          membersOf(myGuild).filter(({ name }) => name === character.name),
        );
      },
      refusal: resultMessage(RESULT_KIND.leave, LEAVE_FAILED),
    },
  ],
  [
    OPERATION.kick,
    {
      handle: ({ realm, character }, memberName) => {
        const myGuild = requireLedGuild(realm, character, KICK_ERROR.noRight);
        if (memberName === character.name) refuse(KICK_ERROR.self);
        const member = membersOf(myGuild).find(({ name }) => name === memberName) ?? refuse(KICK_ERROR.noMember);
        removeMembers(realm, myGuild, [member]);
        findOnlineCharacter(realm, memberName)?.send(systemMessage(`你已被请出${myGuild.name}。`));
        addLogEntry(myGuild, 'kicked', character.name, memberName);
        // The client asks only for the summary, so the members are sent without a request.
        character.send(serverPacket('GUILDDELMEMBER_OK'), memberListMessage(realm, myGuild));
      },
      refusal: (reason = KICK_ERROR.noRight) => serverPacket('GUILDDELMEMBER_FAIL', { record: reason }),
    },
  ],
  [
    OPERATION.invite,
    {
      handle: ({ realm, character }, playerName) => {
        const myGuild = requireLedGuild(realm, character);
        const guest = findOnlineCharacter(realm, playerName) ?? refuse(ADD_MEMBER_ERROR.notFacing);
        // A guest agrees by looking at the leader from the next cell.
        const { x, y } = cellAhead(guest, guest.dir);
        if (guest.map !== character.map || x !== character.x || y !== character.y) refuse(ADD_MEMBER_ERROR.notFacing);
        addMember(realm, myGuild, memberRecord(guest));
        addLogEntry(myGuild, 'invited', character.name, playerName);
      },
      refusal: (reason = ADD_MEMBER_ERROR.noRight) => serverPacket('GUILDADDMEMBER_FAIL', { record: reason }),
    },
  ],
]);

export const operatingAnswers: WorldHandlers = {
  /** What a member does for his guild or with it, such as an invitation or a declaration of war. */
  GUILDOPERATE: {
    handle: (request) => {
      const { message } = request;
      const { record: operation } = message;
      const operationHandler = operationHandlers.get(operation) ?? refuse();
      operationHandler.handle(request, message.decodeText());
    },
    refusal: ({ message }, reason) => {
      const { record: operation } = message;
      return operationHandlers.get(operation)?.refusal(reason, message.decodeText()) ?? [];
    },
  },
};

/** Carries out the command of the switch that allows other guilds to ask for an alliance. */
export function switchAlliances({ realm, character }: WorldRequest) {
  const myGuild = ownGuild(realm, character) ?? refuse();
  if (leaderName(myGuild) === character.name) myGuild.takesAllies = !myGuild.takesAllies;
  // The client has moved the switch already. For players who may not do so it is set back.
  else character.send(summaryMessage(realm, myGuild, character), diplomacyMessage(myGuild));
}
