import { TClientItem } from '../../defs/records/item';
import type { Message } from '../../net/message';

/** The one item of a body that is not compressed. */
export const itemOf = (message: Message): TClientItem => TClientItem.read(message.bytes());

/** The items of a compressed body; nothing for a body that was cut. */
export const itemsOf = (message: Message): TClientItem[] | null =>
  message.lengthMatches() ? message.records(TClientItem) : null;

/** Numbers of the items in "name/number/name/number". */
export const itemNumbersOf = (message: Message): number[] =>
  message
    .text()
    .split('/')
    .flatMap((field, index) => (index % 2 ? Number.parseInt(field, 10) || [] : []));

/** Worn items of a compressed body: each follows a byte with its slot. */
export function wornItemsOf(message: Message): (TClientItem & { tag: number })[] | null {
  if (!message.lengthMatches()) return null;
  const stride = TClientItem.size + 1;
  const bytes = message.series ? message.inflated() : new Uint8Array();
  return Array.from({ length: message.series }, (_none, index) => ({
    ...TClientItem.read(bytes, index * stride + 1),
    tag: bytes[index * stride] ?? 0,
  }));
}
