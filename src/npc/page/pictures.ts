import { Button } from '../../engine/controls/button';
import { Sprite } from '../../engine/pictures/sprite';
import { Node } from '../../engine/tree/node';
import { Animationmodule } from '../../res/animation/animation-module';
import { PICTURES_PER_FOLDER } from '../../res/rules/texts';
import { findImg, picturePath } from '../dialog-pictures';
import type { DrawPicture, PlayAnimation } from '../markup/instructions';
import { Pen } from '../markup/pen';
import { LineText_PLAYIMG } from '../markup/pictures';
import { createPageContext } from './page-context';
import { addTapHandler, addToPage, topLeftPointToCenterPoint } from './page-nodes';

/** When an animation is repeated, each picture is shown for this time. */
const REPEATED_FRAME_MS = 100;

/** Draws a picture on an NPC's page. It may look different while it is pressed. */
export function drawPicture(page: Node, instruction: DrawPicture) {
  const { picture, pressed, centred, taps } = instruction;
  const node = new Node(centred ? 'linetext_img' : 'LineText_IMGEX');
  node.addComponent(Sprite).frame = picture && findImg(picture);
  addToPage(page, node, instruction);
  addTapHandler(node, taps);
  if (pressed && findImg(pressed)) node.ensureComponent(Button).setPictures({ pressed: picturePath(pressed) });
}

/**
 * Plays an animation of an NPC's page. If it is to play several times, each run starts the next one; `runNumber` counts
 * them from 1. The speed and the hint that the server has set are only for the first run.
 */
export function playAnimation(page: Node, instruction: PlayAnimation, runNumber = 1) {
  const { first: firstPicture, count: frameCount, time: frameMs, plays: playCount, taps } = instruction;
  const isRepeated = runNumber > 1;
  const start = firstPicture.frame % PICTURES_PER_FOLDER;
  const ani = Animationmodule.playframe({
    root: page,
    path: `data/${firstPicture.pack}${Math.floor(firstPicture.frame / PICTURES_PER_FOLDER) || ''}/`,
    start,
    end: start + frameCount - 1,
    time: isRepeated ? REPEATED_FRAME_MS : frameMs,
    loop: playCount === 0,
    blend: true,
    position: topLeftPointToCenterPoint(instruction, page),
    target: page,
    callback: () => {
      if (runNumber < playCount && page.isValid) playAnimation(page, instruction, runNumber + 1);
    },
  });
  if (!ani) return;
  // Only animations with "data/" in their name end when the dialog's pictures are released.
  ani.name = `data/${firstPicture.pack}/${ani.name}`;
  addTapHandler(ani.node, isRepeated ? taps.filter(({ kind }) => kind !== 'hint') : taps);
}

/** Plays an animation of an item's description, which uses the PLAYIMG element of NPC pages, at the node's corner. */
export function playPicture(text: string, node: Node) {
  const pen = new Pen(createPageContext());
  pen.x = 0;
  pen.y = 0;
  LineText_PLAYIMG(pen, { text });
  for (const instruction of pen.instructions) if (instruction.kind === 'animation') playAnimation(node, instruction);
}
