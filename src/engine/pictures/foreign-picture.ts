import { ImageSource } from 'pixi.js';
import { Picture } from './frame';

/** Loads a picture from any website, which learns nothing about the player. `null` if that fails. */
export async function loadForeignPicture(url: string): Promise<Picture | null> {
  try {
    const response = await fetch(url, { credentials: 'omit', referrerPolicy: 'no-referrer' });
    if (!response.ok) return null;
    return new Picture(new ImageSource({ resource: await createImageBitmap(await response.blob()) }));
  } catch {
    return null;
  }
}
