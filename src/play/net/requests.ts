import { Config } from '../../defs/config';
import { CM } from '../../defs/ids';
import { asRoutine } from '../../net/in-flight';
import { type Packet, packet } from '../../net/message';
import { _HIWORD, _LOWORD, _MAKELONG } from '../../net/words';
import type { Cell } from '../../world/map/directions';

/** Asks for a step of the player that ends on a cell. */
export const sendRoleMessage = (ident: number, { x, y }: Cell, direction: number): Packet =>
  asRoutine(packet(ident, { record: _MAKELONG(x, y), tag: direction }));

/** Asks to cut up a dead animal. */
export const sendButchAnimal = ({ x, y }: Cell, direction: number, id: number): Packet =>
  asRoutine(packet(CM.BUTCH, { record: id, param: x, tag: y, series: direction }));

/** Asks what another player sells. */
export const QuerySelectShopInfo = (name: string, id: number): Packet =>
  packet(CM.QUERYSELECTSHOPINFO, { record: id, text: name });

/** Asks to join the team of a player who looks for members. */
export const SendAddZmu = (name: string): Packet => packet(CM.ZHAOMU, { text: name });

/** Asks for a talk with an NPC. */
export const sendNPCClick = (id: number): Packet => packet(CM.CLICKNPC, { record: id });

/** The lower bits of a field hold the magic id, the upper ones the attribute of the skill. */
const MAGIC_ID_BITS = 13;
const MAGIC_ID_MASK = (1 << MAGIC_ID_BITS) - 1;

/**
 * Asks for a spell, or for a blow with its direction in place of the magic id. `text` tells which poison is used. The
 * attribute of the skill (`MagicAttr`) is taken from the skill pad.
 */
export function sendSpellMessage(
  ident: number,
  { x, y }: Cell,
  magicId: number,
  targetId: number,
  text?: string,
): Packet {
  const attribute =
    Config.g_SetupMagicList.findLast((padSkill) => padSkill?.Def.wMagicId === magicId)?.Def.MagicAttr ?? 0;
  const request = packet(ident, {
    record: _MAKELONG(x, y),
    param: _LOWORD(targetId),
    tag: (attribute << MAGIC_ID_BITS) | (magicId & MAGIC_ID_MASK),
    series: _HIWORD(targetId),
    ...(text && { text }),
  });
  return asRoutine(request);
}

/** Calls the hero, or sends him away. */
export const SendHeroCall = (): Packet => packet(CM.HEROLOGON);

/** Sent right before `SendHeroCall`. `isOn` is true whether the hero is to come or to leave. */
export const sendConfig = (isOn: boolean): Packet => {
  const flag = Number(isOn);
  return packet(CM.CONFIG, { record: flag, param: flag, tag: flag, series: flag });
};
