import { beforeEach } from 'vitest';
import { handlers as companionHandlers, listen as listenForCompanions } from '../../../src/companions/index';
import { Config } from '../../../src/defs/config';
import { TAbility } from '../../../src/defs/records/ability';
import { THumFeature } from '../../../src/defs/records/actor';
import { type ClientItemInput, TClientItem } from '../../../src/defs/records/item';
import type { MainSceneSlot } from '../../../src/defs/state/slots';
import type { WindowName } from '../../../src/defs/windows';
import { EventMgr, type EventName } from '../../../src/engine/event-bus';
import { handlers, windows } from '../../../src/items/index';
import { GameMessage } from '../../../src/net/dispatcher';
import type { Gate } from '../../../src/net/gate';
import { encodePacket, type Message, type Packet } from '../../../src/net/message';
import { sendmessage } from '../../../src/net/send';
import * as trade from '../../../src/trade/index';
import { windowRegistry } from '../../../src/ui/windows';
import { ObjectRole } from '../../../src/world/actors/object-role';
import { readRequest } from '../net/fake-socket';
import { useStage } from '../stage';

let nextId = 1000;

/** An item as the server sends it: by default a wooden sword. `kind` is what all items of its kind have in common. */
export const createItem = (kind: ClientItemInput['s'] = {}, fields: Omit<ClientItemInput, 's'> = {}): TClientItem =>
  TClientItem.read(
    TClientItem.write({
      MakeIndex: nextId++,
      Dura: 1,
      DuraMax: 1,
      ...fields,
      s: { Name: '木剑', DBName: '木剑', StdMode: 5, ...kind },
    }),
  );

/** Sets the own actor, with only the fields that items need. */
export function setOwnActor(
  abilities: Parameters<typeof TAbility.write>[0] = {},
  look: Parameters<typeof THumFeature.write>[0] = {},
) {
  const m_Abil = TAbility.read(
    TAbility.write({ Level: 30, MaxWearWeight: 100, MaxHandWeight: 50, MaxWeight: 100, ...abilities }),
  );
  ObjectRole.own = { m_Abil, playerLook: THumFeature.read(THumFeature.write(look)) } as unknown as ObjectRole;
}

/** Requests that the client has sent. */
export const sentRequests: Message[] = [];
/** Set `isOpen` to false to lose the connection. */
export const connection = { isOpen: true };

/** Hands messages of the server to the client. */
export const deliver = (...packets: Packet[]) => {
  for (const one of packets) GameMessage.onMsgFromSvr(encodePacket(one));
};

/** Records these events from now on, each with its data. */
export function recordEvents(...names: EventName[]) {
  const heard: [EventName, unknown][] = [];
  for (const name of names) EventMgr.addEventListener(name, (data) => heard.push([name, data]), {});
  return heard;
}

let isReady = false;

/** Gives each test a new stage with a player who has no items. His requests are kept in `sentRequests`. */
export function useBelongings() {
  useStage();
  beforeEach(() => {
    if (!isReady) {
      GameMessage.add(...handlers, ...trade.handlers, ...companionHandlers);
      trade.start();
      windowRegistry.add(windows.map((row) => ({ ...row, buttons: [] })));
    }
    isReady = true;
    trade.listen();
    listenForCompanions();
    Config.MainScene = null;
    Config.resetConfig();
    Config.g_ItemScoreRecord = null;
    Config.g_EquipScoreExList = [];
    Config.g_EquipScoreList = [];
    Config.GlobalCfglist = {};
    Config.verify_through = true;
    sentRequests.length = 0;
    connection.isOpen = true;
    const send = (data: Uint8Array) => {
      const request = readRequest(data);
      if (connection.isOpen && request) sentRequests.push(request);
      return connection.isOpen;
    };
    sendmessage.useGate({ send } as Gate, 'game_gate');
    setOwnActor();
  });
}

/** Makes the client believe that these windows are open. */
export function simulateOpenWindows(...names: WindowName[]) {
  Config.MainScene ??= { closeWindow() {}, open: () => null, instanceOfMem() {} } as unknown as MainSceneSlot;
  Object.assign(Config.MainScene, { isOpen: (name: WindowName) => names.includes(name) });
}
