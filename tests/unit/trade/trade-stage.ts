import { beforeAll, beforeEach } from 'vitest';
import { Config } from '../../../src/defs/config';
import { CM } from '../../../src/defs/ids';
import type { SceneSlot } from '../../../src/defs/state/slots';
import type { WindowName } from '../../../src/defs/windows';
import { Button } from '../../../src/engine/controls/button';
import { EditBox } from '../../../src/engine/controls/edit-box';
import { Label } from '../../../src/engine/text/label';
import { Node } from '../../../src/engine/tree/node';
import { prefabs } from '../../../src/engine/tree/prefab';
import { prefabs as itemPrefabs } from '../../../src/items/index';
import { GameMessage } from '../../../src/net/dispatcher';
import { setCurrencyKey } from '../../../src/res/rules/currencies';
import { MainScene } from '../../../src/scene/main-scene';
import { purseHandlers } from '../../../src/scene/net/hud-handlers';
import { windows } from '../../../src/trade/index';
import { AlertCtrl, alertPrefab } from '../../../src/ui/alert';
import { windowRows } from '../../../src/ui/windows';
import { setOwnActor, useBelongings } from '../items/belongings';
import type { enterWorld } from '../items/own-world';
import { stage } from '../stage';

/** The windows of trade on a screen that isn't drawn. */
export function useTrade() {
  useBelongings();
  beforeAll(() => {
    GameMessage.add(purseHandlers);
    windowRows.add(windows);
    prefabs.add([alertPrefab, ...itemPrefabs]);
  });
  beforeEach(() => {
    setOwnActor({ MaxWeight: 9999 });
    setCurrencyKey(['金币', '', '元宝', '', '', '金刚石', '灵符']);
    stage.canvas.addChild(new Node('UIMain'));
    const box = stage.canvas.addChild(new Node('UIBox'));
    box.setSize(1136, 600);
    box.addChild(new Node('dragLayer'));
    stage.canvas.add(MainScene);
    Config.CurScene = { node: stage.canvas, UIBox: box } as SceneSlot;
  });
}

/** Sends the player more pieces of an item by mail. They join its stack in the bag. */
export function mailItems({ world, ask }: ReturnType<typeof enterWorld>, name: string, count: number) {
  world.order({ mail: { title: name, items: { [name]: count } } });
  ask(CM.GETALLMAIL);
}

export const window = (name: WindowName) => Config.MainScene?.instanceOfMem(name);
const part = (name: WindowName, path: string) => {
  const found = window(name)?.find(path) ?? window(name)?.descendant(path);
  if (!found) throw new Error(`${name} has no ${path}`);
  return found;
};
export const press = (name: WindowName, button: string) => part(name, button).get(Button)?.clicked?.();
export const write = (name: WindowName, field: string, text: string) => {
  part(name, field).need(EditBox).text = text;
};
export const read = (name: WindowName, label: string) => part(name, label).get(Label)?.text;
export const isShown = (name: WindowName, path: string) => part(name, path).activeInHierarchy;

/** Closes the open notice and returns its text. */
export const readNotice = () => {
  stage.run(0.1);
  const alert = stage.canvas.find('UIBox/alert')?.get(AlertCtrl);
  const text = alert?.content.text;
  if (alert) alert.btn(alert.surnBtn.node);
  return text;
};
