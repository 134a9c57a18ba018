import { Component } from '../../engine/component';
import { Label } from '../../engine/label';
import { Node } from '../../engine/node';
import { loadImgEx } from '../dialog-pictures';
import type { DrawText, Instruction, PackPicture } from '../markup/instructions';
import { layPage } from '../markup/page';
import { drawPicture, playPictures } from './pictures';
import { answer, put } from './place';
import { surroundings } from './surroundings';

/** Seconds that a changing text keeps a colour. */
const CHANGE = 0.6;
/** The server's sign for a line end. */
const LINE_END = /\ue7e3/g;
/** Loaded with every picture: items may come into the boxes of a page. */
const ITEMS: PackPicture = { pack: 'items', frame: 0 };

function picturesOf(instruction: Instruction): (PackPicture | null | undefined)[] {
  if (instruction.kind === 'animation') return [instruction.first];
  if (instruction.kind === 'picture') return [instruction.picture, instruction.pressed];
  return 'picture' in instruction ? [instruction.picture] : [];
}

/** Shows one page of a dialog after another. */
export class DialogPage extends Component {
  private text = '';
  /** Texts that change their colour, and the place of the next one in its list. */
  private changing: { label: Label; colours: readonly string[]; next: number }[] = [];

  /** A page appears with all its pictures. Of two that load at the same time the later one stays. */
  show(page: string) {
    const text = page.replace(LINE_END, '\r\n');
    this.text = text;
    const pictures = layPage(text, { ...surroundings(), sizeOf: () => null })
      .flatMap(picturesOf)
      .filter((picture) => picture !== null && picture !== undefined);
    const draw = () => this.isValid && this.text === text && this.draw();
    if (pictures.length > 0) loadImgEx([...pictures, ITEMS], draw);
    else draw();
  }

  private draw() {
    this.node.removeAllChildren();
    this.changing = [];
    this.unschedule(this.changeColours);
    for (const instruction of layPage(this.text, surroundings())) this.drawOne(instruction);
    if (this.changing.length > 0) this.schedule(this.changeColours, CHANGE);
  }

  private drawOne(instruction: Instruction) {
    switch (instruction.kind) {
      case 'text':
        return this.drawText(instruction);
      case 'picture':
        return drawPicture(this.node, instruction);
      case 'animation':
        return playPictures(this.node, instruction);
    }
  }

  private drawText(instruction: DrawText) {
    const { text, size, color, cycle, bold, italic, underline, taps } = instruction;
    const node = new Node('font');
    const label = node.add(Label);
    label.setup({ text, size, lineHeight: size, color, bold, italic, underline, align: 'left' });
    put(this.node, node, instruction);
    answer(node, taps);
    if (cycle) this.changing.push({ label, colours: cycle, next: 0 });
  }

  /** The first colour is shown twice: as the page appears, and at the first change. */
  private readonly changeColours = () => {
    for (const one of this.changing) {
      one.label.color = one.colours[one.next] ?? one.label.color;
      one.next = (one.next + 1) % one.colours.length;
    }
  };
}
