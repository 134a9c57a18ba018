import { Config } from '../../defs/config';
import { isRecord, parseJson } from '../../engine/json';
import type { Node } from '../../engine/tree/node';
import type { Prefab } from '../../engine/tree/prefab';
import { flexible } from './flexible-ui';
import { leaderBoss } from './leader-boss-win';

/** Values of the message's `series`. */
const KIND_LEADER_BOSS = 0;
const KIND_FLEXIBLE = 1;

/** Reads a number of 16 bits with its sign. */
const toSigned = (word: number) => (word << 16) >> 16;

/** Finds or adds a widget. Each window has only one of a kind: a later message moves it and replaces its content. */
function getOrAddWidget<C extends Prefab>(window: Node, prefab: C): InstanceType<C['ComponentType']> {
  const node = window.child(prefab.name) ?? window.addChild(prefab.instantiate());
  return node.ensureComponent(prefab.ComponentType) as InstanceType<C['ComponentType']>;
}

/** Draws the widget that the server has sent for the page of a dialog. */
export function updateHybirdUI(window: Node) {
  const message = Config.g_hybirdData;
  const layout = parseJson(message?.body);
  if (!message || !isRecord(layout)) return;
  const { record, param, tag, series } = message;
  if (series !== KIND_LEADER_BOSS && series !== KIND_FLEXIBLE) return;
  const widget = series === KIND_LEADER_BOSS ? getOrAddWidget(window, leaderBoss) : getOrAddWidget(window, flexible);
  widget.node.setPosition(toSigned(param), toSigned(tag));
  const size = { width: record & 0xffff, height: record >>> 16 };
  if ('flexibleList' in widget) widget.setData(layout, size);
  else widget.setData(layout);
}
