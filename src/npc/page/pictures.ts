import { Button } from '../../engine/controls/button';
import { Sprite } from '../../engine/pictures/sprite';
import { Node } from '../../engine/tree/node';
import { Animationmodule } from '../../res/animation/animation-module';
import { findImg, pathOf } from '../dialog-pictures';
import type { DrawPicture, PlayPictures } from '../markup/instructions';
import { Pen } from '../markup/pen';
import { LineText_PLAYIMG } from '../markup/pictures';
import { addTaps, putOnPage, topLeftPointToCenterPoint } from './place';
import { surroundings } from './surroundings';

/** Milliseconds per picture when an animation is repeated. */
const REPEAT_TIME = 100;
/** Number of pictures in a folder. The following ones lie in another folder, and count from 0 again. */
const FOLDER_SIZE = 10_000;

export function drawPicture(page: Node, instruction: DrawPicture) {
  const { picture, pressed, centred, taps } = instruction;
  const node = new Node(centred ? 'linetext_img' : 'LineText_IMGEX');
  node.add(Sprite).frame = picture && findImg(picture);
  putOnPage(page, node, instruction);
  addTaps(node, taps);
  if (pressed && findImg(pressed)) node.need(Button).setPictures({ pressed: pathOf(pressed) });
}

/** Plays an animation. `run` counts how often it has begun. */
export function playPictures(page: Node, instruction: PlayPictures, run = 1) {
  const { first, count, time, plays, taps } = instruction;
  const isRepeated = run > 1;
  const start = first.frame % FOLDER_SIZE;
  const ani = Animationmodule.playframe({
    root: page,
    path: `data/${first.pack}${Math.floor(first.frame / FOLDER_SIZE) || ''}/`,
    start,
    end: start + count - 1,
    time: isRepeated ? REPEAT_TIME : time,
    loop: plays === 0,
    blend: true,
    position: topLeftPointToCenterPoint(instruction, page),
    target: page,
    callback: () => {
      if (run < plays && page.isValid) playPictures(page, instruction, run + 1);
    },
  });
  if (!ani) return;
  // Only animations with "data/" in their name end when the dialog's pictures are released.
  ani.name = `data/${first.pack}/${ani.name}`;
  addTaps(ani.node, isRepeated ? taps.filter(({ kind }) => kind !== 'hint') : taps);
}

/** Plays a PLAYIMG element outside of a page, from the node's upper left corner. */
export function playPicture(text: string, node: Node) {
  const pen = new Pen(surroundings());
  pen.x = 0;
  pen.y = 0;
  LineText_PLAYIMG(pen, { text });
  for (const instruction of pen.drawn) if (instruction.kind === 'animation') playPictures(node, instruction);
}
