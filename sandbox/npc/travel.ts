import { refuse } from '../answers';
import type { DialogPicture } from '../data/dialog-pictures';
import { type Cell, town } from '../data/maps';
import { payGold } from '../items/bag';
import { serverPacket } from '../server-packet';
import { teleport } from '../world/map-changes';
import type { WorldRequest } from '../world/request';
import { choiceMarkup, colour, dialogPage, imageMarkup, speechMarkup, textMarkup } from './pages';
import type { DialogNpc } from './townspeople';

const FARE_GOLD = 20;

interface TravelStop extends Cell {
  picture: DialogPicture;
  name: string;
  /** Shown at the first tap on the picture. The second one starts the ride. */
  description: string;
}

const stops: readonly TravelStop[] = [
  { picture: 'meadow', name: '南郊草场', x: 51, y: 57, description: `野鸡和鹿^${colour.gold}#适合一到四级` },
  { picture: 'lake', name: '西湖岸边', x: 33, y: 62, description: `野猪出没^${colour.gold}#适合五级以上` },
  { picture: 'cave', name: '枯骨洞口', x: 73, y: 14, description: `洞里有骷髅兵^${colour.gold}#适合八级以上` },
];

/** The coachman shows a picture of each place to which he can take the player. */
export function showTravelPage({ character }: WorldRequest, talker: DialogNpc) {
  const pictures = stops.map(
    ({ picture, name, description }, index) =>
      `<${imageMarkup(picture, 4 + 12 * index, 136)}|${description}/@ride ${name}>`,
  );
  const names = stops.map(({ name }, index) => textMarkup(72 + 148 * index, 258, name, colour.gold));
  character.send(
    dialogPage(
      talker,
      speechMarkup(talker, `每趟 ${FARE_GOLD} 金币。先点图看看那里有什么，再点一下就上车。`),
      pictures.join(''),
      names.join(''),
      choiceMarkup(40, 300, '不坐了', '@exit'),
    ),
  );
}

/** The coachman takes the player to one of the stops outside the town, for a fare. */
export function travelTo({ realm, character }: WorldRequest, { id }: DialogNpc, name: string) {
  const stop = stops.find((travelStop) => travelStop.name === name) ?? refuse();
  payGold(character, FARE_GOLD);
  character.send(serverPacket('MERCHANTDLGCLOSE', { record: id }));
  teleport(realm, character, town, realm.findFreeCell(town, stop, 2));
}
