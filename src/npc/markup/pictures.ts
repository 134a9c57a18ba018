import type { PlayPictures, Tap } from './instructions';
import { type Content, type Pen, pictureOf, readNumber } from './pen';

const commandTap = (text = ''): Tap[] => (text ? [{ kind: 'command', text }] : []);
const hintTap = (text = ''): Tap[] => (text ? [{ kind: 'hint', text }] : []);
/** Appends the command to the hint. The first touch shows the hint, a second one sends the command. */
export const withCommand = (hint: string, command?: string) => (command ? `${hint}/${command}` : hint);

/** IMGEX:pack:frame:–:pressed frame:dx:dy|hint, a picture with its corner at the pen. The hint may also be a field. */
export function LineText_IMGEX(pen: Pen, { text, command }: Content) {
  const [element = '', ...remarks] = text.split('|');
  const [, pack, frame, , pressedFrame, dx, dy, ownHint] = element.split(':');
  const hint = ownHint ?? (dy === undefined ? '' : remarks.join('|'));
  const { packs } = pen.around;
  const picture = pictureOf(packs, pack, frame);
  const pressed = pictureOf(packs, pack, pressedFrame);
  pen.draw({
    kind: 'picture',
    picture,
    x: pen.x + readNumber(dx),
    y: pen.y + readNumber(dy),
    ...(pressed && pressed.frame !== picture?.frame && { pressed }),
    taps: hint ? hintTap(withCommand(hint, command)) : commandTap(command),
  });
  pen.x += pen.widthOf(picture);
}

/** IMG:frame:pack:dx:dy|hint, a picture with its middle at the pen, from the packs that every client knows. */
export function LineText_IMG(pen: Pen, { text, command }: Content) {
  // What follows the hint belongs to the picture again.
  const [element = '', hint, ...more] = text.split('|');
  const [, frame, pack, dx, dy] = [element, ...more].join('|').split(':');
  const picture = pictureOf(pen.around.npcPacks, pack, frame);
  const isMoved = dx && dy;
  pen.draw({
    kind: 'picture',
    picture,
    centred: true,
    x: pen.x + (isMoved ? readNumber(dx) : 0),
    y: pen.y + (isMoved ? readNumber(dy) : 0),
    taps: [...hintTap(hint), ...commandTap(command)],
  });
  pen.x += pen.widthOf(picture);
}

function play(pen: Pen, animation: Omit<PlayPictures, 'kind' | 'x' | 'y'>, dx?: string, dy?: string) {
  if (animation.count > 0 && animation.plays >= 0)
    pen.draw({ kind: 'animation', ...animation, x: pen.x + readNumber(dx), y: pen.y + readNumber(dy) });
  pen.x += pen.widthOf(animation.first);
}

/** PLAYIMG:pack:first frame:count:time:dx:dy:–:plays|hint, an animation. Without a number of plays it never ends. */
export function LineText_PLAYIMG(pen: Pen, { text, command }: Content) {
  const [element = '', hint] = text.split('|');
  const [, pack, frame, count, time, dx, dy, , plays] = element.split(':');
  const first = pictureOf(pen.around.packs, pack, frame);
  if (!first) return;
  const animation = { first, count: readNumber(count), time: readNumber(time), plays: readNumber(plays) || 0 };
  play(pen, { ...animation, taps: [...hintTap(hint), ...commandTap(command)] }, dx, dy);
}

/** GIMG:first frame~last frame:pack:dx:dy, an animation that never ends. */
export function LineText_GIMG(pen: Pen, { text }: Content) {
  const [, range = '', pack, dx, dy] = text.split(':');
  const [from, to] = range.split('~');
  const first = pictureOf(pen.around.packs, pack, from);
  if (!first) return;
  const count = readNumber(to) - first.frame + 1;
  play(pen, { first, count, time: 80, plays: 0, taps: [] }, dx, dy);
}
