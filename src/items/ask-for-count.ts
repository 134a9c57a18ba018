import { toAsciiDigits } from '../engine/text/plain-digits';
import { ALERT_TYPE, handlerAlert } from '../ui/alert';

/** Reads a count that the player has typed; 0 for anything but a whole number above 0. */
export function parseCount(text: string) {
  const digits = toAsciiDigits(text.trim());
  return /^\d+$/.test(digits) ? Number(digits) : 0;
}

/** Asks for a whole number above 0; nothing follows when the player types anything else. */
export const askForCount = (question: string, onCount: (count: number) => void) =>
  handlerAlert({
    type: ALERT_TYPE.TEXT_FORM,
    content: question,
    sF: (typed) => {
      const count = parseCount(typed);
      if (count > 0) onCount(count);
    },
  });
