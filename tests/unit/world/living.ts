import { beforeEach } from 'vitest';
import * as wire from '../../../sandbox/tell';
import { Config } from '../../../src/defs/config';
import { SM } from '../../../src/defs/ids';
import { THumFeature, TMonFeature } from '../../../src/defs/records/actor';
import { Node } from '../../../src/engine/tree/node';
import { GameMessage } from '../../../src/net/dispatcher';
import { messageText, type Packet, packet } from '../../../src/net/message';
import { frameMgr } from '../../../src/res/animation/frame-mgr';
import { ObjectRole } from '../../../src/world/actors/object-role';
import { handlers, start } from '../../../src/world/index';
import { AStart } from '../../../src/world/map/a-start';
import { Mapdata } from '../../../src/world/map/map-data';
import { addMapLayers } from '../../../src/world/map/map-layers';
import { findobject } from '../../../src/world/registry/object-list';
import { ObjectManage } from '../../../src/world/registry/object-manage';
import { useFakeFiles } from '../res/fake-files';
import { stage, useStage } from '../stage';

export const OWN = 1;
const SIZE = 60;
const run = (start: number, frame = 6) => ({ start, frame, skip: 0, ftime: 100 });
const person = {
  ActStand: run(0, 4),
  ActWalk: run(32),
  ActRun: run(80),
  ActRushLeft: run(90),
  ActWarMode: run(128, 1),
  ActHit: run(200),
  ActHeavyHit: run(200),
  ActSitdown: run(300, 2),
  ActStruck: run(330, 3),
  ActDie: run(136, 3),
};
const monster = {
  ActStand: run(0, 4),
  ActWalk: run(32),
  ActAttack: run(80),
  ActCritical: run(90),
  ActStruck: run(100, 2),
  ActDie: run(128, 4),
  ActDeath: run(140, 5),
};

interface Facts {
  id?: number;
  x?: number;
  y?: number;
  dir?: number;
  name?: string;
  race?: number;
  look?: number;
  weapon?: number;
  status?: number;
  level?: number;
  hum?: Parameters<typeof THumFeature.write>[0];
}

/** The server's message that shows an actor: a monster, or a player if `hum` is given. */
export function shown(ident: number, facts: Facts = {}): Packet {
  const { id = 7, x = 10, y = 10, dir = 4, name = '稻草人', race = 19, look = 14, weapon = 0, hum } = facts;
  const bytes = hum
    ? THumFeature.write({ btHat: 255, nIcon: -1, ...hum })
    : TMonFeature.write({ wRaceImg: race, wAppr: look, wWeapon: weapon });
  const body = { feature: facts.level ?? 0, status: facts.status ?? 0, look: bytes, name };
  const { body: raw } = wire.tell('TURN', { body });
  return packet(ident, { record: id, param: x, tag: y, series: dir, raw });
}

export const tell = (...packets: Packet[]) => {
  for (const one of packets) GameMessage.onMsgFromSvr(messageText(one));
};

/** Runs one frame of the game screen, or `count` of them. */
export function beat(count = 1) {
  for (let i = 0; i < count; i++) {
    stage.run(1 / 59);
    ObjectManage.update();
    frameMgr.update();
  }
}

export function actor(id = 7): ObjectRole {
  const found = findobject(id);
  if (!found) throw new Error(`nobody has the id ${id}`);
  return found;
}

/** Shows another actor and waits until the client has created him. The own actor must exist already, see `enter`. */
export function meet(facts: Facts = {}, ident: number = SM.TURN): ObjectRole {
  tell(shown(ident, facts));
  for (let i = 0; i < 500 && !findobject(facts.id ?? 7); i++) beat();
  return actor(facts.id);
}

/** Creates the own actor. */
export function enter(x = 20, y = 20) {
  const fea = { buffer: THumFeature.write({ btHat: 255, nIcon: -1 }) };
  const own = ObjectManage.newobject({ ident: 0, record: OWN, param: x, tag: y, series: 4, fea, str: '青云' });
  ObjectManage.isStartHB = true;
  if (!own) throw new Error('the player did not come');
  return own;
}

let isReady = false;

/** Gives each test an empty map with its layers, and the handlers of server messages. */
export function useWorld() {
  useStage();
  useFakeFiles();
  beforeEach(() => {
    if (!isReady) {
      GameMessage.add(...handlers);
      start();
      isReady = true;
    }
    ObjectManage.resetData();
    ObjectRole.own = null;
    const map = stage.canvas.addChild(new Node('MapLayer'));
    addMapLayers(map);
    Config.CurScene = { node: stage.canvas, maplayer: map };
    Config.resetConfig();
    Config.playerID = OWN;
    // The client sends no requests, since no server answers them.
    Config.verify_through = false;
    Config.GlobalCfglist = { smooth: true, nameshow1: true, nameshow2: true, nameshow3: true };
    Config.g_ClientConfig = {};
    Config.obj_config = { HA: person, MA19: monster, MA26: monster, MA35: monster };
    Object.assign(Mapdata, { cur_id: '3', cur_type: '0', safeZone: [] });
    AStart.setMapData(
      'town',
      Array.from({ length: SIZE }, () => new Array<number>(SIZE).fill(0)),
    );
    frameMgr.clear();
    ObjectManage.init();
  });
}
