import { beforeAll, beforeEach } from 'vitest';
import { Config } from '../../../src/defs/config';
import { CM } from '../../../src/defs/ids';
import { releasePlayer } from '../../../src/defs/may-act';
import { Node } from '../../../src/engine/tree/node';
import { GameMessage } from '../../../src/net/dispatcher';
import type { Gate } from '../../../src/net/gate';
import { HEADER_CHARS, readMessage } from '../../../src/net/message';
import { sendmessage } from '../../../src/net/send';
import { _HIWORD, _LOWORD } from '../../../src/net/words';
import { Fightmodule, handlers, Movemodule, Objectcontrol, start } from '../../../src/play/index';
import type { ObjectRole } from '../../../src/world/actors/object-role';
import { AStart } from '../../../src/world/map/a-start';
import { MapLayer } from '../../../src/world/map/map-layer';
import { stage } from '../stage';
import { beat, enter, useWorld } from '../world/living';

const names = new Map<number, string>(Object.entries(CM).map(([name, id]) => [id, name]));

/** Requests since the last `asked()`: steps, blows and spells with cell and direction or magic, others with record. */
const sent: string[] = [];
export const asked = () => sent.splice(0);

/** A player who walks, on a map of 60 x 60 free cells. */
export function useWalker() {
  useWorld();
  beforeAll(() => GameMessage.add(...handlers));
  beforeEach(() => {
    const map = stage.canvas.addChild(new Node('Map'));
    Config.CurScene = { node: stage.canvas, maplayer: map };
    map.add(MapLayer);
    Config.verify_through = true;
    releasePlayer('map');
    for (const one of [Objectcontrol, Movemodule, Fightmodule]) one.resetData();
    Objectcontrol.init();
    start();
    const send = (data: Uint8Array) => {
      const text = Buffer.from(data).toString('latin1').slice(2, -1);
      const message = text.length >= HEADER_CHARS ? readMessage(text) : null;
      if (!message) return true;
      const { ident, record, param, tag } = message;
      const name = names.get(ident) ?? `${ident}`;
      const isPlace = /WALK|RUN|TURN|HIT|SPELL/.test(name);
      if (ident === CM.BUTCH) sent.push(`${name} ${record} from ${param},${tag}`);
      else if (ident !== CM.GETSTATUSCHANGED)
        sent.push(isPlace ? `${name} ${_LOWORD(record)},${_HIWORD(record)} ${tag}` : `${name} ${record}`);
      return true;
    };
    sendmessage.use({ send } as unknown as Gate, 'game_gate');
    sent.length = 0;
  });
}

export function walker(x = 20, y = 20, dir = 4): ObjectRole {
  const own = enter(x, y);
  Objectcontrol.bindobj(own, null, x, y);
  own.changestate(1, dir, { loop: true });
  beat();
  asked();
  return own;
}

/** Makes a cell of the map impassable. */
export const wall = (x: number, y: number, value = 1) => {
  const row = AStart.cur_matx?.[y];
  if (row) row[x] = value;
};
