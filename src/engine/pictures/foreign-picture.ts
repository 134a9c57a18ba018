import { ImageSource } from 'pixi.js';
import { Picture } from './frame';

/** A picture from anywhere in the net, whose server learns nothing of the player; `null` when it could not be had. */
export async function loadForeignPicture(address: string): Promise<Picture | null> {
  try {
    const answer = await fetch(address, { credentials: 'omit', referrerPolicy: 'no-referrer' });
    if (!answer.ok) return null;
    return new Picture(new ImageSource({ resource: await createImageBitmap(await answer.blob()) }));
  } catch {
    return null;
  }
}
