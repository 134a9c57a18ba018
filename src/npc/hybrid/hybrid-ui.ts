import { Config } from '../../defs/config';
import { isRecord, parseJson } from '../../engine/json';
import type { Node } from '../../engine/tree/node';
import type { Prefab } from '../../engine/tree/prefab';
import { flexible } from './flexible-ui';
import { leaderBoss } from './leader-boss-win';

const signed = (word: number) => (word << 16) >> 16;

/** Each window has only one widget of a kind. A later message moves it and replaces its content. */
function widget<C extends Prefab>(window: Node, prefab: C): InstanceType<C['Main']> {
  const node = window.child(prefab.name) ?? window.addChild(prefab.make());
  return node.need(prefab.Main) as InstanceType<C['Main']>;
}

/** Draws the widget that the server has sent for the page of a dialog. */
export function updateHybirdUI(window: Node) {
  const message = Config.g_hybirdData;
  const layout = parseJson(message?.body);
  if (!message || !isRecord(layout)) return;
  const { record, param, tag, series } = message;
  if (series !== 0 && series !== 1) return;
  const shown = series === 0 ? widget(window, leaderBoss) : widget(window, flexible);
  shown.node.setPosition(signed(param), signed(tag));
  if ('flexibleList' in shown) shown.setData(layout, { width: record & 0xffff, height: record >>> 16 });
  else shown.setData(layout);
}
