import { refuse } from '../answers';
import type { DialogPicture } from '../data/dialog-pictures';
import { type Cell, town } from '../data/maps';
import { pay } from '../items/handing';
import { tell } from '../tell';
import type { Ask } from '../world/ask';
import { teleport } from '../world/places';
import { colour, image, page, speech, textAt } from './pages';
import type { Talker } from './townspeople';

const FARE = 20;

interface Stop extends Cell {
  picture: DialogPicture;
  name: string;
  /** Shown at the first tap on the picture. The second one starts the ride. */
  about: string;
}

const stops: readonly Stop[] = [
  { picture: 'meadow', name: '南郊草场', x: 51, y: 57, about: `野鸡和鹿^${colour.gold}#适合一到四级` },
  { picture: 'lake', name: '西湖岸边', x: 33, y: 62, about: `野猪出没^${colour.gold}#适合五级以上` },
  { picture: 'cave', name: '枯骨洞口', x: 73, y: 14, about: `洞里有骷髅兵^${colour.gold}#适合八级以上` },
];

export function showStops({ character }: Ask, talker: Talker) {
  const pictures = stops.map(
    ({ picture, name, about }, index) => `<${image(picture, 4 + 12 * index, 136)}|${about}/@ride ${name}>`,
  );
  const names = stops.map(({ name }, index) => textAt(72 + 148 * index, 258, name, colour.gold));
  character.send(
    page(
      talker,
      speech(talker, `每趟 ${FARE} 金币。先点图看看那里有什么，再点一下就上车。`),
      pictures.join(''),
      names.join(''),
      '<FONTEX:不坐了:40:300:17:3:0/@exit>',
    ),
  );
}

export function ride({ realm, character }: Ask, { id }: Talker, name: string) {
  const stop = stops.find((one) => one.name === name) ?? refuse();
  pay(character, FARE);
  character.send(tell('MERCHANTDLGCLOSE', { record: id }));
  teleport(realm, character, town, realm.freeNear(town, stop, 2));
}
