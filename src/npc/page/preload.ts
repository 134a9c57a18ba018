import { loadImgEx } from '../dialog-pictures';
import type { Instruction, PackPicture } from '../markup/instructions';
import { layPage } from '../markup/page';
import { surroundings } from './surroundings';

/** Loaded together with the page's pictures, because the player may put items into its boxes. */
const ITEMS: PackPicture = { pack: 'items', frame: 0 };

function picturesOf(instruction: Instruction): (PackPicture | null | undefined)[] {
  if (instruction.kind === 'animation') return [instruction.first];
  if (instruction.kind === 'picture') return [instruction.picture, instruction.pressed];
  return 'picture' in instruction ? [instruction.picture] : [];
}

/** Loads all pictures of a page before it is drawn, because their sizes decide where the other elements are. */
export function LoadIngimage(text: string, done = () => {}) {
  const pictures = layPage(text, { ...surroundings(), sizeOf: () => null })
    .flatMap(picturesOf)
    .filter((picture) => picture !== null && picture !== undefined);
  if (pictures.length > 0) loadImgEx([...pictures, ITEMS], done);
  else done();
}
