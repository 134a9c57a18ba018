/** Splits a text at each CRLF, not at a lone LF. Empty lines are kept. */
export const lines = (text: string) => text.split('\r\n');

const isTrue = (field: string | undefined) => Number(field) === 1;

/** Six fields, separated by single spaces. In a line that has fewer, "0" stands for what is missing or empty. */
function sixFields(line: string) {
  const fields = line.split(' ');
  return fields.length < 6 ? Array.from({ length: 6 }, (_none, index) => fields[index] || '0') : fields;
}

/** How items are shown and picked up until the player changes it, by item name. */
export function readItemFilter(text: string) {
  return new Map(
    lines(text).map((line) => {
      const [itemtype = '', itemname = '', isshow, , , prompt] = sixFields(line);
      return [
        itemname,
        { itemtype, itemname, isshow: isTrue(isshow), ispickup: true, special: true, prompt: isTrue(prompt) },
      ] as const;
    }),
  );
}

/** Monsters that the automatic hunt may leave out. */
export const readMonsterFilter = (text: string) =>
  lines(text).map((line) => {
    const [monsterName = '', isExclude] = sixFields(line);
    return { monsterName, isExclude: isTrue(isExclude) };
  });

const isRemark = (line: string) => line.startsWith(';');

/** Item name to the names of the bundles that hold it, separated by "|". */
export const readUnpackList = (text: string) =>
  new Map(
    lines(text)
      .filter((line) => !isRemark(line) && line.includes(':'))
      .map((line) => {
        const [name = '', rule = ''] = line.split(':');
        return [name, rule] as const;
      }),
  );

/** Labels on maps: map name, cell x, cell y, text, colour, flag. */
export const readMapLabels = (text: string) =>
  lines(text)
    .filter((line) => !isRemark(line) && line.includes(','))
    .map((line) => line.split(','));
