import { Config } from '../defs/config';
import type { GuildMemberData } from '../defs/records/guild';
import { GetJob, GetSex } from '../res/rules/names';
import { getOffLineTime } from '../res/rules/times';

/** Value of `Config.G_Guald_Admin` for the leader of a guild. */
export const LEADER_RANK = 1;
export const ONLINE_TEXT = '在线';
export const ALL_MEMBERS_TITLE = '所有成员';

const OFFLINE_FLAG = '0';
const FIRST_MEMBER_INDEX = 3;
/** `titleIndex` of the button for all members. */
const ALL_TITLES_INDEX = -1;

/** A button of the member list. */
interface TitleButton {
  readonly name: string;
  /** Index of the title in the server's list. */
  readonly titleIndex: number;
}

/** Whether a member is online or, if not, for how many days he has been offline. */
function onlineStatusText(onlineFlag: string, lastOnline: string) {
  if (onlineFlag !== OFFLINE_FLAG) return ONLINE_TEXT;
  const days = getOffLineTime(lastOnline);
  return days > 0 ? `离线${days}天` : '离线小于1天';
}

/** The fields of a title in the server's list: its name, two others, and its members. */
const titleFields = (title: string) => title.split(',');

/** One button for all members, and one for each title that has a name. */
export function titleButtons(): TitleButton[] {
  const titles = Config.G_Guald_Title_List.map((title, titleIndex) => ({
    name: titleFields(title)[0] ?? '',
    titleIndex,
  }));
  return [{ name: ALL_MEMBERS_TITLE, titleIndex: ALL_TITLES_INDEX }, ...titles.filter(({ name }) => name)];
}

/** Reads the members who have a title from its text in the server's list: "title,…,…,name|online|job|…,name|…". */
function readMembers(titleText: string): GuildMemberData[] {
  const fields = titleFields(titleText);
  const title = fields[0] ?? '';
  return fields
    .slice(FIRST_MEMBER_INDEX)
    .filter((field) => field.includes('|'))
    .map((field) => {
      const [name = '', onlineFlag = '', job = '', sex = '', level = '', lastOnline = ''] = field.split('|');
      return {
        name,
        title,
        level: Number(level),
        job: GetJob(Number(job)),
        sex: GetSex(Number(sex)),
        time: onlineStatusText(onlineFlag, lastOnline),
      };
    });
}

/** The members with the title of a button, or all members. Without a button there are none. */
export function membersWithTitle(button: TitleButton | undefined): GuildMemberData[] {
  if (!button) return [];
  const titles = Config.G_Guald_Title_List;
  const shownTitles =
    button.titleIndex === ALL_TITLES_INDEX ? titles : titles.slice(button.titleIndex, button.titleIndex + 1);
  return shownTitles.flatMap(readMembers);
}
