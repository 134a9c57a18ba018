import { refuse } from '../answers';
import { notice } from '../social/speech';
import { tell } from '../tell';
import type { Ask, Requests } from '../world/ask';
import { playerNamed } from '../world/people';
import { asNotice } from './founding';
import { type Guild, isGoodName, LEADER, leaderOf, MOST_MEMBERS, membersOf, note } from './guild';
import { summary } from './lists';
import { guildLedBy, join, NOT_ADDED, showMembers } from './membership';

/** Reason codes for titles that can't be changed. */
const NOT_CHANGED = { leaderless: -2, badTitle: -7 } as const;
const MOST_TITLES = 12;

/** The refusal for all but the leader. For these requests the client has only this one message that says so. */
const noRight = (_ask: Ask, reason = NOT_ADDED.noRight) => tell('GUILDADDMEMBER_FAIL', { record: reason });

const isNewTitle = ({ titles }: Guild, name: string) =>
  isGoodName(name) && !titles.some((title) => title.name === name);

function addTitle(guild: Guild, name: string, most: number) {
  if (!isNewTitle(guild, name) || most < 1 || guild.titles.length >= MOST_TITLES) refuse(NOT_CHANGED.badTitle);
  guild.titles.push({ name, most, members: [] });
}

function editTitle(guild: Guild, names: string, most: number) {
  const [old, name = ''] = names.split(';');
  const title = guild.titles.find((one) => one.name === old) ?? refuse(NOT_CHANGED.badTitle);
  const isRenamed = name !== old;
  if (isRenamed && title === guild.titles[0] && !name.includes(LEADER)) refuse(NOT_CHANGED.leaderless);
  if (isRenamed && !isNewTitle(guild, name)) refuse(NOT_CHANGED.badTitle);
  if (most < title.members.length) refuse(NOT_CHANGED.badTitle);
  Object.assign(title, { name, most });
}

function deleteTitle(guild: Guild, name: string) {
  const [leader, member, ...others] = guild.titles;
  if (name === leader.name) refuse(NOT_CHANGED.leaderless);
  const title = others.find((one) => one.name === name) ?? refuse(NOT_CHANGED.badTitle);
  member.members.push(...title.members);
  guild.titles = [leader, member, ...others.filter((one) => one !== title)];
}

const changes = [addTitle, editTitle, deleteTitle];

const AUTO_AGREE = 1;
const LEVEL = 2;
const ACCEPT = 0;
const REFUSE = 1;
const REFUSE_ALL = 2;

/** What the leader decides about his guild. */
export const managingAnswers: Requests = {
  GUILDUPDATENOTICE: {
    grant: ({ realm, character, message }) => {
      const guild = guildLedBy(realm, character);
      guild.notice = asNotice(message.text());
      character.send(summary(realm, guild, character));
    },
    refusal: noRight,
  },

  GUILDMANAGERECRUIT: {
    grant: ({ realm, character, message }) => {
      const guild = guildLedBy(realm, character);
      if (message.record === AUTO_AGREE) guild.isOpen = message.text() === '1';
      if (message.record === LEVEL) guild.level = Number(message.text()) || 1;
    },
    refusal: noRight,
  },

  GUILDMANAGEEDIT: {
    grant: ({ realm, character, message }) => {
      const guild = guildLedBy(realm, character);
      const { param: kind, tag: most } = message;
      const change = changes[kind] ?? refuse(NOT_CHANGED.badTitle);
      change(guild, message.text(), most);
      showMembers(realm, membersOf(guild));
    },
    refusal: (ask, reason = NOT_CHANGED.badTitle) =>
      reason === NOT_ADDED.noRight ? noRight(ask) : tell('GUILDRANKUPDATE_FAIL', { record: reason }),
  },

  GUILDMANAGEADD: {
    grant: ({ realm, character, message }) => {
      const guild = guildLedBy(realm, character);
      const { tag: decision } = message;
      const names = decision === REFUSE_ALL ? undefined : message.text().split(';');
      const meant = names ? guild.applicants.filter(({ name }) => names.includes(name)) : guild.applicants;
      if (![ACCEPT, REFUSE, REFUSE_ALL].includes(decision)) refuse();
      if (decision !== ACCEPT) {
        guild.applicants = guild.applicants.filter((applicant) => !meant.includes(applicant));
        const news = [
          notice(`${guild.name}谢绝了你的入会申请。`),
          tell('GUILDADDMEMBER_FAIL', { record: NOT_ADDED.told }),
        ];
        for (const { name } of meant) playerNamed(realm, name)?.send(...news);
        return;
      }
      if (membersOf(guild).length + meant.length > MOST_MEMBERS) refuse(NOT_ADDED.full);
      for (const applicant of meant) {
        join(realm, guild, applicant);
        note(guild, 'accepted', leaderOf(guild), applicant.name);
      }
    },
    refusal: noRight,
  },
};
