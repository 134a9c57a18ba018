import type { WindowRow } from '../ui/windows';

export const windows: readonly WindowRow[] = [];
