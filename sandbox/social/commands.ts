import { U_Type } from '../../src/defs/enums';
import { refuse } from '../answers';
import { openCasket } from '../character/growing';
import { showArmy } from '../companions/generals';
import { heroOf } from '../companions/hero-holder';
import { recycle, showTreasure } from '../companions/treasure-answers';
import { canStand } from '../data/maps';
import { switchAlliances } from '../guild/operating';
import { tidy } from '../items/collecting';
import { needLife, pay } from '../items/handing';
import { openWarehouse } from '../items/storing';
import { showDress } from '../items/wearing';
import { chooseCompanions } from '../npc/choices';
import { teach } from '../npc/lessons';
import { leadTo } from '../npc/story';
import { townspeople } from '../npc/townspeople.data';
import { fromAfar, showDesk, takeGift } from '../scene/desks';
import { desks } from '../scene/desks.data';
import { tell } from '../tell';
import { products } from '../trade/recharge';
import type { Ask } from '../world/ask';
import { bagItems } from '../world/entering';
import { teleport } from '../world/places';
import { announce, notice, UNHEARD } from './speech';

type Command = (ask: Ask, words: readonly string[]) => void;

const mount: Command = ({ realm, character }) => {
  if (character.dead) refuse();
  if (!character.items.worn[U_Type.HORSE]) refuse(UNHEARD.noHorse);
  character.riding = true;
  showDress(realm, character);
};

const dismount: Command = ({ realm, character }) => {
  if (character.dead) refuse();
  character.riding = false;
  showDress(realm, character);
};

/** Closes the page and leads the player to an NPC, or to what another command opens. */
const go: Command = (ask, [where = '']) => {
  const { character } = ask;
  needLife(character);
  const man = townspeople.find(({ kind }) => kind === where);
  character.send(tell('MERCHANTDLGCLOSE', { record: character.id }));
  if (man) leadTo(character, { ...man, isMan: true });
  else runCommand(ask, where);
};

/** Number of the function button of the shop. */
const SHOP = 10;
const ANNOUNCING_COSTS = 1000;

/** Commands: chat lines that begin with "@", and texts that the server's own buttons send. */
const commands = new Map<string, Command>([
  ['@骑马', mount],
  ['@下马', dismount],
  [
    '@传送',
    ({ realm, character }, words) => {
      const [x = 0, y = 0] = words.map(Number);
      if (character.isHeld || !canStand(character.map, x, y)) refuse();
      teleport(realm, character, character.map, { x, y });
    },
  ],
  [
    '@rest',
    ({ character }) => {
      character.petsRest = !character.petsRest;
      character.send(notice(character.petsRest ? '下属休息。' : '下属跟随并攻击。'));
    },
  ],
  ['@xunbaoRecycle', ({ character }) => recycle(character)],
  ['@openVaskcasket', ({ character }) => openCasket(character)],
  ['@允许联盟', switchAlliances],
  ['充值链接', ({ character }) => character.send(products())],
  ['充值', ({ character }) => character.send(products())],
  ['@武将', showArmy],
  ['@寻宝', showTreasure],
  ['@商城', ({ character }) => character.send(tell('H5FUNCBTN', { record: SHOP, param: 1 }))],
  ...Object.entries(desks).map(([word, desk]): [string, Command] => [word, (ask) => showDesk(ask, desk)]),
  ['@领取', (ask, [gift]) => takeGift(ask, gift)],
  ['@lesson', (ask, [topic = '']) => teach(ask, fromAfar(ask.character, 'guide'), topic)],
  ['@去', go],
  ['召唤令', (ask) => chooseCompanions(ask, fromAfar(ask.character, 'captain'))],
  ['@horn', (ask, [who]) => chooseCompanions(ask, fromAfar(ask.character, 'captain'), who)],
  ['@RestHero', ({ character }) => heroOf(character).changeMood()],
  ['@远程仓库', ({ character }) => openWarehouse(character)],
  [
    '@传音',
    ({ realm, character }, words) => {
      if (!words.length) refuse(UNHEARD.noWords);
      pay(character, ANNOUNCING_COSTS, UNHEARD.poor);
      announce(realm, character, words.join(' '));
    },
  ],
  [
    '@整理包裹',
    ({ character }) => {
      tidy(character);
      character.send(bagItems(character));
    },
  ],
]);

export function runCommand(ask: Ask, line: string) {
  const [first = '', ...words] = line.split(' ');
  const command = commands.get(first) ?? refuse();
  command(ask, words);
}
