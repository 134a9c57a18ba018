import type { UpdateManager } from './update-manager';

export type System = 'android' | 'ios' | 'windows' | 'linux' | 'other';

/** Functions that a native build has and a browser lacks. The native program around the game provides them. */
export interface NativePlatform {
  readonly system: System;
  /** Folder that may be written to, ending in "/". */
  readonly writablePath: string;
  writeFile(path: string, bytes: Uint8Array): void;
  readFile(path: string): string;
  /** Files that were fetched before, by address. */
  readonly downloadCache: { has(url: string): boolean; drop(url: string): void };
  makeUpdateManager(manifest: string, storageFolder: string): UpdateManager;
  /** Calls a static method of the host application; `signature` only on Android. */
  callHost(className: string, method: string, signature: string, text?: string): string | undefined;
  restart(): void;
  end(): void;
}

export const platform = {
  /** `null` in a browser. */
  native: null as NativePlatform | null,
};

const SYSTEM_PATTERNS: readonly [RegExp, System][] = [
  [/Android/, 'android'],
  [/iPhone|iPad|iPod/, 'ios'],
  [/Windows/, 'windows'],
  [/Linux|X11/, 'linux'],
];

export const detectSystem = (userAgent: string): System =>
  SYSTEM_PATTERNS.find(([pattern]) => pattern.test(userAgent))?.[1] ?? 'other';

export const currentSystem = () => platform.native?.system ?? detectSystem(globalThis.navigator?.userAgent ?? '');
