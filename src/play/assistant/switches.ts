import { Config } from '../../defs/config';
import type { GlobalCfglist } from '../../defs/state/assistant-settings';
import { Toggle } from '../../engine/controls/toggle';
import type { Node } from '../../engine/tree/node';
import { checkbox } from '../../ui/kit/index';

/** A switch: the name of its node, its caption, and the setting that it changes. */
export type Switch = readonly [name: string, caption: string, key: keyof GlobalCfglist];

const ROW_HEIGHT = 36;

/** Lays out switches in columns, from the upper left one at `at`. A click calls the component's `onSwitchChange`. */
export const switchGrid = (
  rows: readonly Switch[],
  at: readonly [x: number, y: number],
  columns: number,
  width = 184,
) =>
  rows.map(([name, caption], index) => {
    const x = at[0] + width * (index % columns);
    const y = at[1] - ROW_HEIGHT * Math.floor(index / columns);
    // The component finds the switches by name, so they need no fields.
    const { bind: _field, ...withoutField } = checkbox(name, caption, [x, y], 'onSwitchChange');
    return withoutField;
  });

/** Sets each switch below `root` to the value of its setting. */
export function showSwitches(root: Node, rows: readonly Switch[]) {
  for (const [name, , key] of rows) {
    const isOn = Number(Config.GlobalCfglist[key]) === 1;
    root.descendant(name)?.getComponent(Toggle)?.setIsCheckedWithoutNotify(isOn);
  }
}

/** Stores the new value of a switch. Returns the key of its setting. */
export function storeSwitch(rows: readonly Switch[], name: string, isOn: boolean) {
  const [, , key] = rows.find(([switchName]) => switchName === name) ?? [];
  if (key) Object.assign(Config.GlobalCfglist, { [key]: isOn });
  return key;
}
