import { beforeEach } from 'vitest';
import { serverPacket } from '../../../sandbox/server-packet';
import { Config } from '../../../src/defs/config';
import { SM } from '../../../src/defs/ids';
import { THumFeature, TMonFeature } from '../../../src/defs/records/actor';
import { TICKS_PER_SECOND } from '../../../src/engine/time/ticks';
import { Node } from '../../../src/engine/tree/node';
import { GameMessage } from '../../../src/net/dispatcher';
import { encodePacket, type Packet, packet } from '../../../src/net/message';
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

/** The id of the own actor. */
export const OWN_ID = 1;
/** The id of any other actor, unless a test gives one. */
const OTHER_ID = 7;
/** Width and height of the map, in cells. */
const MAP_SIZE = 60;
/** The pictures of an action, for each direction `count` of them. */
const actionFrames = (start: number, count = 6) => ({ start, frame: count, skip: 0, ftime: 100 });
const playerModel = {
  ActStand: actionFrames(0, 4),
  ActWalk: actionFrames(32),
  ActRun: actionFrames(80),
  ActRushLeft: actionFrames(90),
  ActWarMode: actionFrames(128, 1),
  ActHit: actionFrames(200),
  ActHeavyHit: actionFrames(200),
  ActSitdown: actionFrames(300, 2),
  ActStruck: actionFrames(330, 3),
  ActDie: actionFrames(136, 3),
};
const monsterModel = {
  ActStand: actionFrames(0, 4),
  ActWalk: actionFrames(32),
  ActAttack: actionFrames(80),
  ActCritical: actionFrames(90),
  ActStruck: actionFrames(100, 2),
  ActDie: actionFrames(128, 4),
  ActDeath: actionFrames(140, 5),
};

interface ActorMessageFields {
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
export function actorMessage(ident: number, fields: ActorMessageFields = {}): Packet {
  const { id = OTHER_ID, x = 10, y = 10, dir = 4, name = '稻草人', level = 0, status = 0, hum } = fields;
  const { race = 19, look = 14, weapon = 0 } = fields;
  const feature = hum
    ? THumFeature.write({ btHat: 255, nIcon: -1, ...hum })
    : TMonFeature.write({ wRaceImg: race, wAppr: look, wWeapon: weapon });
  // All messages that show an actor have the same body.
  const { body: raw } = serverPacket('TURN', { body: { feature: level, status, look: feature, name } });
  return packet(ident, { record: id, param: x, tag: y, series: dir, raw });
}

/** Hands messages of the server to the client. */
export const deliver = (...packets: Packet[]) => {
  for (const one of packets) GameMessage.onMsgFromSvr(encodePacket(one));
};

/** Runs one frame of the game screen, or `count` of them. */
export function runFrames(count = 1) {
  for (let i = 0; i < count; i++) {
    stage.run(1 / TICKS_PER_SECOND);
    ObjectManage.update();
    frameMgr.update();
  }
}

export function requireActor(id = OTHER_ID): ObjectRole {
  const found = findobject(id);
  if (!found) throw new Error(`nobody has the id ${id}`);
  return found;
}

/** Shows another actor and waits until the client has created him. The own actor must exist already. */
export function showActor(fields: ActorMessageFields = {}, ident: number = SM.TURN): ObjectRole {
  const { id = OTHER_ID } = fields;
  deliver(actorMessage(ident, fields));
  for (let frame = 0; frame < 500 && !findobject(id); frame++) runFrames();
  return requireActor(id);
}

/** Creates the own actor. */
export function createOwnActor(x = 20, y = 20) {
  const fea = { buffer: THumFeature.write({ btHat: 255, nIcon: -1 }) };
  const own = ObjectManage.newobject({ ident: 0, record: OWN_ID, param: x, tag: y, series: 4, fea, str: '青云' });
  ObjectManage.isStartHB = true;
  if (!own) throw new Error('the player did not come');
  return own;
}

let isStarted = false;

/** Gives each test an empty map with its layers, and the handlers of server messages. */
export function useWorld() {
  useStage();
  useFakeFiles();
  beforeEach(() => {
    if (!isStarted) {
      GameMessage.add(...handlers);
      start();
      isStarted = true;
    }
    ObjectManage.resetData();
    ObjectRole.own = null;
    const map = stage.canvas.addChild(new Node('MapLayer'));
    addMapLayers(map);
    Config.CurScene = { node: stage.canvas, maplayer: map };
    Config.resetConfig();
    Config.playerID = OWN_ID;
    // The client sends no requests, since no server answers them.
    Config.verify_through = false;
    Config.GlobalCfglist = { smooth: true, nameshow1: true, nameshow2: true, nameshow3: true };
    Config.g_ClientConfig = {};
    Config.obj_config = { HA: playerModel, MA19: monsterModel, MA26: monsterModel, MA35: monsterModel };
    Object.assign(Mapdata, { cur_id: '3', cur_type: '0', safeZone: [] });
    AStart.setMapData(
      'town',
      Array.from({ length: MAP_SIZE }, () => new Array<number>(MAP_SIZE).fill(0)),
    );
    frameMgr.clear();
    ObjectManage.init();
  });
}
