import { Config } from '../../defs/config';
import { Label } from '../../engine/text/label';
import { Component } from '../../engine/tree/component';
import { Node } from '../../engine/tree/node';
import type { DrawText, Instruction } from '../markup/instructions';
import { layOutPage } from '../markup/page';
import { closeOutdatedHint } from '../talk/bubble';
import { onPageShown } from '../talk/commands';
import { drawBox, PAGE_HAS_BOXES } from './item-box';
import { drawItem } from './item-icon';
import { createPageContext } from './page-context';
import { addTapHandler, addToPage } from './page-nodes';
import { drawPicture, playAnimation } from './pictures';
import { LoadIngimage } from './preload';
import { parseQRCodeByLink } from './qr-node';

/** A changing text keeps each colour for this time. */
const COLOUR_SECONDS = 0.6;
/** The server's character for a line end. */
const LINE_END = /\ue7e3/g;

/** Shows one page of a dialog after another. */
export class DialogPage extends Component {
  private pageText = '';
  /** Texts that change their colour. `next` is the index of the next colour. */
  private cyclingTexts: { label: Label; colours: readonly string[]; next: number }[] = [];

  /** Shows a page when all its pictures have loaded. If two pages load at the same time, the later one is shown. */
  show(page: string) {
    const text = page.replace(LINE_END, '\r\n');
    this.pageText = text;
    LoadIngimage(text, () => {
      if (this.isValid && this.pageText === text) this.draw();
    });
  }

  /** Draws the page anew. All its pictures have loaded. */
  private draw() {
    this.node.removeAllChildren();
    this.cyclingTexts = [];
    this.unschedule(this.changeColours);
    for (const instruction of layOutPage(this.pageText, createPageContext())) this.drawInstruction(instruction);
    closeOutdatedHint(this.node);
    onPageShown();
    if (this.cyclingTexts.length > 0) this.schedule(this.changeColours, COLOUR_SECONDS);
  }

  /** Carries out one step in drawing the page. */
  private drawInstruction(instruction: Instruction) {
    switch (instruction.kind) {
      case 'text':
        return this.drawText(instruction);
      case 'picture':
        return drawPicture(this.node, instruction);
      case 'animation':
        return playAnimation(this.node, instruction);
      case 'item':
        return drawItem(this.node, instruction);
      case 'box':
        return drawBox(this.node, instruction);
      case 'code':
        return parseQRCodeByLink(this.node, instruction);
      // A tap on an empty box of this page opens the item picker.
      case 'boxes':
        Config.g_Show_Bag_Type = PAGE_HAS_BOXES;
        return;
      // The player can sell or repair only these kinds of items.
      case 'offer':
        Config.SELL_ITEM_TYPE = [...instruction.types];
    }
  }

  /** Draws a text on the page. Its colours may alternate. */
  private drawText(instruction: DrawText) {
    const { text, size, color, colourCycle, bold, italic, underline, taps } = instruction;
    const node = new Node('font');
    const label = node.addComponent(Label);
    label.setup({ text, size, lineHeight: size, color, bold, italic, underline, align: 'left' });
    addToPage(this.node, node, instruction);
    addTapHandler(node, taps);
    if (colourCycle) this.cyclingTexts.push({ label, colours: colourCycle, next: 0 });
  }

  /** The first colour is shown twice: as the page appears, and at the first change. */
  private readonly changeColours = () => {
    for (const text of this.cyclingTexts) {
      text.label.color = text.colours[text.next] ?? text.label.color;
      text.next = (text.next + 1) % text.colours.length;
    }
  };
}
