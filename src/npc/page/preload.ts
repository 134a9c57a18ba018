import { loadImgEx } from '../dialog-pictures';
import type { Instruction, PackPicture } from '../markup/instructions';
import { layOutPage } from '../markup/page';
import { createPageContext } from './page-context';

/** Any picture of an item. */
const ITEM_PICTURE: PackPicture = { pack: 'items', frame: 0 };

/** The pictures that one step in drawing a page needs. */
function instructionPictures(instruction: Instruction): (PackPicture | null | undefined)[] {
  if (instruction.kind === 'animation') return [instruction.first];
  if (instruction.kind === 'picture') return [instruction.picture, instruction.pressed];
  return 'picture' in instruction ? [instruction.picture] : [];
}

/** Loads all pictures of a page before it is drawn, because their sizes decide where the other elements are. */
export function LoadIngimage(text: string, onLoaded = () => {}) {
  const pictures = layOutPage(text, { ...createPageContext(), pictureSize: () => null })
    .flatMap(instructionPictures)
    .filter((picture) => picture !== null && picture !== undefined);
  // The player may put items into the boxes of the page, so their pictures are loaded too.
  if (pictures.length > 0) loadImgEx([...pictures, ITEM_PICTURE], onLoaded);
  else onLoaded();
}
