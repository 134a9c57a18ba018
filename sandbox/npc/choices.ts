import { refuse } from '../answers';
import { switchCompanions } from '../companions/calling';
import { makeItem, payGold } from '../items/bag';
import { giveAndStack, requireSpaceFor } from '../items/bag-stacks';
import { ITEM_ORIGIN, kindByName } from '../items/item';
import { openWarehouse } from '../items/storing';
import { serverPacket } from '../server-packet';
import { collectParcels } from '../trade/auction';
import type { Character } from '../world/character';
import type { WorldRequest } from '../world/request';
import { barterGoods, fillBoxes, showBarterPage } from './barter';
import { fetchReward, guideToMonster, showBountyPage, showWantedPage } from './bounty';
import { emptyBoxes } from './dialog-boxes';
import { WANTED_LETTER, whyNothingToMelt } from './errands';
import { showForgePage, temperWeapon } from './forge';
import { askToDisband } from './guilds';
import { showLesson, writeOnBoard } from './lessons';
import { whyNothingToRepair, whyNothingToSell } from './merchants';
import { SAFE_FROM_STRAY_TAPS_Y, type Speaker, speechPage } from './pages';
import { acceptTask, completeTask, describeTask } from './story';
import type { DialogNpc } from './townspeople';
import type { DialogChoice, Townsman } from './townspeople.data';
import { showTravelPage, travelTo } from './travel';

/** What a choice in a dialog does. `argument` is the text after its first word, or what the player has typed. */
type ChoiceHandler = (request: WorldRequest, talker: DialogNpc, argument: string) => void;

function sellGoods(
  { realm, character }: WorldRequest,
  { townsman: { soldItems = [], name } }: DialogNpc,
  itemName: string,
  count = 1,
) {
  if (!soldItems.includes(itemName)) refuse();
  const item = makeItem(realm, itemName, count, { how: ITEM_ORIGIN.shop, whose: character.name, what: name });
  requireSpaceFor(character, item);
  payGold(character, count * (kindByName(itemName).Price ?? 0));
  giveAndStack(character, item);
}

const buyGoods: ChoiceHandler = (request, talker, itemName) => {
  if (itemName) sellGoods(request, talker, itemName);
  const { soldItems = [] } = talker.townsman;
  const goodsChoices = soldItems.map(
    (goodName): DialogChoice => [`${goodName}　${kindByName(goodName).Price} 金币`, `@buy ${goodName}`],
  );
  request.character.send(
    speechPage(
      talker,
      itemName ? `${itemName}，收好了。还要些什么？` : '要些什么？',
      goodsChoices,
      SAFE_FROM_STRAY_TAPS_Y,
    ),
  );
};

const MAX_POTIONS = 20;
const buyPotions: ChoiceHandler = (request, talker, typedCount) => {
  const count = Number(typedCount);
  if (!Number.isInteger(count) || count < 1 || count > MAX_POTIONS)
    return request.character.send(speechPage(talker, `一次卖一到${MAX_POTIONS}瓶，说个准数。`));
  sellGoods(request, talker, '小红药', count);
  request.character.send(speechPage(talker, `小红药${count}瓶，都在这里了。`));
};

type WindowOpener = (character: Character, record: number) => void;

/** Closes the dialog and opens another window. */
const openWindow =
  (open: WindowOpener): ChoiceHandler =>
  ({ character }, { id }) => {
    character.send(serverPacket('MERCHANTDLGCLOSE', { record: id }));
    open(character, id);
  };

/** Like `openWindow`, but if the player has no item that he could choose in the window, the NPC says why. */
const openUnlessEmpty =
  (whyEmpty: (character: Character, townsman: Townsman) => string | undefined, open: WindowOpener): ChoiceHandler =>
  (request, talker, argument) => {
    const why = whyEmpty(request.character, talker.townsman);
    if (why) request.character.send(speechPage(talker, why));
    else openWindow(open)(request, talker, argument);
  };

const healPlayer: ChoiceHandler = ({ character }, talker) => {
  character.recover(character.maxHp, character.maxMp);
  character.send(speechPage(talker, '气血通了，气色也好了。往后自己当心些。'));
};

/** Number of the auction house's button on the main screen. */
const AUCTION_BUTTON = 11;
const openAuctionHouse = (character: Character) =>
  character.send(serverPacket('H5FUNCBTN', { record: AUCTION_BUTTON, param: 1 }));

/** Gives the player what he has bought or not sold at the auction house and had no room for. */
const handOverParcels: ChoiceHandler = ({ realm, character }, talker) => {
  const text = collectParcels(realm, character) ? '都在这里了，点点数。' : '眼下没有能交给你的东西。';
  character.send(speechPage(talker, text));
};

/** Shows, and changes, whether the player's button calls his hero or his generals. */
export function chooseCompanions({ realm, character }: WorldRequest, talker: Speaker, requestedKind = '') {
  const { companions } = character.savedData;
  if (requestedKind) switchCompanions(realm, character, requestedKind === '英雄');
  const { isCalled: isHeroChosen } = companions;
  const [currentKind, otherKind] = isHeroChosen ? ['英雄', '武将'] : ['武将', '英雄'];
  character.send(
    speechPage(
      talker,
      `如今按下“召唤”，来的是你的${currentKind}。`,
      [[`改为召唤${otherKind}`, `@horn ${otherKind}`]],
      SAFE_FROM_STRAY_TAPS_Y,
    ),
  );
}

/** What the choices of all NPCs do, by the first word of their commands. */
export const choiceHandlers: ReadonlyMap<string, ChoiceHandler> = new Map<string, ChoiceHandler>([
  ['@buy', buyGoods],
  ['@@InPutInteger', buyPotions],
  [
    '@sell',
    openUnlessEmpty(whyNothingToSell, (character, record) => character.send(serverPacket('SENDUSERSELL', { record }))),
  ],
  [
    '@repair',
    openUnlessEmpty(whyNothingToRepair, (character, record) =>
      character.send(serverPacket('SENDUSERREPAIR', { record })),
    ),
  ],
  [
    '@letter',
    openWindow((character, record) =>
      character.send(serverPacket('OPENUPGRADEDLG', { record, body: `[${WANTED_LETTER.name}]` })),
    ),
  ],
  [
    '@melt',
    openUnlessEmpty(whyNothingToMelt, (character, record) =>
      character.send(serverPacket('OPENITEMBOXEX', { record, body: '熔炼' })),
    ),
  ],
  ['@offer', openWindow((character, record) => character.send(serverPacket('SELLOFFITEM', { record })))],
  ['@wallet', openWindow((character) => character.send(serverPacket('OPENCRISTALFORM')))],
  ['@storage', openWindow(openWarehouse)],
  ['@auction', openWindow(openAuctionHouse)],
  ['@parcels', handOverParcels],
  ['@heal', healPlayer],
  ['@task', describeTask],
  ['@accept', acceptTask],
  ['@done', completeTask],
  ['@lesson', showLesson],
  ['@@message', writeOnBoard],
  ['@forge', (request, talker) => showForgePage(request, talker)],
  ['@temper', temperWeapon],
  ['@barter', (request, talker) => showBarterPage(request, talker)],
  ['@fill', fillBoxes],
  ['@back', ({ character }) => emptyBoxes(character)],
  ['@deal', barterGoods],
  ['@travel', showTravelPage],
  ['@ride', travelTo],
  ['@bounty', showBountyPage],
  ['@fetch', fetchReward],
  ['@wanted', showWantedPage],
  ['@seek', guideToMonster],
  ['@disband', askToDisband],
  ['@horn', chooseCompanions],
]);
