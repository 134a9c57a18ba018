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
import { currencyHandlers } from '../../../src/scene/net/hud-handlers';
import { windows } from '../../../src/trade/index';
import { AlertCtrl, alertPrefab } from '../../../src/ui/alert';
import { windowRegistry } from '../../../src/ui/windows';
import { setOwnActor, useBelongings } from '../items/belongings';
import type { enterWorld } from '../items/own-world';
import { stage } from '../stage';

/** The windows of trade on a screen that isn't drawn. */
export function useTradeWindows() {
  useBelongings();
  beforeAll(() => {
    GameMessage.add(currencyHandlers);
    windowRegistry.add(windows);
    prefabs.add([alertPrefab, ...itemPrefabs]);
  });
  beforeEach(() => {
    setOwnActor({ MaxWeight: 9999 });
    setCurrencyKey(['金币', '', '元宝', '', '', '金刚石', '灵符']);
    stage.canvas.addChild(new Node('UIMain'));
    const box = stage.canvas.addChild(new Node('UIBox'));
    box.setSize(1136, 600);
    box.addChild(new Node('dragLayer'));
    stage.canvas.addComponent(MainScene);
    Config.CurScene = { node: stage.canvas, UIBox: box } as SceneSlot;
  });
}

/** Sends the player more pieces of an item by mail. They join its stack in the bag. */
export function mailItems({ world, ask }: ReturnType<typeof enterWorld>, name: string, count: number) {
  world.carryOutOrders({ mail: { title: name, items: { [name]: count } } });
  ask(CM.GETALLMAIL);
}

export const findWindow = (name: WindowName) => Config.MainScene?.instanceOfMem(name);
const findNode = (name: WindowName, path: string) => {
  const node = findWindow(name)?.find(path) ?? findWindow(name)?.descendant(path);
  if (!node) throw new Error(`${name} has no ${path}`);
  return node;
};
export const pressButton = (name: WindowName, button: string) =>
  findNode(name, button).getComponent(Button)?.onClick?.();
export const enterText = (name: WindowName, field: string, text: string) => {
  findNode(name, field).ensureComponent(EditBox).text = text;
};
export const readText = (name: WindowName, label: string) => findNode(name, label).getComponent(Label)?.text;
export const isShown = (name: WindowName, path: string) => findNode(name, path).activeInHierarchy;

/** Closes the open notice and returns its text. */
export const readNotice = () => {
  stage.run(0.1);
  const alert = stage.canvas.find('UIBox/alert')?.getComponent(AlertCtrl);
  const notice = alert?.content.text;
  if (alert) alert.btn(alert.surnBtn.node);
  return notice;
};
