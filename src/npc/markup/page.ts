import type { Instruction } from './instructions';
import { QRCodeHandle } from './items';
import { type PageContext, Pen } from './pen';
import { splitLine } from './segments';
import { drawLink, drawText } from './words';

/** Turns the text of a dialog page into the steps that draw it. Empty lines take no space. */
export function layOutPage(page: string, context: PageContext): readonly Instruction[] {
  const pen = new Pen(context);
  for (const line of page.split('\\')) {
    if (!line) continue;
    for (const segment of splitLine(line)) {
      if (segment.kind === 'code') QRCodeHandle(pen, segment.text);
      else if (segment.kind === 'link') drawLink(pen, segment.parts);
      else drawText(pen, segment.text, segment.kind === 'tag');
    }
    pen.newLine();
  }
  return pen.instructions;
}
