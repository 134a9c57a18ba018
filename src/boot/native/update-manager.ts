/** What the manifest says of a file. */
export interface UpdateFile {
  path: string;
  /** MD5 digest as hexadecimal text. */
  md5: string;
  compressed: boolean;
}

export type UpdateEvent =
  | { kind: 'no-local-manifest' | 'manifest-not-downloaded' | 'manifest-not-readable' | 'up-to-date' }
  | { kind: 'new-version'; totalBytes: number }
  | { kind: 'progress'; bytes: number; totalBytes: number }
  | { kind: 'finished' | 'failed' | 'decompression-error'; message: string }
  | { kind: 'file-error'; file: string; message: string };

/** Compares a manifest with that of the server and downloads what differs. Part of the device's program. */
export interface UpdateManager {
  readonly localVersion: string;
  /** Asked for every downloaded file; false refuses it. */
  verify: (bytes: Uint8Array, file: UpdateFile) => boolean;
  /** Hears what happens; `null` hears nothing more. */
  heard: ((event: UpdateEvent) => void) | null;
  checkUpdate(): void;
  update(): void;
  downloadFailedFiles(): void;
}
