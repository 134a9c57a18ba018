import type { PlayAnimation, TapAction } from './instructions';
import { type Content, findPicture, type Pen, parseNumber } from './pen';

/** GIMG elements don't name their own speed. */
const GIMG_FRAME_MS = 80;
/** Value of `plays` for an animation that never ends. */
const ENDLESS = 0;

const commandTap = (text = ''): TapAction[] => (text ? [{ kind: 'command', text }] : []);
const hintTap = (text = ''): TapAction[] => (text ? [{ kind: 'hint', text }] : []);
/** Appends the command to the hint. The first touch shows the hint, a second one sends the command. */
export const appendCommand = (hint: string, command?: string) => (command ? `${hint}/${command}` : hint);

/**
 * Draws the element "IMGEX:pack:frame:–:pressed frame:dx:dy|hint" of an NPC's page: a picture with its corner at the
 * pen. The hint may also be a field.
 */
export function LineText_IMGEX(pen: Pen, { text, command }: Content) {
  const [element = '', ...hintParts] = text.split('|');
  const [, pack, frame, , pressedFrame, dx, dy, ownHint] = element.split(':');
  // A "|" before `dy` cuts the element short: no hint follows.
  const hint = ownHint ?? (dy === undefined ? '' : hintParts.join('|'));
  const { packs } = pen.context;
  const picture = findPicture(packs, pack, frame);
  const pressed = findPicture(packs, pack, pressedFrame);
  pen.draw({
    kind: 'picture',
    picture,
    x: pen.x + parseNumber(dx),
    y: pen.y + parseNumber(dy),
    ...(pressed && pressed.frame !== picture?.frame && { pressed }),
    taps: hint ? hintTap(appendCommand(hint, command)) : commandTap(command),
  });
  pen.x += pen.pictureWidth(picture);
}

/**
 * Draws the element "IMG:frame:pack:dx:dy|hint" of an NPC's page: a picture with its middle at the pen, from the packs
 * that every client knows.
 */
export function LineText_IMG(pen: Pen, { text, command }: Content) {
  // What follows the hint belongs to the picture again.
  const [element = '', hint, ...afterHint] = text.split('|');
  const [, frame, pack, dx, dy] = [element, ...afterHint].join('|').split(':');
  const picture = findPicture(pen.context.npcPacks, pack, frame);
  const isMoved = dx && dy;
  pen.draw({
    kind: 'picture',
    picture,
    centred: true,
    x: pen.x + (isMoved ? parseNumber(dx) : 0),
    y: pen.y + (isMoved ? parseNumber(dy) : 0),
    taps: [...hintTap(hint), ...commandTap(command)],
  });
  pen.x += pen.pictureWidth(picture);
}

/** Draws an animation at the pen, unless it has no pictures. Moves the pen behind it. */
function drawAnimation(pen: Pen, animation: Omit<PlayAnimation, 'kind' | 'x' | 'y'>, dx?: string, dy?: string) {
  if (animation.count > 0 && animation.plays >= 0)
    pen.draw({ kind: 'animation', ...animation, x: pen.x + parseNumber(dx), y: pen.y + parseNumber(dy) });
  pen.x += pen.pictureWidth(animation.first);
}

/**
 * Draws the element "PLAYIMG:pack:first frame:count:time:dx:dy:–:plays|hint" of an NPC's page: an animation. Without a
 * number of plays it never ends.
 */
export function LineText_PLAYIMG(pen: Pen, { text, command }: Content) {
  const [element = '', hint] = text.split('|');
  const [, pack, frame, count, time, dx, dy, , plays] = element.split(':');
  const firstPicture = findPicture(pen.context.packs, pack, frame);
  if (!firstPicture) return;
  const taps = [...hintTap(hint), ...commandTap(command)];
  drawAnimation(
    pen,
    {
      first: firstPicture,
      count: parseNumber(count),
      time: parseNumber(time),
      plays: parseNumber(plays) || ENDLESS,
      taps,
    },
    dx,
    dy,
  );
}

/** Draws the element "GIMG:first frame~last frame:pack:dx:dy" of an NPC's page: an animation that never ends. */
export function LineText_GIMG(pen: Pen, { text }: Content) {
  const [, range = '', pack, dx, dy] = text.split(':');
  const [from, to] = range.split('~');
  const firstPicture = findPicture(pen.context.packs, pack, from);
  if (!firstPicture) return;
  const frameCount = parseNumber(to) - firstPicture.frame + 1;
  drawAnimation(pen, { first: firstPicture, count: frameCount, time: GIMG_FRAME_MS, plays: ENDLESS, taps: [] }, dx, dy);
}
