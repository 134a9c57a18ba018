import { Button } from '../../../src/engine/controls/button';
import { EditBox } from '../../../src/engine/controls/edit-box';
import { ProgressBar } from '../../../src/engine/controls/progress-bar';
import { Toggle } from '../../../src/engine/controls/toggle';
import type { SpriteFrame } from '../../../src/engine/pictures/frame';
import { Sprite } from '../../../src/engine/pictures/sprite';
import { GlyphText } from '../../../src/engine/text/glyph-text';
import { Label } from '../../../src/engine/text/label';
import { RichText } from '../../../src/engine/text/rich-text';
import type { Node } from '../../../src/engine/tree/node';
import { CanvasText } from '../../../src/ui/canvas-text/canvas-text';

/** Numbers for pictures out of sheets, which have no path of their own. */
const numbers = new Map<SpriteFrame, number>();

function nameOf(picture: SpriteFrame) {
  const known = numbers.get(picture) ?? numbers.size;
  numbers.set(picture, known);
  return `picture ${known}`;
}

/** What a player sees of a node itself. */
function ownAppearance(node: Node): string[] {
  const texts = [Label, GlyphText, RichText, EditBox].map(
    (type) => node.get<{ text: string } & Label>(type as never)?.text,
  );
  const sprite = node.get(Sprite);
  const picture = sprite?.image || (sprite?.frame && nameOf(sprite.frame));
  const bar = node.get(ProgressBar);
  const seen = [
    ...texts,
    node.get(CanvasText)?.string,
    picture,
    bar && `${Math.round(bar.progress * 100)} %`,
    node.get(Toggle)?.isChecked ? 'checked' : '',
    node.get(Button)?.interactable === false ? 'disabled' : '',
  ];
  return seen.filter((one): one is string => !!one);
}

/** All that a player sees of a window, line by line: each visible node with its path, text and picture. */
export function appearanceOf(node: Node, parentPath = ''): string[] {
  if (!node.active) return [];
  const path = `${parentPath}/${node.name}`;
  const own = ownAppearance(node);
  const line = own.length > 0 ? [`${path}: ${own.join(', ')}`] : [];
  return [...line, ...node.children.flatMap((child) => appearanceOf(child, path))];
}
