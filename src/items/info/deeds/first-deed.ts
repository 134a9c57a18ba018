import { Config } from '../../../defs/config';
import type { TClientItem } from '../../../defs/records/item';
import { hideItemCard } from '../../item-card';
import { itemWords } from '../button-words';
import { deeds } from './index';

/** Does what the first button of an item's card would do, where the mouse cannot reach it. */
export function doFirst(item: TClientItem) {
  hideItemCard();
  const [word = ''] = itemWords(item).words;
  deeds[word]?.({ item, slot: Config.g_SelectIndex, count: 1 });
}
