import type { Instruction } from './instructions';
import { QRCodeHandle } from './items';
import { Pen, type Surroundings } from './pen';
import { segmentsOf } from './segments';
import { drawLink, drawText } from './words';

/** The steps that draw the text of a dialog page. Empty lines take no space. */
export function layPage(page: string, around: Surroundings): readonly Instruction[] {
  const pen = new Pen(around);
  for (const line of page.split('\\')) {
    if (!line) continue;
    for (const segment of segmentsOf(line)) {
      if (segment.kind === 'code') QRCodeHandle(pen, segment.text);
      else if (segment.kind === 'link') drawLink(pen, segment.parts);
      else drawText(pen, segment.text, segment.kind === 'tag');
    }
    pen.newLine();
  }
  return pen.drawn;
}
