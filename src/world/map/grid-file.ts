import { BLOCKED, WALKABLE, type WalkMatrix } from './walk-matrix';

/** Contents of a map's grid file. In the old format the flags are empty and the matrix has its own file. */
export interface MapGrid {
  /** Columns and rows of the map. */
  width: number;
  height: number;
  /** A number for each cell, by row and column: 0 blocks it, 2 draws actors on it half hidden. */
  flags: Int8Array[];
  matrix: WalkMatrix | null;
}

const LITTLE_ENDIAN = true;
const dataView = (bytes: Uint8Array) => new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);

/** Reads a grid file: first the cells, then width and height in the last eight bytes. Null when it is damaged. */
export function readMapGrid(bytes: Uint8Array): MapGrid | null {
  const cellsEnd = bytes.length - 8;
  if (cellsEnd <= 0) return null;
  const width = dataView(bytes).getInt32(cellsEnd, LITTLE_ENDIAN);
  const height = dataView(bytes).getInt32(cellsEnd + 4, LITTLE_ENDIAN);
  if (width <= 0 || height <= 0 || width * height > cellsEnd) return null;
  const cells = new Int8Array(bytes.buffer, bytes.byteOffset, width * height);
  const flags = Array.from({ length: height }, (_row, y) => cells.slice(y * width, (y + 1) * width));
  const matrix = flags.map((row) => Array.from(row, (flag) => (flag === 0 ? BLOCKED : WALKABLE)));
  return { width, height, flags, matrix };
}

/** Reads the sizes at the start of an old grid file; its cell records are not used. */
export function readOldMapGrid(bytes: Uint8Array): MapGrid | null {
  if (bytes.length < 4) return null;
  const width = dataView(bytes).getUint16(0, LITTLE_ENDIAN);
  const height = dataView(bytes).getUint16(2, LITTLE_ENDIAN);
  return width && height ? { width, height, flags: [], matrix: null } : null;
}

/** Reads the array that a matrix file assigns to `matrix`, as data: the file is never run. */
export function readMatrixText(text: string): WalkMatrix | null {
  const assignment = /\bmatrix\b["'\]]?\s*=\s*(?=\[)/.exec(text);
  if (!assignment) return null;
  const matrixText = text.slice(assignment.index + assignment[0].length);
  // The array of rows ends at the first place where two brackets close.
  const lastBrackets = /\][\s,]*\]/.exec(matrixText);
  if (!lastBrackets) return null;
  const rowsText = matrixText.slice(0, lastBrackets.index + lastBrackets[0].length);
  const withoutTrailingCommas = rowsText.replace(/,(?=\s*\])/g, '');
  try {
    const matrix: unknown = JSON.parse(withoutTrailingCommas);
    return isMatrix(matrix) ? matrix : null;
  } catch {
    return null;
  }
}

function isMatrix(value: unknown): value is WalkMatrix {
  if (!Array.isArray(value)) return false;
  const width = Array.isArray(value[0]) ? value[0].length : 0;
  return width > 0 && value.every((row) => Array.isArray(row) && row.length === width && row.every(Number.isInteger));
}

/** The flag of a cell, as `MapGrid` explains it; 0 outside the map. */
export const getFlagByGridPos = (flags: readonly Int8Array[], x: number, y: number) => flags[y]?.[x] ?? 0;
