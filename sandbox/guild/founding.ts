import { FOUNDING_ITEM } from '../../src/guild/founding.data';
import { refuse, silence } from '../answers';
import { takeOut } from '../items/belongings';
import { pay, removed } from '../items/handing';
import { notice } from '../social/speech';
import { tell } from '../tell';
import type { Requests } from '../world/ask';
import { type Guild, isGoodName, LEADER, leaderOf, MOST_MEMBERS, note } from './guild';
import { summary } from './lists';
import { forgetApplicant, hintLeader, join, memberRecord, NOT_ADDED, ownGuild, showGuild } from './membership';

const PRICE = 10_000;
const LONGEST_NOTICE = 4000;
const NOT_FOUNDED = { hasGuild: -1, noGold: -2, noItem: -3, badName: -4 } as const;
const JOIN = 1;

/** The notice is a field of the summary, where semicolons separate the fields. So it can't contain any. */
export const asNotice = (text: string): string => text.slice(0, LONGEST_NOTICE).replaceAll(';', '；');

export const foundingAnswers: Requests = {
  GUILOPENNEWCREATE: {
    grant: ({ character }) => character.send(tell('SENDGUILDCREATESTUFF', { body: `${PRICE}|${FOUNDING_ITEM}` })),
    refusal: silence,
  },

  GUILNEWCREATE: {
    grant: ({ realm, character, message }) => {
      const { guilds } = realm.shared;
      const [name = '', words = ''] = message.text().split('\u0001');
      if (ownGuild(realm, character)) refuse(NOT_FOUNDED.hasGuild);
      if (!isGoodName(name) || guilds.some((guild) => guild.name === name)) refuse(NOT_FOUNDED.badName);
      const banner = character.disposable.find((item) => item.name === FOUNDING_ITEM) ?? refuse(NOT_FOUNDED.noItem);
      pay(character, PRICE, NOT_FOUNDED.noGold);
      takeOut(character.items.bag, banner.id);
      const guild: Guild = {
        name,
        notice: asNotice(words),
        isOpen: message.record === 1,
        level: message.param,
        takesAllies: true,
        titles: [
          { name: LEADER, most: 1, members: [memberRecord(character)] },
          { name: '成员', most: MOST_MEMBERS, members: [] },
        ],
        applicants: [],
        follows: [],
        allies: [],
        suitors: [],
        wars: [],
        log: [],
      };
      forgetApplicant(realm, character.name);
      guilds.push(guild);
      note(guild, 'founded', character.name);
      character.send(removed(banner));
      showGuild(realm, character);
      character.send(summary(realm, guild, character), tell('BUILDGUILD_OK'));
    },
    refusal: (_ask, reason = NOT_FOUNDED.badName) => tell('BUILDGUILD_FAIL', { record: reason }),
  },

  /** Joins a guild that is open to all, or applies to another one. */
  NEWGUILD: {
    grant: ({ realm, character, message }) => {
      const { guilds } = realm.shared;
      const name = message.text();
      const guild = guilds.find((one) => one.name === name) ?? refuse();
      if (message.series !== JOIN) refuse();
      if (character.level < guild.level) {
        character.send(notice(`${name}只收${guild.level}级以上的人。`));
        refuse();
      }
      if (ownGuild(realm, character)) refuse(NOT_ADDED.hasGuild);
      if (guild.isOpen) {
        join(realm, guild, memberRecord(character));
        return note(guild, 'accepted', leaderOf(guild), character.name);
      }
      forgetApplicant(realm, character.name);
      guild.applicants.push(memberRecord(character));
      character.send(notice(`已向${name}递交申请，等会长定夺。`));
      hintLeader(realm, guild);
    },
    refusal: (_ask, reason = NOT_ADDED.notAllowed) => tell('GUILDADDMEMBER_FAIL', { record: reason }),
  },
};
