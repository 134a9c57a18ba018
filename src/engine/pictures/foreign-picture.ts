import { ImageSource } from 'pixi.js';
import { Picture } from './frame';

/** Loads a picture from any website, which learns nothing about the player. `null` if that fails. */
export async function loadForeignPicture(address: string): Promise<Picture | null> {
  try {
    const answer = await fetch(address, { credentials: 'omit', referrerPolicy: 'no-referrer' });
    if (!answer.ok) return null;
    return new Picture(new ImageSource({ resource: await createImageBitmap(await answer.blob()) }));
  } catch {
    return null;
  }
}
