import { Config } from '../../defs/config';
import { isRecord, parseJson } from '../../engine/json';
import type { Node } from '../../engine/tree/node';
import type { Prefab } from '../../engine/tree/prefab';
import { flexible } from './flexible-ui';
import { leaderBoss } from './leader-boss-win';

/** Kinds of widgets. */
const KIND_LEADER_BOSS = 0;
const KIND_FLEXIBLE = 1;

/** Reads a number of 16 bits with its sign. */
const toSigned = (word: number) => (word << 16) >> 16;

/** Finds or adds a widget. Each window has only one of a kind: a later message moves it and replaces its content. */
function getOrAddWidget<C extends Prefab>(window: Node, prefab: C): InstanceType<C['ComponentType']> {
  const node = window.child(prefab.name) ?? window.addChild(prefab.instantiate());
  return node.ensureComponent(prefab.ComponentType) as InstanceType<C['ComponentType']>;
}

/**
 * Draws the widget that the server has sent for the page of a dialog: a column of buttons with entries, or a list of
 * rows.
 */
export function updateHybirdUI(window: Node) {
  const message = Config.g_hybirdData;
  const layout = parseJson(message?.body);
  if (!message || !isRecord(layout)) return;
  const { record: packedSize, param: x, tag: y, series: kind } = message;
  if (kind !== KIND_LEADER_BOSS && kind !== KIND_FLEXIBLE) return;
  const widget = kind === KIND_LEADER_BOSS ? getOrAddWidget(window, leaderBoss) : getOrAddWidget(window, flexible);
  widget.node.setPosition(toSigned(x), toSigned(y));
  const size = { width: packedSize & 0xffff, height: packedSize >>> 16 };
  if ('flexibleList' in widget) widget.setData(layout, size);
  else widget.setData(layout);
}
