import { toAsciiDigits } from '../engine/text/plain-digits';
import { handlerAlert } from '../ui/alert';

/** Reads a count that the player has typed; 0 for anything but a whole number above 0. */
export function parseCount(text: string) {
  const digits = toAsciiDigits(text.trim());
  return /^\d+$/.test(digits) ? Number(digits) : 0;
}

/** Type of an alert with an input field. */
export const INPUT_ALERT = 4;

/** Asks for a whole number above 0; nothing follows when the player types anything else. */
export const askForCount = (question: string, onCount: (count: number) => void) =>
  handlerAlert({
    type: INPUT_ALERT,
    content: question,
    sF: (typed) => {
      const count = parseCount(typed);
      if (count > 0) onCount(count);
    },
  });
