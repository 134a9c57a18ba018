import { closeSync, existsSync, fsyncSync, mkdirSync, openSync, readFileSync, renameSync, writeSync } from 'node:fs';
import { dirname } from 'node:path';

/** One file of plain data that is written whole or not at all. */
export class Store<T> {
  private written = '';

  constructor(private readonly path: string) {}

  /** What was written last. A file that cannot be read is laid aside, and told of. */
  read(): T | undefined {
    if (!existsSync(this.path)) return undefined;
    this.written = readFileSync(this.path, 'utf8');
    try {
      return JSON.parse(this.written);
    } catch (error) {
      renameSync(this.path, `${this.path}.broken`);
      console.error(`${this.path} cannot be read and is now called ${this.path}.broken`, error);
      return undefined;
    }
  }

  /** Writes when something has changed: beside the file first, then in its place. */
  write(content: T) {
    const text = JSON.stringify(content);
    if (text === this.written) return;
    const beside = `${this.path}.new`;
    mkdirSync(dirname(this.path), { recursive: true });
    const file = openSync(beside, 'w');
    try {
      writeSync(file, text);
      fsyncSync(file);
    } finally {
      closeSync(file);
    }
    renameSync(beside, this.path);
    this.written = text;
  }
}
