import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';

/** One file of plain data that is written whole or not at all. */
export class Store<T> {
  private savedText = '';
  private isFailing = false;

  constructor(private readonly path: string) {}

  /** The saved content. A file that can't be parsed is renamed to ".broken", and the error is logged. */
  read(): T | undefined {
    if (!existsSync(this.path)) return undefined;
    this.savedText = readFileSync(this.path, 'utf8');
    try {
      return JSON.parse(this.savedText);
    } catch (error) {
      renameSync(this.path, `${this.path}.broken`);
      console.error(`${this.path} cannot be read and is now called ${this.path}.broken`, error);
      return undefined;
    }
  }

  /** Saves the content if it has changed. A failure is logged once, and the next call tries again. */
  write(content: T) {
    const text = JSON.stringify(content);
    if (text === this.savedText) return;
    try {
      this.replaceFile(text);
      if (this.isFailing) console.log(`${this.path} is saved again`);
      this.isFailing = false;
    } catch (error) {
      if (!this.isFailing) console.error(`${this.path} cannot be saved; trying again`, error);
      this.isFailing = true;
    }
  }

  /** Writes a new file first and then renames it, so that a failure leaves the old file whole. */
  private replaceFile(text: string) {
    const newPath = `${this.path}.new`;
    mkdirSync(dirname(this.path), { recursive: true });
    writeFileSync(newPath, text, { flush: true });
    renameSync(newPath, this.path);
    this.savedText = text;
  }
}
