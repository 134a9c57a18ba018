import { Config } from '../../defs/config';
import { serverItemName } from '../../net/words';

/** Reads a piece of a set: "colour index/name", or only a name. */
export function parsePiece(entry: string): { name: string; color: string } {
  const [color = '', name] = entry.split('/');
  return name === undefined ? { name: entry, color: '' } : { name, color };
}

/** The pieces of "a|b|…". */
export const parsePieces = (text: string) =>
  text
    .split('|')
    .filter((entry) => entry !== '')
    .map(parsePiece);

/**
 * Matches the pieces of a set with the items that are worn. `match` says whether a piece is worn; each item counts for
 * one piece only. With `isInspected`, the items of the inspected player are used.
 */
export function createPieceMatcher(isInspected: boolean): { match(pieceName: string): boolean } {
  const wornItems = (isInspected && Config.lookHumData?.UseItems) || Config.g_UserItemList;
  const remainingNames = wornItems.flatMap((item) => (item?.s.Name ? [serverItemName(item.s.Name)] : []));
  return {
    match(pieceName) {
      const index = remainingNames.indexOf(serverItemName(pieceName));
      if (index < 0) return false;
      remainingNames.splice(index, 1);
      return true;
    },
  };
}

/** How many of these pieces are worn. */
export function countWornPieces(pieceNames: readonly string[], isInspected: boolean): number {
  const pieceMatcher = createPieceMatcher(isInspected);
  return pieceNames.filter((name) => pieceMatcher.match(name)).length;
}

/** How many of the pieces in a text such as "a|b|…" are worn. */
export const suitUseItemCnt = (text: string, isInspected: boolean) =>
  countWornPieces(
    parsePieces(text).map(({ name }) => name),
    isInspected,
  );
