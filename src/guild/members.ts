import { Config } from '../defs/config';
import type { GuildMemberData } from '../defs/records/guild';
import { GetJob, GetSex } from '../res/rules/names';
import { getOffLineTime } from '../res/rules/times';

export const ONLINE = '在线';
export const ALL_MEMBERS = '所有成员';

const OFFLINE = '0';
const FIRST_MEMBER = 3;

/** Whether a member is online or, if not, for how many days he has been offline. */
function statusOf(flag: string, last: string) {
  if (flag !== OFFLINE) return ONLINE;
  const days = getOffLineTime(last);
  return days > 0 ? `离线${days}天` : '离线小于1天';
}

const namesOf = (group: string) => group.split(',');

/**
 * The buttons of the member list: everyone, and each title that has a name. `group` is its place in the server's list.
 */
export const titleButtons = (): { name: string; group: number }[] => [
  { name: ALL_MEMBERS, group: -1 },
  ...Config.G_Guald_Title_List.map((text, group) => ({ name: namesOf(text)[0] ?? '', group })).filter(
    ({ name }) => name,
  ),
];

function membersOf(group: string): GuildMemberData[] {
  const [title = '', ...fields] = namesOf(group);
  return fields
    .slice(FIRST_MEMBER - 1)
    .filter((field) => field.includes('|'))
    .map((field) => {
      const [name = '', online = '', job = '', sex = '', level = '', last = ''] = field.split('|');
      const known = { job: GetJob(Number(job)), sex: GetSex(Number(sex)), time: statusOf(online, last) };
      return { name, title, level: Number(level), ...known };
    });
}

/** The members with the title of a button, or all members. Without a button there are none. */
export function membersBelow(button: { group: number } | undefined): GuildMemberData[] {
  if (!button) return [];
  const groups = Config.G_Guald_Title_List;
  return (button.group < 0 ? groups : groups.slice(button.group, button.group + 1)).flatMap(membersOf);
}
