import { beforeAll, beforeEach } from 'vitest';
import { Config } from '../../../src/defs/config';
import { CM } from '../../../src/defs/ids';
import { releasePlayer } from '../../../src/defs/may-act';
import { Node } from '../../../src/engine/tree/node';
import { GameMessage } from '../../../src/net/dispatcher';
import type { Gate } from '../../../src/net/gate';
import type { Message } from '../../../src/net/message';
import { sendmessage } from '../../../src/net/send';
import { _HIWORD, _LOWORD } from '../../../src/net/words';
import { Fightmodule, handlers, Movemodule, Objectcontrol, start } from '../../../src/play/index';
import { STATE_STAND } from '../../../src/world/actors/actor-fields';
import type { ObjectRole } from '../../../src/world/actors/object-role';
import { AStart } from '../../../src/world/map/a-start';
import { MapLayer } from '../../../src/world/map/map-layer';
import { readRequest } from '../net/fake-socket';
import { stage } from '../stage';
import { createOwnActor, runFrames, useWorld } from '../world/living';

const requestNames = new Map<number, string>(Object.entries(CM).map(([name, id]) => [id, name]));

const sentRequests: string[] = [];
/** Returns the requests since the last call. */
export const takeRequests = () => sentRequests.splice(0);

/**
 * Describes a request by its name and what matters of it: steps, blows and spells with their cell and direction or
 * skill, the cutting up of a dead monster with its id and cell, others with their record.
 */
function describeRequest({ ident, record, param, tag }: Message): string {
  const name = requestNames.get(ident) ?? `${ident}`;
  if (ident === CM.BUTCH) return `${name} ${record} from ${param},${tag}`;
  const hasCell = /WALK|RUN|TURN|HIT|SPELL/.test(name);
  return hasCell ? `${name} ${_LOWORD(record)},${_HIWORD(record)} ${tag}` : `${name} ${record}`;
}

/** A player who walks, on a map of 60 x 60 free cells. */
export function useMapPlayer() {
  useWorld();
  beforeAll(() => GameMessage.add(...handlers));
  beforeEach(() => {
    const map = stage.canvas.addChild(new Node('Map'));
    Config.CurScene = { node: stage.canvas, maplayer: map };
    map.addComponent(MapLayer);
    Config.verify_through = true;
    releasePlayer('map');
    Objectcontrol.resetData();
    Movemodule.resetData();
    Fightmodule.resetData();
    Objectcontrol.init();
    start();
    const send = (data: Uint8Array) => {
      const request = readRequest(data);
      if (request && request.ident !== CM.GETSTATUSCHANGED) sentRequests.push(describeRequest(request));
      return true;
    };
    sendmessage.useGate({ send } as unknown as Gate, 'game_gate');
    sentRequests.length = 0;
  });
}

/** The player on a cell of this map, ready for his first action. */
export function createPlayer(x = 20, y = 20, dir = 4): ObjectRole {
  const own = createOwnActor(x, y);
  Objectcontrol.bindobj(own, null, x, y);
  own.changestate(STATE_STAND, dir, { loop: true });
  runFrames();
  takeRequests();
  return own;
}

/** Makes a cell of the map impassable, or with the value 0 free again. */
export const blockCell = (x: number, y: number, value = 1) => {
  const row = AStart.cur_matx?.[y];
  if (row) row[x] = value;
};
