import { refuse } from '../answers';
import { serverPacket } from '../server-packet';
import { systemMessage } from '../social/chat-messages';
import { findOnlineCharacter } from '../world/online-characters';
import type { WorldHandlers, WorldRequest } from '../world/request';
import { toNoticeText } from './founding';
import { addLogEntry, type Guild, isValidName, LEADER_TITLE, leaderName, MAX_MEMBERS, membersOf } from './guild';
import { summaryMessage } from './lists';
import { ADD_MEMBER_ERROR, addMember, broadcastGuildOf, requireLedGuild } from './membership';

/** Reason codes for titles that can't be changed. */
const TITLE_ERROR = { leaderless: -2, badTitle: -7 } as const;
const MAX_TITLES = 12;

/** The refusal for all but the leader. For these requests the client has only this one message that says so. */
const notLeaderMessage = (_request: WorldRequest, reason = ADD_MEMBER_ERROR.noRight) =>
  serverPacket('GUILDADDMEMBER_FAIL', { record: reason });

const isFreeTitle = ({ titles }: Guild, name: string) =>
  isValidName(name) && !titles.some((title) => title.name === name);

function addTitle(guild: Guild, name: string, maxBearers: number) {
  if (!isFreeTitle(guild, name) || maxBearers < 1 || guild.titles.length >= MAX_TITLES) refuse(TITLE_ERROR.badTitle);
  guild.titles.push({ name, most: maxBearers, members: [] });
}

/** `names` is the old name and the new one, separated by ";". */
function editTitle(guild: Guild, names: string, maxBearers: number) {
  const [oldName, ...nameParts] = names.split(';');
  const name = nameParts.join(';');
  const title = guild.titles.find((guildTitle) => guildTitle.name === oldName) ?? refuse(TITLE_ERROR.badTitle);
  const [leaderTitle] = guild.titles;
  const isRenamed = name !== oldName;
  if (isRenamed && title === leaderTitle && !name.includes(LEADER_TITLE)) refuse(TITLE_ERROR.leaderless);
  if (isRenamed && !isFreeTitle(guild, name)) refuse(TITLE_ERROR.badTitle);
  if (maxBearers < title.members.length) refuse(TITLE_ERROR.badTitle);
  Object.assign(title, { name, most: maxBearers });
}

/** Removes a title. Those who had it become ordinary members. */
function deleteTitle(guild: Guild, name: string) {
  const [leaderTitle, memberTitle, ...otherTitles] = guild.titles;
  if (name === leaderTitle.name) refuse(TITLE_ERROR.leaderless);
  const title = otherTitles.find((otherTitle) => otherTitle.name === name) ?? refuse(TITLE_ERROR.badTitle);
  memberTitle.members.push(...title.members);
  guild.titles = [leaderTitle, memberTitle, ...otherTitles.filter((otherTitle) => otherTitle !== title)];
}

/** What the leader can do with titles, by the number in `param`. */
const titleChanges = [addTitle, editTitle, deleteTitle];

/** What the leader decides about new members. */
const SETTING_IS_OPEN = 1;
const SETTING_MIN_LEVEL = 2;
/** What the leader decides about players who have applied. */
const DECISION_ACCEPT = 0;
const DECISION_REFUSE = 1;
const DECISION_REFUSE_ALL = 2;

/** What the leader decides about his guild. */
export const managingAnswers: WorldHandlers = {
  GUILDUPDATENOTICE: {
    handle: ({ realm, character, message }) => {
      const guild = requireLedGuild(realm, character);
      guild.notice = toNoticeText(message.decodeText());
      character.send(summaryMessage(realm, guild, character));
    },
    refusal: notLeaderMessage,
  },

  GUILDMANAGERECRUIT: {
    handle: ({ realm, character, message }) => {
      const guild = requireLedGuild(realm, character);
      const { record: setting } = message;
      if (setting === SETTING_IS_OPEN) {
        const wasOpen = guild.isOpen;
        guild.isOpen = message.decodeText() === '1';
        // The minimum level was only for players who are accepted automatically.
        if (wasOpen && !guild.isOpen) guild.level = 1;
      }
      // While the leader decides about applicants, the client doesn't let him choose a level, and always sends 1.
      if (setting === SETTING_MIN_LEVEL && guild.isOpen) guild.level = Number(message.decodeText()) || 1;
    },
    refusal: notLeaderMessage,
  },

  GUILDMANAGEEDIT: {
    handle: ({ realm, character, message }) => {
      const guild = requireLedGuild(realm, character);
      const { param: kind, tag: maxBearers } = message;
      const changeTitle = titleChanges[kind] ?? refuse(TITLE_ERROR.badTitle);
      changeTitle(guild, message.decodeText(), maxBearers);
      broadcastGuildOf(realm, membersOf(guild));
    },
    refusal: (request, reason = TITLE_ERROR.badTitle) =>
      reason === ADD_MEMBER_ERROR.noRight
        ? notLeaderMessage(request)
        : serverPacket('GUILDRANKUPDATE_FAIL', { record: reason }),
  },

  GUILDMANAGEADD: {
    handle: ({ realm, character, message }) => {
      const guild = requireLedGuild(realm, character);
      const { tag: decision } = message;
      const names = decision === DECISION_REFUSE_ALL ? undefined : message.decodeText().split(';');
      const chosenApplicants = names ? guild.applicants.filter(({ name }) => names.includes(name)) : guild.applicants;
      if (![DECISION_ACCEPT, DECISION_REFUSE, DECISION_REFUSE_ALL].includes(decision)) refuse();
      if (decision !== DECISION_ACCEPT) {
        guild.applicants = guild.applicants.filter((applicant) => !chosenApplicants.includes(applicant));
        const messages = [
          systemMessage(`${guild.name}谢绝了你的入会申请。`),
          serverPacket('GUILDADDMEMBER_FAIL', { record: ADD_MEMBER_ERROR.told }),
        ];
        for (const { name } of chosenApplicants) findOnlineCharacter(realm, name)?.send(...messages);
        return;
      }
      if (membersOf(guild).length + chosenApplicants.length > MAX_MEMBERS) refuse(ADD_MEMBER_ERROR.full);
      for (const applicant of chosenApplicants) {
        addMember(realm, guild, applicant);
        addLogEntry(guild, 'accepted', leaderName(guild), applicant.name);
      }
    },
    refusal: notLeaderMessage,
  },
};
