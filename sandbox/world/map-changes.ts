import type { Packet } from '../../src/net/message';
import { noReply } from '../answers';
import { type Cell, type GameMap, maps } from '../data/maps';
import { townspeople } from '../npc/townspeople.data';
import { serverPacket } from '../server-packet';
import type { Character } from './character';
import type { Realm } from './realm';
import type { WorldHandlers } from './request';

/** Maps of this type show health in numbers. */
const MAP_WITH_HEALTH_NUMBERS = '0';
const tableText = (rows: readonly (readonly (string | number)[])[]) => rows.map((row) => row.join('\t')).join('\r\n');

/** The file name of a map is its id too. */
const mapNameField = ({ file }: GameMap) => `${MAP_WITH_HEALTH_NUMBERS}${file}/${file}`;

const mapDescriptionMessage = ({ name, music }: GameMap) =>
  // `record` 1 lets players walk through one another. Monsters and NPCs still stand in the way.
  serverPacket('MAPDESCRIPTION', { record: 1, body: name + music });

/** Centre and half the width of each safe zone. The client ignores the 0. */
const safeZonesMessage = serverPacket('SAFEPOINT', {
  body: tableText(
    maps.flatMap(({ file, safeZones }) => safeZones.map(({ x, y, halfSize }) => [file, x, y, 0, halfSize])),
  ),
});

/** Where the NPCs stand, for the map. The client ignores all fields after the first name. */
const npcListMessage = serverPacket('NAVIGATIONINFO', {
  body: tableText(
    townspeople.map(({ map, x, y, name, occupation }) => [map.file, x, y, name, 0, occupation, '$00FF00', name]),
  ),
});

/** Sends the map on which a character enters the world, and the safe zones and NPCs of all maps. */
export function showFirstMap(realm: Realm, character: Character) {
  const { id, map, x, y, dir } = character;
  character.visibleIds.clear();
  character.send(
    serverPacket('NEWMAP', { record: id, param: x, tag: y, series: dir, body: mapNameField(map) }),
    mapDescriptionMessage(map),
    safeZonesMessage,
    npcListMessage,
  );
  realm.updateViewers(character);
  realm.updateView(character);
}

/** Removes a character from the view of all other players. */
function hideFromOthers(realm: Realm, character: Character, despawnMessage: Packet) {
  for (const player of realm.onlinePlayers) if (player.visibleIds.delete(character.id)) player.send(despawnMessage);
}

/** Puts a character on another map, as through a door. */
export function moveToMap(realm: Realm, character: Character, map: GameMap, { x, y }: Cell) {
  hideFromOthers(realm, character, character.despawnMessage());
  Object.assign(character, { map, x, y });
  character.visibleIds.clear();
  const positionFields = { record: character.id, param: x, tag: y };
  character.send(
    serverPacket('CLEAROBJECTS'),
    serverPacket('CHANGEMAP', { ...positionFields, series: character.dir, body: mapNameField(map) }),
    mapDescriptionMessage(map),
  );
  realm.updateViewers(character);
  realm.updateView(character);
}

/** Teleports a character: players near him see him vanish. */
export function teleport(realm: Realm, character: Character, map: GameMap, { x, y }: Cell) {
  const { id } = character;
  // He is there already. A message would make his client undo a step that is on its way, and the server can't tell
  // that step from any other.
  if (character.map === map && character.x === x && character.y === y) return;
  hideFromOthers(
    realm,
    character,
    serverPacket('SPACEMOVE_HIDE', { record: id, tag: character.x, series: character.y }),
  );
  if (character.map !== map) moveToMap(realm, character, map, { x, y });
  else {
    Object.assign(character, { x, y });
    character.send(serverPacket('SELF_TELEPORT', { record: id, param: x, tag: y }), mapDescriptionMessage(map));
    realm.updateViewers(character);
    realm.updateView(character);
  }
  character.send(character.messageWithLook('SPACEMOVE_SHOW'));
}

/** Teleports a character to a random cell of his map. */
export function teleportToRandomCell(realm: Realm, character: Character) {
  const { map } = character;
  const center = { x: Math.floor(map.width / 2), y: Math.floor(map.height / 2) };
  teleport(realm, character, map, realm.findFreeCell(map, center, Math.max(center.x, center.y)));
}

export const mapAnswers: WorldHandlers = {
  /** The number of the picture of the map. In this message, pictures count from 1. */
  WANTMINIMAP: {
    handle: ({ character }) => character.send(serverPacket('READMINIMAP_OK', { param: character.map.minimap + 1 })),
    refusal: () => serverPacket('READMINIMAP_FAIL'),
  },

  /** No door is locked here. */
  OPENDOOR: {
    handle: ({ character, message: { param: x, tag: y } }) =>
      character.send(serverPacket('OPENDOOR_OK', { param: x, tag: y })),
    refusal: ({ message: { param: x, tag: y } }) => serverPacket('OPENDOOR_LOCK', { param: x, tag: y }),
  },

  /** After a lost connection, the client asks for everything in its player's view once more. */
  REFRESHVIEWRANGE: {
    handle: ({ realm, character }) => {
      character.visibleIds.clear();
      character.send(serverPacket('REFRESHVIEWRANGE'));
      realm.updateView(character);
    },
    refusal: noReply,
  },
};
