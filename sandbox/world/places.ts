import type { Packet } from '../../src/net/message';
import { silence } from '../answers';
import { type Cell, type GameMap, maps } from '../data/maps';
import { townspeople } from '../npc/townspeople.data';
import { tell } from '../tell';
import type { Requests } from './ask';
import type { Character } from './character';
import type { Realm } from './realm';

/** Maps of this type show health in numbers. */
const ORDINARY = '0';
const lines = (rows: readonly (readonly (string | number)[])[]) => rows.map((row) => row.join('\t')).join('\r\n');

/** The file name of a map is its id too. */
const mapName = ({ file }: GameMap) => `${ORDINARY}${file}/${file}`;

const description = ({ name, music }: GameMap) =>
  // `record` 1 lets players walk through one another. Monsters and NPCs still stand in the way.
  tell('MAPDESCRIPTION', { record: 1, body: name + music });

const safeZones = tell('SAFEPOINT', {
  body: lines(maps.flatMap(({ file, safeZones }) => safeZones.map(({ x, y, half }) => [file, x, y, 0, half]))),
});

const navigation = tell('NAVIGATIONINFO', {
  body: lines(townspeople.map(({ map, x, y, name, trade }) => [map.file, x, y, name, 0, trade, '$00FF00', name])),
});

/** Sends the map on which a character enters the world, and the safe zones and NPCs of all maps. */
export function showFirstMap(realm: Realm, character: Character) {
  const { id, map, x, y, dir } = character;
  character.seen.clear();
  character.send(
    tell('NEWMAP', { record: id, param: x, tag: y, series: dir, body: mapName(map) }),
    description(map),
    safeZones,
    navigation,
  );
  realm.tell(character);
  realm.lookAround(character);
}

/** Removes a character from the view of all other players. */
function hideFromOthers(realm: Realm, character: Character, news: Packet) {
  for (const watcher of realm.watchers) if (watcher.seen.delete(character.id)) watcher.send(news);
}

/** Puts a character on another map, as through a door. */
export function moveToMap(realm: Realm, character: Character, map: GameMap, { x, y }: Cell) {
  hideFromOthers(realm, character, character.gone());
  Object.assign(character, { map, x, y });
  character.seen.clear();
  const place = { record: character.id, param: x, tag: y };
  character.send(
    tell('CLEAROBJECTS'),
    tell('CHANGEMAP', { ...place, series: character.dir, body: mapName(map) }),
    description(map),
  );
  realm.tell(character);
  realm.lookAround(character);
}

/** Teleports a character: players near him see him vanish. */
export function teleport(realm: Realm, character: Character, map: GameMap, { x, y }: Cell) {
  const { id } = character;
  // He is there already. A message would make his client undo a step that is on its way, and the server can't tell
  // that step from any other.
  if (character.map === map && character.x === x && character.y === y) return;
  hideFromOthers(realm, character, tell('SPACEMOVE_HIDE', { record: id, tag: character.x, series: character.y }));
  if (character.map !== map) moveToMap(realm, character, map, { x, y });
  else {
    Object.assign(character, { x, y });
    character.send(tell('SELF_TELEPORT', { record: id, param: x, tag: y }), description(map));
    realm.tell(character);
    realm.lookAround(character);
  }
  character.send(character.appearance('SPACEMOVE_SHOW'));
}

/** Teleports a character to a random cell of his map. */
export function teleportAnywhere(realm: Realm, character: Character) {
  const { map } = character;
  const middle = { x: Math.floor(map.width / 2), y: Math.floor(map.height / 2) };
  teleport(realm, character, map, realm.freeNear(map, middle, Math.max(middle.x, middle.y)));
}

export const placeAnswers: Requests = {
  WANTMINIMAP: {
    grant: ({ character }) => character.send(tell('READMINIMAP_OK', { param: character.map.minimap + 1 })),
    refusal: () => tell('READMINIMAP_FAIL'),
  },

  OPENDOOR: {
    grant: ({ character, message: { param, tag } }) => character.send(tell('OPENDOOR_OK', { param, tag })),
    refusal: ({ message: { param, tag } }) => tell('OPENDOOR_LOCK', { param, tag }),
  },

  REFRESHVIEWRANGE: {
    grant: ({ realm, character }) => {
      character.seen.clear();
      character.send(tell('REFRESHVIEWRANGE'));
      realm.lookAround(character);
    },
    refusal: silence,
  },
};
