import { Config } from '../../defs/config';
import { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import { Node } from '../../engine/tree/node';
import type { DrawText, Instruction } from '../markup/instructions';
import { layPage } from '../markup/page';
import { endOldHint } from '../talk/bubble';
import { notePage } from '../talk/commands';
import { drawBox } from './item-box';
import { drawItem } from './item-icon';
import { drawPicture, playPictures } from './pictures';
import { addTaps, putOnPage } from './place';
import { LoadIngimage } from './preload';
import { parseQRCodeByLink } from './qr-node';
import { surroundings } from './surroundings';

/** Seconds that a changing text keeps a colour. */
const CHANGE = 0.6;
/** The server's sign for a line end. */
const LINE_END = /\ue7e3/g;
/** Shows one page of a dialog after another. */
export class DialogPage extends Component {
  private text = '';
  /** Texts that change their colour. `next` is the index of the next colour. */
  private changing: { label: Label; colours: readonly string[]; next: number }[] = [];

  /** Shows a page when all its pictures have loaded. If two pages load at the same time, the later one is shown. */
  show(page: string) {
    const text = page.replace(LINE_END, '\r\n');
    this.text = text;
    LoadIngimage(text, () => {
      if (this.isValid && this.text === text) this.draw();
    });
  }

  private draw() {
    this.node.removeAllChildren();
    this.changing = [];
    this.unschedule(this.changeColours);
    for (const instruction of layPage(this.text, surroundings())) this.drawOne(instruction);
    endOldHint(this.node);
    notePage();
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
      case 'item':
        return drawItem(this.node, instruction);
      case 'box':
        return drawBox(this.node, instruction);
      case 'code':
        return parseQRCodeByLink(this.node, instruction);
      case 'boxes':
        Config.g_Show_Bag_Type = 'npc_dlg_options';
        return;
      case 'offer':
        Config.SELL_ITEM_TYPE = [...instruction.types];
    }
  }

  private drawText(instruction: DrawText) {
    const { text, size, color, cycle, bold, italic, underline, taps } = instruction;
    const node = new Node('font');
    const label = node.add(Label);
    label.setup({ text, size, lineHeight: size, color, bold, italic, underline, align: 'left' });
    putOnPage(this.node, node, instruction);
    addTaps(node, taps);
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
