import { beforeAll, beforeEach } from 'vitest';
import { listen, windows } from '../../../src/companions/index';
import { Config } from '../../../src/defs/config';
import type { WindowName } from '../../../src/defs/windows';
import { Button } from '../../../src/engine/controls/button';
import { Toggle } from '../../../src/engine/controls/toggle';
import { Label } from '../../../src/engine/text/label';
import { Node } from '../../../src/engine/tree/node';
import { prefabs } from '../../../src/engine/tree/prefab';
import { GameMessage } from '../../../src/net/dispatcher';
import { MainScene } from '../../../src/scene/main-scene';
import { alertPrefab } from '../../../src/ui/alert';
import { windowRows } from '../../../src/ui/windows';
import { useBelongings } from '../items/belongings';
import { stage } from '../stage';

/** The windows of the companions on a screen without pictures. */
export function useWindows() {
  useBelongings();
  beforeAll(() => {
    const rows = windows.map((row) => ({ ...row, buttons: [] }));
    // `useBelongings` has already added the other handlers of this feature, since heroes carry items.
    GameMessage.add(...rows.flatMap((row) => (row.handlers ? [row.handlers] : [])));
    windowRows.add(rows);
    prefabs.add([alertPrefab]);
  });
  beforeEach(() => {
    stage.canvas.addChild(new Node('UIBox'));
    stage.canvas.add(MainScene);
    listen();
  });
}

/** What a player can see and do in an open window. */
export const viewOf = (name: WindowName | 'alert') => {
  const find = (path: string) => {
    const node = stage.canvas.find(`UIBox/${name}/${path}`);
    if (!node) throw new Error(`${name} has no ${path}`);
    return node;
  };
  return {
    find,
    press(path: string) {
      const node = find(path);
      const toggle = node.get(Toggle);
      if (toggle) {
        toggle.isChecked = true;
        return;
      }
      const button = node.need(Button);
      if (button.interactable) button.clicked?.();
    },
    /** Texts that are shown at and below a node. */
    texts: (path: string) =>
      find(path)
        .all(Label)
        .filter(({ node, text }) => node.activeInHierarchy && text)
        .map(({ text }) => text),
    isShown: (path: string) => find(path).activeInHierarchy,
  };
};

export const toggle = (name: WindowName) => Config.MainScene?.toggle(name);

/** Reads the notice that stands open, and closes it. */
export function readNotice() {
  stage.run(0.05);
  const texts = viewOf('alert').texts('content');
  viewOf('alert').press('sure');
  stage.run(0.05);
  return texts;
}
