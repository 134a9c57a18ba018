import { beforeEach, vi } from 'vitest';
import { Config } from '../../../src/defs/config';
import { CM } from '../../../src/defs/ids';
import type { Gate } from '../../../src/net/gate';
import { HEADER_CHARS, readMessage } from '../../../src/net/message';
import { sendmessage } from '../../../src/net/send';
import { Movemodule } from '../../../src/play/move-module';
import { Objectcontrol } from '../../../src/play/player-control';
import { ObjectRole } from '../../../src/world/actors/object-role';
import { ObjectManage } from '../../../src/world/registry/object-manage';

/** Spies in place of the functions that the game screen calls. */
export const called = {
  objectmove: vi.fn(),
  useskill: vi.fn((..._cast: unknown[]) => false),
  fight: vi.fn(() => false),
  storm: vi.fn(() => false),
  stopmove: vi.fn(),
  clickNPC: vi.fn((..._at: unknown[]): number | false => false),
};

/** Requests that were sent to the server, by name, with their fields. */
export const asked: { ident: string; record: number; param: number; tag: number; series: number; text: string }[] = [];
const nameOf = (ident: number) => Object.entries(CM).find(([, id]) => id === ident)?.[0] ?? `${ident}`;

/** Opens a fake game gate, which records all requests in `asked`. */
export function openGate() {
  const gate = {
    send(data: Uint8Array) {
      const text = String.fromCharCode(...data).slice(2, -1);
      const message = text.length >= HEADER_CHARS ? readMessage(text) : null;
      if (message) {
        const { ident, record, param, tag, series } = message;
        asked.push({ ident: nameOf(ident), record, param, tag, series, text: message.text() });
      }
      return true;
    },
  };
  sendmessage.use(gate as unknown as Gate, 'game_gate');
}

export function useWorld() {
  beforeEach(() => {
    for (const spy of Object.values(called)) spy.mockClear();
    called.clickNPC.mockReturnValue(false);
    asked.length = 0;
    Config.resetConfig();
    Config.GlobalCfglist = {};
    ObjectRole.own = null;
    const { clickNPC, stopmove, ...control } = called;
    Object.assign(ObjectManage, { clickNPC });
    Object.assign(Objectcontrol, control);
    Object.assign(Movemodule, { stopmove });
    openGate();
  });
}
