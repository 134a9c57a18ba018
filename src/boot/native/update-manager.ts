/** A file in the manifest. */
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

/** Compares a manifest with the server's and downloads the files that differ. The native program provides it. */
export interface UpdateManager {
  readonly localVersion: string;
  /** Called for every downloaded file. False rejects the file. */
  verify: (bytes: Uint8Array, file: UpdateFile) => boolean;
  /** Receives the events of the update; `null` ignores them. */
  onEvent: ((event: UpdateEvent) => void) | null;
  checkUpdate(): void;
  update(): void;
  downloadFailedFiles(): void;
}
