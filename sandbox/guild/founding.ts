import { FOUNDING_ITEM } from '../../src/guild/founding.data';
import { noReply, refuse } from '../answers';
import { itemRemovedMessage, payGold } from '../items/bag';
import { removeById } from '../items/inventory';
import { serverPacket } from '../server-packet';
import { systemMessage } from '../social/chat-messages';
import type { WorldHandlers } from '../world/request';
import { addLogEntry, type Guild, isValidName, LEADER_TITLE, leaderName, MAX_MEMBERS } from './guild';
import { summaryMessage } from './lists';
import {
  ADD_MEMBER_ERROR,
  addMember,
  broadcastGuild,
  deleteApplications,
  hintLeaderOfNews,
  memberRecord,
  ownGuild,
} from './membership';

const FOUNDING_PRICE = 10_000;
const MAX_NOTICE_LENGTH = 4000;
const FOUNDING_ERROR = { hasGuild: -1, noGold: -2, noItem: -3, badName: -4 } as const;
/** `series` of the request to join a guild. */
const SERIES_JOIN = 1;

/** The notice is a field of the summary, where semicolons separate the fields. So it can't contain any. */
export const toNoticeText = (text: string): string => text.slice(0, MAX_NOTICE_LENGTH).replaceAll(';', '；');

export const foundingAnswers: WorldHandlers = {
  GUILOPENNEWCREATE: {
    handle: ({ character }) =>
      character.send(serverPacket('SENDGUILDCREATESTUFF', { body: `${FOUNDING_PRICE}|${FOUNDING_ITEM}` })),
    refusal: noReply,
  },

  GUILNEWCREATE: {
    handle: ({ realm, character, message }) => {
      const { guilds } = realm.shared;
      const { record: isOpen, param: minLevel } = message;
      const [name = '', noticeText = ''] = message.decodeText().split('\u0001');
      if (ownGuild(realm, character)) refuse(FOUNDING_ERROR.hasGuild);
      if (!isValidName(name) || guilds.some((guild) => guild.name === name)) refuse(FOUNDING_ERROR.badName);
      const banner =
        character.availableItems.find((item) => item.name === FOUNDING_ITEM) ?? refuse(FOUNDING_ERROR.noItem);
      payGold(character, FOUNDING_PRICE, FOUNDING_ERROR.noGold);
      removeById(character.items.bag, banner.id);
      const guild: Guild = {
        name,
        notice: toNoticeText(noticeText),
        isOpen: isOpen === 1,
        level: minLevel,
        takesAllies: true,
        titles: [
          { name: LEADER_TITLE, most: 1, members: [memberRecord(character)] },
          { name: '成员', most: MAX_MEMBERS, members: [] },
        ],
        applicants: [],
        follows: [],
        allies: [],
        suitors: [],
        wars: [],
        log: [],
      };
      deleteApplications(realm, character.name);
      guilds.push(guild);
      addLogEntry(guild, 'founded', character.name);
      character.send(itemRemovedMessage(banner));
      broadcastGuild(realm, character);
      character.send(summaryMessage(realm, guild, character), serverPacket('BUILDGUILD_OK'));
    },
    refusal: (_request, reason = FOUNDING_ERROR.badName) => serverPacket('BUILDGUILD_FAIL', { record: reason }),
  },

  /** Joins a guild that is open to all, or applies to another one. */
  NEWGUILD: {
    handle: ({ realm, character, message }) => {
      const { guilds } = realm.shared;
      const name = message.decodeText();
      const guild = guilds.find(({ name: guildName }) => guildName === name) ?? refuse();
      if (message.series !== SERIES_JOIN) refuse();
      if (character.level < guild.level) {
        character.send(systemMessage(`${name}只收${guild.level}级以上的人。`));
        refuse();
      }
      if (ownGuild(realm, character)) refuse(ADD_MEMBER_ERROR.hasGuild);
      if (guild.isOpen) {
        addMember(realm, guild, memberRecord(character));
        return addLogEntry(guild, 'accepted', leaderName(guild), character.name);
      }
      deleteApplications(realm, character.name);
      guild.applicants.push(memberRecord(character));
      character.send(systemMessage(`已向${name}递交申请，等会长定夺。`));
      hintLeaderOfNews(realm, guild);
    },
    refusal: (_request, reason = ADD_MEMBER_ERROR.notAllowed) =>
      serverPacket('GUILDADDMEMBER_FAIL', { record: reason }),
  },
};
