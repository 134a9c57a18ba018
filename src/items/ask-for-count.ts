import { plainDigits } from '../engine/text/plain-digits';
import { handlerAlert } from '../ui/alert';

/** A typed count; 0 for anything but a whole number above 0. */
export function typedCount(text: string) {
  const count = plainDigits(text.trim());
  return /^\d+$/.test(count) ? Number(count) : 0;
}

/** Asks for a whole number above 0; nothing follows when the player types anything else. */
export const askForCount = (content: string, then: (count: number) => void) =>
  handlerAlert({
    type: 4,
    content,
    sF: (typed) => {
      const count = typedCount(typed);
      if (count > 0) then(count);
    },
  });
