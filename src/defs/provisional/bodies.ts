// Provisional: replace when the real value is known.
import { i32, record, seq } from '../wire/record';

/** What every message about an actor begins with. A level-up of a look puts the level into `feature`. */
export const TCharDesc = record('TCharDesc', 8, seq({ feature: i32, status: i32 }));

/** Facts about the own actor that come with the logon; the low byte of `lTag1` is 1 when it takes team invitations. */
export const TLogonDesc = record('TLogonDesc', 16, seq({ fea: i32, lParam2: i32, lTag1: i32, lTag2: i32 }));

/** Health of an actor after a blow or a potion. */
export const THealthDesc = record('THealthDesc', 12, seq({ HP: i32, MaxHP: i32, Level: i32 }));

/** One of the 32 buffs of an actor. */
export const TBuffDesc = record('TBuffDesc', 12, seq({ value: i32, seconds: i32, kind: i32 }));
export const BUFF_COUNT = 32;

const coded = (bytes: number) => Math.ceil((bytes * 8) / 6);
const DESC = coded(TCharDesc.size);
const LOGON = coded(TLogonDesc.size);

/** The coded parts of a message about an actor: state, look and name. A short body has the state alone. */
export function splitActorBody(body: string): { desc: string; look: string; name: string } {
  const [look = '', name = ''] = body.slice(DESC).split('/');
  return { desc: body.slice(0, DESC), look, name };
}
export const joinActorBody = (desc: string, look: string, name: string): string => `${desc}${look}/${name}`;

export const splitLogonBody = (body: string): { desc: string; look: string } => ({
  desc: body.slice(0, LOGON),
  look: body.slice(LOGON),
});
