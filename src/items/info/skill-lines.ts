import { Config } from '../../defs/config';
import type { TClientMagic } from '../../defs/records/magic';
import { returnJobHandle } from '../../res/rules/names';
import { type ItemInfoLine, textLine } from '../descriptions/info-line';

/** The description of a skill in the server's list. */
export const getMagicDes = (skillName: string) => Config.skilldesclist.find((text) => text.includes(skillName));

/** The lines on the card of a skill. */
export function newShowMagicInf({ Def: { sMagicName, btJob } }: TClientMagic): ItemInfoLine[] {
  const description = getMagicDes(sMagicName)?.trim();
  const lines = [textLine(sMagicName), textLine(`适用职业: ${returnJobHandle(btJob)}`)];
  return description ? [...lines, textLine(description)] : lines;
}
