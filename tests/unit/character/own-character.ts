import { beforeEach } from 'vitest';
import { handlers, windows } from '../../../src/character/index';
import { Config } from '../../../src/defs/config';
import { SM } from '../../../src/defs/ids';
import type { WindowName } from '../../../src/defs/windows';
import { Node } from '../../../src/engine/tree/node';
import { GameMessage } from '../../../src/net/dispatcher';
import { MainScene } from '../../../src/scene/main-scene';
import { windowRegistry } from '../../../src/ui/windows';
import { ObjectRole } from '../../../src/world/actors/object-role';
import { useBelongings } from '../items/belongings';
import { useFakeFiles } from '../res/fake-files';
import { stage } from '../stage';

let isRegistered = false;

/** The windows of the own character on a screen. */
export function useCharacter() {
  useBelongings();
  useFakeFiles();
  beforeEach(() => {
    if (!isRegistered) {
      windowRegistry.add(windows);
      GameMessage.add(...handlers, {
        [SM.ABILITY]: ({ body }) => void Object.assign(ObjectRole.own?.m_Abil ?? {}, body),
      });
    }
    isRegistered = true;
    Object.assign(ObjectRole.own ?? {}, { parts: { shade: {} } });
    stage.canvas.addChild(new Node('UIBox')).setSize(1136, 600);
    stage.canvas.addComponent(MainScene);
  });
}

/** Opens a window and returns its component. */
export function openWindow<C>(name: WindowName, Main: new () => C): C {
  const window = Config.MainScene?.open(name)?.getComponent(Main);
  if (!window) throw new Error(`${name} does not open`);
  stage.run(0.1);
  return window;
}
