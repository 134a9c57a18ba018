import { Config } from '../../defs/config';
import type { TClientMagic } from '../../defs/records/magic';
import { returnJobHandle } from '../../res/rules/names';
import { type ItemInfoLine, line } from '../descriptions/info-line';

/** What is written about a skill in the list of descriptions. */
export const getMagicDes = (name: string) => Config.skilldesclist.find((text) => text.includes(name));

/** What the item window tells of a skill. */
export function newShowMagicInf({ Def: { sMagicName, btJob } }: TClientMagic): ItemInfoLine[] {
  const told = getMagicDes(sMagicName)?.trim();
  return [line(sMagicName), line(`适用职业: ${returnJobHandle(btJob)}`), ...(told ? [line(told)] : [])];
}
