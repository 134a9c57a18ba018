import { Config } from '../../defs/config';
import { CM } from '../../defs/ids';
import { type Packet, packet } from '../../net/message';
import { asRoutine } from '../../net/under-way';
import { _HIWORD, _LOWORD, _MAKELONG } from '../../net/words';
import type { Cell } from '../../world/map/directions';

/** A step of the player that ends on a cell. */
export const sendRoleMessage = (ident: number, { x, y }: Cell, direction: number): Packet =>
  asRoutine(packet(ident, { record: _MAKELONG(x, y), tag: direction }));

/** Cuts up a dead animal. */
export const sendButchAnimal = ({ x, y }: Cell, direction: number, id: number): Packet =>
  asRoutine(packet(CM.BUTCH, { record: id, param: x, tag: y, series: direction }));

/** Asks what another player sells. */
export const QuerySelectShopInfo = (name: string, id: number): Packet =>
  packet(CM.QUERYSELECTSHOPINFO, { record: id, text: name });

/** Asks to join the team of a player who looks for members. */
export const SendAddZmu = (name: string): Packet => packet(CM.ZHAOMU, { text: name });

/** The player speaks to an NPC. */
export const sendNPCClick = (id: number): Packet => packet(CM.CLICKNPC, { record: id });

const ID_BITS = 13;
const ID_MASK = (1 << ID_BITS) - 1;

/** A spell, or a blow with its direction in the place of the magic id. The skill pad knows the magic's attribute. */
export function sendSpellMessage(ident: number, { x, y }: Cell, magic: number, target: number, text?: string): Packet {
  const attribute = Config.g_SetupMagicList.findLast((one) => one?.Def.wMagicId === magic)?.Def.MagicAttr ?? 0;
  const request = packet(ident, {
    record: _MAKELONG(x, y),
    param: _LOWORD(target),
    tag: (attribute << ID_BITS) | (magic & ID_MASK),
    series: _HIWORD(target),
    ...(text && { text }),
  });
  return asRoutine(request);
}

export const SendHeroCall = (): Packet => packet(CM.HEROLOGON);

/** Sent before the hero is called. `isOn` says whether the hero is to come. */
export const sendConfig = (isOn: boolean): Packet => {
  const flag = Number(isOn);
  return packet(CM.CONFIG, { record: flag, param: flag, tag: flag, series: flag });
};
