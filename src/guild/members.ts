import { Config } from '../defs/config';
import type { GuildMemberData } from '../defs/records/guild';
import { GetJob, GetSex } from '../res/rules/names';
import { getOffLineTime } from '../res/rules/times';

export const ONLINE = '在线';
export const ALL_MEMBERS = '所有成员';

const OFFLINE = '0';
const FIRST_MEMBER = 3;
/** The place of the button for all members. */
const ALL_TITLES = -1;

/** A button of the member list. */
interface TitleButton {
  readonly name: string;
  /** The place of the title in the server's list. */
  readonly place: number;
}

/** Whether a member is online or, if not, for how many days he has been offline. */
function statusOf(flag: string, last: string) {
  if (flag !== OFFLINE) return ONLINE;
  const days = getOffLineTime(last);
  return days > 0 ? `离线${days}天` : '离线小于1天';
}

/** The fields of a title in the server's list: its name, two others, and its members. */
const fieldsOf = (title: string) => title.split(',');

/** One button for all members, and one for each title that has a name. */
export function titleButtons(): TitleButton[] {
  const titles = Config.G_Guald_Title_List.map((title, place) => ({ name: fieldsOf(title)[0] ?? '', place }));
  return [{ name: ALL_MEMBERS, place: ALL_TITLES }, ...titles.filter(({ name }) => name)];
}

function membersOf(titleText: string): GuildMemberData[] {
  const fields = fieldsOf(titleText);
  const title = fields[0] ?? '';
  return fields
    .slice(FIRST_MEMBER)
    .filter((field) => field.includes('|'))
    .map((field) => {
      const [name = '', online = '', job = '', sex = '', level = '', last = ''] = field.split('|');
      return {
        name,
        title,
        level: Number(level),
        job: GetJob(Number(job)),
        sex: GetSex(Number(sex)),
        time: statusOf(online, last),
      };
    });
}

/** The members with the title of a button, or all members. Without a button there are none. */
export function membersWithTitle(button: TitleButton | undefined): GuildMemberData[] {
  if (!button) return [];
  const titles = Config.G_Guald_Title_List;
  const shown = button.place === ALL_TITLES ? titles : titles.slice(button.place, button.place + 1);
  return shown.flatMap(membersOf);
}
