import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import { createDropItem, type TDropItem } from '../../defs/records/drop-item';
import { EventMgr } from '../../engine/event-bus';
import type { Handlers } from '../../net/dispatcher';
import { ALL_ITEMS_ID, mapItems } from '../ground/map-items';

/** An item has an effect only if its description contains this many values for it. */
const EFFECT_FIELD_COUNT = 7;

/** Parses "colour/name;effect" of an item on the ground. */
export function parseDropItem(text: string): Partial<TDropItem> {
  const [description = ''] = text.split('|');
  const [label = '', effect = ''] = description.split(';');
  const slash = label.indexOf('/');
  const item = { Color: Number.parseInt(label.slice(0, slash), 10) || 0, Name: label.slice(slash + 1) };
  const fields = effect.split('/');
  if (fields.length < EFFECT_FIELD_COUNT) return item;
  const [file = -1, start = 0, count = 0, x = 0, y = 0, time = 0] = fields.map(
    (field) => Number.parseInt(field, 10) || 0,
  );
  return {
    ...item,
    DropEffectFileIndex: file,
    DropEffectStartOffSet: start,
    DropEffectImageCount: count,
    DropEffectOffsetX: x,
    DropEffectOffsetY: y,
    DropEffectFrameTime: time,
    DropEffectNormalDraw: fields[EFFECT_FIELD_COUNT - 1] === 'TRUE',
  };
}

/** Messages about items on the ground. */
export const itemHandlers: Handlers = {
  [SM.ITEMSHOW]: (message) => {
    const { record: id, param: x, tag: y, series: Looks } = message;
    const text = message.body;
    if (!text) return;
    // Nothing uses this time.
    const FlashTime = Math.floor(3000 * Math.random());
    const item = createDropItem({ id, x, y, Looks, FlashTime, ...parseDropItem(text) });
    if (mapItems.AddItemToMap(item)) EventMgr.raiseEvent('UPDATE_MAP_ITEMS', item);
  },

  [SM.ITEMHIDE]: (message) => {
    const { record: id } = message;
    const picker = Number.parseInt(message.body, 10);
    mapItems.DelItemFromMap(id);
    if (id !== 0) EventMgr.raiseEvent('DELETE_MAP_ITEMS', [id, picker === Config.playerID]);
  },

  /** The answer to the question whether an item is still there. */
  [SM.IS_FALSE_ARTICLE]: ({ record: id, param }) => {
    const isGone = param === 0;
    if (!isGone || id === 0) return;
    mapItems.DelItemFromMap(id);
    // Otherwise the icon of an item that no longer exists would stay on the ground.
    EventMgr.raiseEvent('DELETE_MAP_ITEMS', [id]);
  },

  /** After a lost connection, the server sends everything in view once more. Before that, the old items are removed. */
  [SM.REFRESHVIEWRANGE]: () => {
    mapItems.DelItemFromMap();
    EventMgr.raiseEvent('DELETE_MAP_ITEMS', [ALL_ITEMS_ID]);
  },
};
