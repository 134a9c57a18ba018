import type { PackPicture, Tap } from './instructions';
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
    ...{ kind: 'picture', picture, x: pen.x + readNumber(dx), y: pen.y + readNumber(dy) },
    ...(pressed && pressed.frame !== picture?.frame && { pressed }),
    taps: hint ? hintTap(withCommand(hint, command)) : commandTap(command),
  });
  pen.x += pen.widthOf(picture);
}

/** IMG:frame:pack:dx:dy|hint, a picture with its middle at the pen, from the packs that every client knows. */
export function LineText_IMG(pen: Pen, { text, command }: Content) {
  const [element = '', hint, ...more] = text.split('|');
  const [, frame, pack, dx, dy] = [element, ...more].join('|').split(':');
  const picture = pictureOf(pen.around.npcPacks, pack, frame);
  const isMoved = dx && dy;
  pen.draw({
    ...{ kind: 'picture', picture, centred: true },
    x: pen.x + (isMoved ? readNumber(dx) : 0),
    y: pen.y + (isMoved ? readNumber(dy) : 0),
    taps: [...hintTap(hint), ...commandTap(command)],
  });
  pen.x += pen.widthOf(picture);
}

function play(pen: Pen, first: PackPicture, count: number, time: number, plays: number, place: string[], taps: Tap[]) {
  const [dx, dy] = place;
  if (count > 0 && plays >= 0)
    pen.draw({
      ...{ kind: 'animation', first, count, time, plays, taps },
      ...{ x: pen.x + readNumber(dx), y: pen.y + readNumber(dy) },
    });
  pen.x += pen.widthOf(first);
}

/** PLAYIMG:pack:first frame:count:time:dx:dy:–:plays|hint, an animation. Without a number of plays it never ends. */
export function LineText_PLAYIMG(pen: Pen, { text, command }: Content) {
  const [element = '', hint] = text.split('|');
  const [, pack, frame, count, time, dx = '', dy = '', , plays] = element.split(':');
  const first = pictureOf(pen.around.packs, pack, frame);
  const taps = [...hintTap(hint), ...commandTap(command)];
  if (first) play(pen, first, readNumber(count), readNumber(time), readNumber(plays) || 0, [dx, dy], taps);
}

/** GIMG:first frame~last frame:pack:dx:dy, an animation that never ends. */
export function LineText_GIMG(pen: Pen, { text }: Content) {
  const [, range = '', pack, dx = '', dy = ''] = text.split(':');
  const [from, to] = range.split('~');
  const first = pictureOf(pen.around.packs, pack, from);
  if (first) play(pen, first, readNumber(to) - first.frame + 1, 80, 0, [dx, dy], []);
}
