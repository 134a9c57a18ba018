import { CM, SM } from '../../src/defs/ids';
import { packet } from '../../src/net/message';
import { canStand, cave } from '../data/maps';
import type { Character } from './character';
import { distance } from './directions';
import { bring } from './places';
import type { Realm } from './realm';
import { say } from './speech';
import { Talker } from './townspeople';
import { showDress } from './wearing';
import type { WorldAnswers } from './world-answers';

const EARSHOT = 9;

function ride(realm: Realm, character: Character, on: boolean) {
  character.riding = on;
  showDress(realm, character);
}

/** What players may ask for by a chat line that begins with "@". */
const commands = new Map<string, (realm: Realm, character: Character, words: string[]) => void>([
  ['@骑马', (realm, character) => ride(realm, character, true)],
  ['@下马', (realm, character) => ride(realm, character, false)],
  [
    '@传送',
    (realm, character, words) => {
      const [x = 0, y = 0] = words.map(Number);
      if (canStand(character.map, x, y)) bring(realm, character, character.map, { x, y });
    },
  ],
]);

/** What a choice in a dialog does. */
const choices = new Map<string, (realm: Realm, character: Character) => void>([
  [
    '@heal',
    (realm, character) => {
      character.hp = character.maxHp;
      character.mp = character.maxMp;
      realm.tellAll(character, character.health());
    },
  ],
  ['@cave', (realm, character) => bring(realm, character, cave, cave.start)],
]);

const talkerNear = (realm: Realm, character: Character, id: number): Talker | undefined => {
  const talker = realm.actors.get(id);
  const near = talker?.map === character.map && distance(character, talker) <= EARSHOT;
  return near && talker instanceof Talker ? talker : undefined;
};

export const talkingAnswers: WorldAnswers = {
  [CM.SAY]: (realm, character, message) => {
    const line = message.text();
    const [first = '', ...words] = line.split(' ');
    if (line.startsWith('@')) return commands.get(first)?.(realm, character, words);
    say(realm, character, line);
  },

  [CM.CLICKNPC]: (realm, character, { record }) => {
    const talker = talkerNear(realm, character, record);
    if (talker) character.send(packet(SM.MERCHANTSAY, { record, text: talker.townsman.says }));
  },

  [CM.MERCHANTDLGSELECT]: (realm, character, message) => {
    if (!talkerNear(realm, character, message.record)) return;
    character.send(packet(SM.MERCHANTDLGCLOSE, { record: message.record }));
    choices.get(message.text())?.(realm, character);
  },

  [CM.BUTCH]: (realm, character, { series }) => {
    character.dir = series & 7;
    realm.tell(character, character.action(SM.BUTCH));
  },
};
