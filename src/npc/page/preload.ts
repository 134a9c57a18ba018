import { loadImgEx } from '../dialog-pictures';
import type { Instruction, PackPicture } from '../markup/instructions';
import { layOutPage } from '../markup/page';
import { createPageContext } from './page-context';

/** Loaded together with the page's pictures, because the player may put items into its boxes. */
const ITEM_PICTURE: PackPicture = { pack: 'items', frame: 0 };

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
  if (pictures.length > 0) loadImgEx([...pictures, ITEM_PICTURE], onLoaded);
  else onLoaded();
}
