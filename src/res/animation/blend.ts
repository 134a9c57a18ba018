import { Config } from '../../defs/config';

interface BlendRange {
  from: number;
  to: number;
}

let rows: readonly string[] = [];
let ranges = new Map<string, BlendRange[]>();

/** The ranges by folder; they are read again only when the list was replaced. */
function rangesOf(folder: string) {
  if (rows !== Config.IsBlendFileName) {
    rows = Config.IsBlendFileName;
    ranges = new Map();
    for (const [name = '', from, to] of rows.map((row) => row.split(','))) {
      const list = ranges.get(name) ?? [];
      list.push({ from: Number(from), to: Number(to) });
      ranges.set(name, list);
    }
  }
  return ranges.get(folder) ?? [];
}

/** Whether a frame of a pack is drawn with additive blending; for -1, whether any of its frames is. */
export function ifOpenBlend(path: string, frame: number) {
  const folder = path.includes('/') ? (path.split('/').at(-2) ?? '') : path;
  return rangesOf(folder).some(({ from, to }) => frame === -1 || (frame >= from && frame <= to));
}
