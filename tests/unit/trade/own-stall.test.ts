import { beforeAll, expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { CM } from '../../../src/defs/ids';
import { EditBox } from '../../../src/engine/controls/edit-box';
import { installFeatures } from '../../../src/install';
import { packet } from '../../../src/net/message';
import { send } from '../../../src/net/send';
import * as trade from '../../../src/trade/index';
import { ObjectManage } from '../../../src/world/registry/object-manage';
import { advanceTime, enterSandbox, getOwnActor, server, useSandboxGame } from '../play/travel';

useSandboxGame();
beforeAll(() => installFeatures([trade]));

test('a tap on the own actor opens his stall even without its button, and the next stall keeps the name', () => {
  const ask = (...request: Parameters<typeof packet>) => {
    send(packet(...request));
    advanceTime(1);
  };
  const name = () => Config.MainScene?.instanceOfMem('MyShop')?.descendant('shopName')?.getComponent(EditBox)?.text;
  enterSandbox('stall');
  server.order({ place: { map: 'town', x: 46, y: 40 } });
  // The server switches off the button, but its scripts can open the stall.
  Config.g_ClientConfig.nMyShopType = 0;
  ask(CM.OPENMYBAITAN);
  ask(CM.STARTBAITAN, { raw: 'swords' });
  const closed = name();
  ObjectManage.clickNPC(1, getOwnActor().node.toWorld({ x: 0, y: 10 }));
  expect([closed, name()]).toEqual([undefined, 'swords']);
  ask(CM.STOPBAITAN);
  ask(CM.OPENMYBAITAN);
  expect(name()).toBe('swords');
});
