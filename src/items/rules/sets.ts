import { Config } from '../../defs/config';
import { afterMark } from '../../net/words';

/** Reads a piece of a set: "colour index/name", or only a name. */
export function readPiece(entry: string): { name: string; color: string } {
  const [color = '', name] = entry.split('/');
  return name === undefined ? { name: entry, color: '' } : { name, color };
}

/** The pieces of "a|b|…". */
export const readPieces = (text: string) =>
  text
    .split('|')
    .filter((entry) => entry !== '')
    .map(readPiece);

/** Names of the worn items; each item counts for one piece only. With `inspected`, those of the inspected player. */
export function wornPieces(inspected: boolean): { take(name: string): boolean } {
  const worn = (inspected && Config.lookHumData?.UseItems) || Config.g_UserItemList;
  const names = worn.flatMap((item) => (item?.s.Name ? [afterMark(item.s.Name)] : []));
  return {
    take(name) {
      const index = names.indexOf(afterMark(name));
      if (index < 0) return false;
      names.splice(index, 1);
      return true;
    },
  };
}

/** How many of these pieces are worn. */
export function countWorn(pieces: readonly string[], inspected: boolean): number {
  const worn = wornPieces(inspected);
  return pieces.filter((name) => worn.take(name)).length;
}

/** How many of the pieces in a text such as "a|b|…" are worn. */
export const suitUseItemCnt = (text: string, inspected: boolean) =>
  countWorn(
    readPieces(text).map(({ name }) => name),
    inspected,
  );
