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
import { Animationmodule } from '../../../src/res/animation/animation-module';
import { CanvasText } from '../../../src/ui/canvas-text/canvas-text';

/** Numbers for pictures out of sheets, which have no path of their own. */
const pictureNumbers = new Map<SpriteFrame, number>();

/** The path of a node's picture, or a number that stands for a picture without a path. */
function pictureOf(node: Node) {
  const { image, frame } = node.getComponent(Sprite) ?? {};
  if (image || !frame) return image;
  const number = pictureNumbers.get(frame) ?? pictureNumbers.size;
  pictureNumbers.set(frame, number);
  return `picture ${number}`;
}

function textOf(node: Node) {
  const label = node.getComponent(Label);
  if (label?.text) return `${label.text} (${label.color})`;
  const text = node.getComponent(GlyphText) ?? node.getComponent(RichText) ?? node.getComponent(EditBox);
  return text?.text ?? node.getComponent(CanvasText)?.string;
}

/** Animations that mark an item as better than the worn one, or as nearly broken. All others are decoration. */
const equipmentMarks = (node: Node) =>
  Animationmodule.ani_list
    .filter(({ isValid, node: mark }) => isValid && mark.parent === node)
    .map(({ clipName }) => clipName)
    .filter((name) => name.startsWith('equip'));

/** What a player sees of a node itself. */
function describeNode(node: Node): string {
  const bar = node.getComponent(ProgressBar);
  const parts = [
    textOf(node),
    pictureOf(node),
    bar && `${Math.round(bar.progress * 100)} %`,
    node.grey && 'grey',
    node.getComponent(Toggle)?.isChecked && 'checked',
    node.getComponent(Button)?.interactable === false && 'disabled',
    ...equipmentMarks(node),
  ];
  return parts.filter(Boolean).join(', ');
}

/** All that a player sees of a window, line by line: each visible node with its path, text and picture. */
export function describeWindow(node: Node, parentPath = ''): string[] {
  if (!node.active) return [];
  const path = `${parentPath}/${node.name}`;
  const own = describeNode(node);
  const below = node.children.flatMap((child) => describeWindow(child, path));
  return own ? [`${path}: ${own}`, ...below] : below;
}
