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
import { windowRegistry } from '../../../src/ui/windows';
import { useBelongings } from '../items/belongings';
import { stage } from '../stage';

/** The windows of the companions on a screen without pictures. */
export function useCompanionWindows() {
  useBelongings();
  beforeAll(() => {
    const rows = windows.map((row) => ({ ...row, buttons: [] }));
    // `useBelongings` has already added the other handlers of this feature, since heroes carry items.
    GameMessage.add(...rows.flatMap((row) => (row.handlers ? [row.handlers] : [])));
    windowRegistry.add(rows);
    prefabs.add([alertPrefab]);
  });
  beforeEach(() => {
    stage.canvas.addChild(new Node('UIBox'));
    stage.canvas.addComponent(MainScene);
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
      const checkbox = node.getComponent(Toggle);
      if (checkbox) {
        checkbox.isChecked = true;
        return;
      }
      const button = node.ensureComponent(Button);
      if (button.interactable) button.onClick?.();
    },
    /** Texts that are shown at and below a node. */
    texts: (path: string) =>
      find(path)
        .findComponents(Label)
        .filter(({ node, text }) => node.activeInHierarchy && text)
        .map(({ text }) => text),
    isShown: (path: string) => find(path).activeInHierarchy,
  };
};

export const toggleWindow = (name: WindowName) => Config.MainScene?.toggle(name);

/** Reads the notice that stands open, and closes it. */
export function readNotice() {
  stage.run(0.05);
  const notices = viewOf('alert').texts('content');
  viewOf('alert').press('sure');
  stage.run(0.05);
  return notices;
}
