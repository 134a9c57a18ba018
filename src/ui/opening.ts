import { Config } from '../defs/config';
import { CM } from '../defs/ids';
import type { WindowName } from '../defs/windows';
import type { Packet } from '../net/message';
import { sentLately } from '../net/send';
import { prefabsOf, windowRows } from './windows';

/** The requests whose answers open a window. */
const questions: Partial<Record<WindowName, number>> = {
  HeroTreasureWin: CM.HERO_TREASURE_FIND_LIST,
  LookHum: CM.QUERYUSERSTATE,
  MyShop: CM.OPENMYBAITAN,
  NewHero: CM.HEROLIST,
  OtherShop: CM.QUERYSELECTSHOPINFO,
  RedPacketOpen: CM.OPENREDPACK,
};
/** The server's scripts may open any of the others. */
const TO_SCRIPTS: readonly number[] = [CM.CLICKNPC, CM.MERCHANTDLGSELECT, CM.GUI];

/** What was on its way when a window was last closed, by the name of the window's node. */
const tooLate = new Map<string, readonly Packet[]>();

/** The player has closed a window: nothing that he has asked for so far opens it again. */
export const noteClosed = (window: string) => void tooLate.set(window, sentLately.waiting);

type Fits = (request: Packet) => boolean;

const asksFor = (name: WindowName, fits: Fits): Fits => {
  const question = questions[name];
  return (request) =>
    (question === undefined ? TO_SCRIPTS.includes(request.ident) : request.ident === question) && fits(request);
};

/** Whether the player has closed a window since he last asked for it. What nobody asks for comes in time. */
export function isTooLate(name: WindowName, fits: Fits = () => true): boolean {
  if (Config.MainScene?.instanceOfMem(name)?.active) return false;
  const row = windowRows.get(name);
  const late = row ? prefabsOf(row).flatMap((prefab) => tooLate.get(prefab.name) ?? []) : [];
  const asked = sentLately.waiting.filter(asksFor(name, fits));
  return asked.length > 0 && asked.every((request) => late.includes(request));
}

/**
 * Whether the answer that has come opens its window, or renews an open one. Whoever knows more of the answer tells
 * which requests it fits.
 */
export function isStillWanted(name: WindowName, fits: Fits = () => true): boolean {
  const isWanted = !isTooLate(name, fits);
  const isQuestion = asksFor(name, fits);
  if (sentLately.waiting.some(isQuestion)) sentLately.answered(isQuestion);
  return isWanted;
}
