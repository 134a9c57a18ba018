/**
 * Many small files in one: the length of a list in four bytes (little-endian), the list itself, which is JSON of paths
 * and lengths, and then the files one after another.
 */
export type ArchiveList = readonly (readonly [path: string, length: number])[];
