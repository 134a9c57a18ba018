/** Splits a text at each CRLF, not at a lone LF. Empty lines are kept. */
export const splitLines = (text: string) => text.split('\r\n');

const isTrue = (field: string | undefined) => Number(field) === 1;

/** Splits a line of an item or monster filter. If it has fewer than six fields, "0" replaces missing and empty ones. */
function splitSixFields(line: string) {
  const fields = line.split(' ');
  return fields.length < 6 ? Array.from({ length: 6 }, (_value, index) => fields[index] || '0') : fields;
}

/** How items are shown and picked up until the player changes it, by item name. */
export function readItemFilter(text: string) {
  return new Map(
    splitLines(text).map((line) => {
      const [itemtype = '', itemname = '', isshow, , , prompt] = splitSixFields(line);
      // `special`: the item's name on the ground has its own colour. `ispickup`: the item is picked up automatically.
      // During automatic hunting, `prompt` decides this instead.
      return [
        itemname,
        { itemtype, itemname, isshow: isTrue(isshow), ispickup: true, special: true, prompt: isTrue(prompt) },
      ] as const;
    }),
  );
}

/** Monsters that the automatic hunt may leave out. */
export const readMonsterFilter = (text: string) =>
  splitLines(text).map((line) => {
    const [monsterName = '', isExclude] = splitSixFields(line);
    return { monsterName, isExclude: isTrue(isExclude) };
  });

const isComment = (line: string) => line.startsWith(';');

/** Item name to the names of the bundles that hold it, separated by "|". One is opened when the item runs short. */
export const readUnpackList = (text: string) =>
  new Map(
    splitLines(text)
      .filter((line) => !isComment(line) && line.includes(':'))
      .map((line) => {
        const [name = '', bundles = ''] = line.split(':');
        return [name, bundles] as const;
      }),
  );

/** Labels on maps: map name, cell x, cell y, text, colour, "1" for small pictures of the map or "0" for large ones. */
export const readMapLabels = (text: string) =>
  splitLines(text)
    .filter((line) => !isComment(line) && line.includes(','))
    .map((line) => line.split(','));
