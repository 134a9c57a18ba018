import { beforeEach, vi } from 'vitest';
import { Config } from '../../../src/defs/config';
import { CM } from '../../../src/defs/ids';
import type { Gate } from '../../../src/net/gate';
import { sendmessage } from '../../../src/net/send';
import { Movemodule } from '../../../src/play/move-module';
import { Objectcontrol } from '../../../src/play/player-control';
import { ObjectRole } from '../../../src/world/actors/object-role';
import { ObjectManage } from '../../../src/world/registry/object-manage';
import { readRequest } from '../net/fake-socket';

/** Spies in place of the functions that the game screen calls. */
export const spies = {
  objectmove: vi.fn(),
  useskill: vi.fn((..._cast: unknown[]) => false),
  fight: vi.fn(() => false),
  storm: vi.fn(() => false),
  stopmove: vi.fn(),
  clickNPC: vi.fn((..._at: unknown[]): number | false => false),
};

/** Requests that were sent to the server, by name, with their fields. */
export const sentRequests: {
  ident: string;
  record: number;
  param: number;
  tag: number;
  series: number;
  text: string;
}[] = [];
const nameOf = (ident: number) => Object.entries(CM).find(([, id]) => id === ident)?.[0] ?? `${ident}`;

/** Opens a fake game gate, which records all requests. */
export function openGate() {
  const gate = {
    send(data: Uint8Array) {
      const request = readRequest(data);
      if (request) {
        const { ident, record, param, tag, series } = request;
        sentRequests.push({ ident: nameOf(ident), record, param, tag, series, text: request.decodeText() });
      }
      return true;
    },
  };
  sendmessage.useGate(gate as unknown as Gate, 'game_gate');
}

/** Gives each test a fresh state, a fake game gate, and `spies` in place of the functions behind the screen. */
export function useFakeWorld() {
  beforeEach(() => {
    for (const spy of Object.values(spies)) spy.mockClear();
    spies.clickNPC.mockReturnValue(false);
    sentRequests.length = 0;
    Config.resetConfig();
    Config.GlobalCfglist = {};
    ObjectRole.own = null;
    const { clickNPC, stopmove, objectmove, useskill, fight, storm } = spies;
    Object.assign(ObjectManage, { clickNPC });
    Object.assign(Movemodule, { stopmove });
    Object.assign(Objectcontrol, { objectmove, useskill, fight, storm });
    openGate();
  });
}
