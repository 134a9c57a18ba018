import { Config } from '../../defs/config';
import type { GlobalCfglist } from '../../defs/state/assistant-settings';
import { Toggle } from '../../engine/controls/toggle';
import type { Node } from '../../engine/tree/node';
import { check } from '../../ui/kit/index';

/** A switch: the name of its node, its caption, and the setting that it changes. */
export type Switch = readonly [name: string, caption: string, key: keyof GlobalCfglist];

/** Switches in columns, from the upper left one at `at`. A click calls the component's `flip`. */
export const switches = (rows: readonly Switch[], at: readonly [x: number, y: number], columns: number, width = 184) =>
  rows.map(([name, words], index) => {
    const place = [at[0] + width * (index % columns), at[1] - 36 * Math.floor(index / columns)] as const;
    const { bind: _none, ...box } = check(name, words, place, 'flip');
    return box;
  });

/** Sets each switch below `root` to the value of its setting. */
export function showSwitches(root: Node, rows: readonly Switch[]) {
  for (const [name, , key] of rows)
    root
      .descendant(name)
      ?.get(Toggle)
      ?.setIsCheckedWithoutNotify(Number(Config.GlobalCfglist[key]) === 1);
}

/** Stores the new value of a switch. Returns the key of its setting. */
export function takeSwitch(rows: readonly Switch[], name: string, isOn: boolean) {
  const key = rows.find(([one]) => one === name)?.[2];
  if (key) Object.assign(Config.GlobalCfglist, { [key]: isOn });
  return key;
}
