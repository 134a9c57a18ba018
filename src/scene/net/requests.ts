import { CM } from '../../defs/ids';
import { FRIEND_REQUEST } from '../../defs/records/friend';
import { type Packet, packet } from '../../net/message';
import type { Cell } from '../../world/map/directions';

/** Confirms the notice after the run-login: the player comes into the world. */
export const answerNotice = (): Packet => packet(CM.NOTICE_REPLY);

/** Asks for the number of the current map's picture. */
export const sendOpenMinimap = (): Packet => packet(CM.WANTMINIMAP);

/** The player leaves the world. */
export const SendExitToLogin = (): Packet => packet(CM.SOFTCLOSE);

/** The hero guards a cell. */
export const heroGuard = ({ x, y }: Cell): Packet => packet(CM.HEROPROTECT, { param: x, tag: y });

/** Sends the hero against a target. `type` is 0 and 1 by turns, from one order to the next. */
export const HeroLock = (id: number, { x, y }: Cell, type: number): Packet =>
  packet(CM.HEROTARGET, { record: id, param: x, tag: y, series: type });

/** Orders the joint attack of hero and player. */
export const sendHeroAtk = (): Packet => packet(CM.HEROGROUPATTACK);

/** Sends the pets against a target. */
export const sendPetLock = (id: number, { x, y }: Cell): Packet =>
  packet(CM.SLAVETARGET, { record: id, param: x, tag: y });

/** Calls the army's generals, or sends them back. */
export const sendHeroSummonOnStage = (status: 0 | 1): Packet =>
  packet(CM.ARMY_FIGHT_ONOFF_ALL, { text: JSON.stringify({ status }) });

/** Asks for the player's generals. */
export const sendHeroList = (): Packet => packet(CM.HEROLIST);

/** Commands for `sendSay`. */
export const MOUNT_COMMAND = '@骑马';
export const DISMOUNT_COMMAND = '@下马';

/** Says something in the chat. A text that begins with "@" is a command to the server. */
export const sendSay = (text: string): Packet => packet(CM.SAY, { text });

export const SendChageAttackMode = (mode: number): Packet =>
  packet(CM.H5ATTACKMODE, { record: mode, text: '@AttackMode' });

// ---- the other player

/** Asks for the look and the equipment of another player. */
export const sendQueryState = (id: number, { x, y }: Cell): Packet =>
  packet(CM.QUERYUSERSTATE, { record: id, param: x, tag: y });

/** Adds a friend, or does what else `operation` names. */
export const FriendOpition = (name: string, operation: number = FRIEND_REQUEST.add): Packet =>
  packet(CM.FRIENDS, { record: operation, text: name });

export const sendCreateGroup = (name: string): Packet => packet(CM.CREATEGROUP, { text: name });

export const sendAddGroupMember = (name: string): Packet => packet(CM.ADDGROUPMEMBER, { text: name });

const INVITE_OPERATION = 10;
/** Acts on a member or another guild. Without an `operation`, it invites a player into the guild. */
export const GuildOperate = (name: string, operation = INVITE_OPERATION): Packet =>
  packet(CM.GUILDOPERATE, { record: operation, text: name });

// ---- requests that the server answers with a window

/** Starts a trade with the player whom the own actor faces. */
export const StartTrade = (): Packet => packet(CM.DEALTRY);

/** Asks for the player's guild or, if he has none, for the list of all guilds. */
export const sendOpenGuildDlg = (): Packet => packet(CM.OPENNEWGUILDDLG);
