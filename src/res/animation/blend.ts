import { Config } from '../../defs/config';

/** Numbers of the first and last picture. */
interface BlendRange {
  from: number;
  to: number;
}

let parsedRows: readonly string[] = [];
let rangesByFolder = new Map<string, BlendRange[]>();

/** The blended pictures of a folder. The server's list is read again only when it was replaced. */
function findBlendRanges(folder: string) {
  if (parsedRows !== Config.IsBlendFileName) {
    parsedRows = Config.IsBlendFileName;
    rangesByFolder = new Map();
    for (const [name = '', from, to] of parsedRows.map((row) => row.split(','))) {
      const list = rangesByFolder.get(name) ?? [];
      list.push({ from: Number(from), to: Number(to) });
      rangesByFolder.set(name, list);
    }
  }
  return rangesByFolder.get(folder) ?? [];
}

const ANY_FRAME = -1;

/** Whether a frame of a pack is drawn with additive blending; for -1, whether any of its frames is. */
export function ifOpenBlend(path: string, frame: number) {
  const folder = path.includes('/') ? (path.split('/').at(-2) ?? '') : path;
  return findBlendRanges(folder).some(({ from, to }) => frame === ANY_FRAME || (frame >= from && frame <= to));
}
