import { U_Type } from '../../src/defs/enums';
import { refuse } from '../answers';
import { openCasket } from '../character/growing';
import { sendArmy } from '../companions/generals';
import { requireHero } from '../companions/hero-holder';
import { sellCheapTreasure, sendTreasureInfo } from '../companions/treasure-answers';
import { canStand } from '../data/maps';
import { switchAlliances } from '../guild/operating';
import { payGold, requireAlive } from '../items/bag';
import { sortBag } from '../items/bag-stacks';
import { openWarehouse } from '../items/storing';
import { broadcastLook } from '../items/wearing';
import { chooseCompanions } from '../npc/choices';
import { showLesson } from '../npc/lessons';
import { guidePlayerTo } from '../npc/story';
import { townspeople } from '../npc/townspeople.data';
import { distantSpeaker, showButtonPage, takeGift } from '../scene/button-pages';
import { buttonPages } from '../scene/button-pages.data';
import { serverPacket } from '../server-packet';
import { rechargeMessage } from '../trade/recharge';
import { bagMessage } from '../world/entering';
import { teleport } from '../world/map-changes';
import type { WorldRequest } from '../world/request';
import { CHAT_ERROR, pinAnnouncement, systemMessage } from './chat-messages';

type CommandHandler = (request: WorldRequest, words: readonly string[]) => void;

const mountHorse: CommandHandler = ({ realm, character }) => {
  if (character.dead) refuse();
  if (!character.items.worn[U_Type.HORSE]) refuse(CHAT_ERROR.noHorse);
  character.isRiding = true;
  broadcastLook(realm, character);
  character.send(systemMessage('骑着马不能打斗，再按一次就下马。'));
};

const dismountHorse: CommandHandler = ({ realm, character }) => {
  if (character.dead) refuse();
  character.isRiding = false;
  broadcastLook(realm, character);
};

/** Closes the page and leads the player to an NPC, or to what another command opens. */
const goToTarget: CommandHandler = (request, [target = '']) => {
  const { character } = request;
  requireAlive(character);
  const townsman = townspeople.find(({ kind }) => kind === target);
  character.send(serverPacket('MERCHANTDLGCLOSE', { record: character.id }));
  if (townsman) guidePlayerTo(character, { ...townsman, isNpc: true });
  else runCommand(request, target);
};

/** Number of the function button of the shop. */
const SHOP_BUTTON = 10;
const ANNOUNCEMENT_PRICE = 1000;

/** Commands: chat lines that begin with "@", and texts that the server's own buttons send. */
const commandHandlers = new Map<string, CommandHandler>([
  ['@骑马', mountHorse],
  ['@下马', dismountHorse],
  [
    '@传送',
    ({ realm, character }, words) => {
      const [x = 0, y = 0] = words.map(Number);
      if (character.cannotAct || !canStand(character.map, x, y)) refuse();
      teleport(realm, character, character.map, { x, y });
    },
  ],
  [
    '@rest',
    ({ character }) => {
      character.arePetsResting = !character.arePetsResting;
      character.send(systemMessage(character.arePetsResting ? '下属休息。' : '下属跟随并攻击。'));
    },
  ],
  ['@xunbaoRecycle', ({ character }) => sellCheapTreasure(character)],
  ['@openVaskcasket', ({ character }) => openCasket(character)],
  ['@允许联盟', switchAlliances],
  ['充值链接', ({ character }) => character.send(rechargeMessage())],
  ['充值', ({ character }) => character.send(rechargeMessage())],
  ['@武将', sendArmy],
  ['@寻宝', sendTreasureInfo],
  ['@商城', ({ character }) => character.send(serverPacket('H5FUNCBTN', { record: SHOP_BUTTON, param: 1 }))],
  ...Object.entries(buttonPages).map(([word, desk]): [string, CommandHandler] => [
    word,
    (request) => showButtonPage(request, desk),
  ]),
  ['@领取', (request, [gift]) => takeGift(request, gift)],
  ['@lesson', (request, [topic = '']) => showLesson(request, distantSpeaker(request.character, 'guide'), topic)],
  ['@去', goToTarget],
  ['召唤令', (request) => chooseCompanions(request, distantSpeaker(request.character, 'captain'))],
  ['@horn', (request, [who]) => chooseCompanions(request, distantSpeaker(request.character, 'captain'), who)],
  ['@RestHero', ({ character }) => requireHero(character).switchMood()],
  ['@远程仓库', ({ character }) => openWarehouse(character)],
  [
    '@传音',
    ({ realm, character }, words) => {
      if (!words.length) refuse(CHAT_ERROR.noWords);
      payGold(character, ANNOUNCEMENT_PRICE, CHAT_ERROR.noGold);
      pinAnnouncement(realm, character, words.join(' '));
    },
  ],
  [
    '@整理包裹',
    ({ character }) => {
      sortBag(character);
      character.send(bagMessage(character));
    },
  ],
]);

/** Carries out a command that the player has typed into the chat, or that a button or a page has sent. */
export function runCommand(request: WorldRequest, line: string) {
  const [name = '', ...words] = line.split(' ');
  const command = commandHandlers.get(name) ?? refuse();
  command(request, words);
}
