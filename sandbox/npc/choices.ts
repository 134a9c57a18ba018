import { refuse } from '../answers';
import { changeCompanions } from '../companions/coming';
import { collect, needRoomFor } from '../items/collecting';
import { makeItem, pay } from '../items/handing';
import { kindNamed, MADE } from '../items/item';
import { openWarehouse } from '../items/storing';
import { tell } from '../tell';
import { collectParcels } from '../trade/auction';
import type { Ask } from '../world/ask';
import type { Character } from '../world/character';
import { barter, fillBoxes, showBarter } from './barter';
import { fetchReward, seek, showBounty, showWanted } from './bounty';
import { emptyBoxes } from './boxes';
import { nothingToMend, nothingToSell } from './dealing';
import { nothingToMelt, WANTED } from './errands';
import { showForge, temper } from './forge';
import { endGuild } from './guilds';
import { leaveWords, teach } from './lessons';
import { answer, LOWER, type Speaker } from './pages';
import { acceptTask, endTask, tellTask } from './story';
import type { Talker } from './townspeople';
import type { Offer, Townsman } from './townspeople.data';
import { ride, showStops } from './travel';

/** What a choice in a dialog does. `what` is the text after its first word, or what the player has typed. */
type Choice = (ask: Ask, talker: Talker, what: string) => void;

function sell({ realm, character }: Ask, { townsman: { goods = [], name } }: Talker, what: string, count = 1) {
  if (!goods.includes(what)) refuse();
  const bought = makeItem(realm, what, count, { how: MADE.shop, whose: character.name, what: name });
  needRoomFor(character, bought);
  pay(character, count * (kindNamed(what).Price ?? 0));
  collect(character, bought);
}

const buy: Choice = (ask, talker, what) => {
  if (what) sell(ask, talker, what);
  const { goods = [] } = talker.townsman;
  const offers = goods.map((good): Offer => [`${good}　${kindNamed(good).Price} 金币`, `@buy ${good}`]);
  ask.character.send(answer(talker, what ? `${what}，收好了。还要些什么？` : '要些什么？', offers, LOWER));
};

const MOST_AT_ONCE = 20;
const buyMany: Choice = (ask, talker, typed) => {
  const count = Number(typed);
  if (!Number.isInteger(count) || count < 1 || count > MOST_AT_ONCE)
    return ask.character.send(answer(talker, `一次卖一到${MOST_AT_ONCE}瓶，说个准数。`));
  sell(ask, talker, '小红药', count);
  ask.character.send(answer(talker, `小红药${count}瓶，都在这里了。`));
};

type Act = (character: Character, record: number) => void;

/** Closes the dialog and opens another window. */
const openWindow =
  (act: Act): Choice =>
  ({ character }, { id }) => {
    character.send(tell('MERCHANTDLGCLOSE', { record: id }));
    act(character, id);
  };

/** Like `openWindow`, but if there would be nothing to choose in the window, the NPC says why. */
const openWindowUnless =
  (whyNothing: (character: Character, townsman: Townsman) => string | undefined, act: Act): Choice =>
  (ask, talker, what) => {
    const why = whyNothing(ask.character, talker.townsman);
    if (why) ask.character.send(answer(talker, why));
    else openWindow(act)(ask, talker, what);
  };

const heal: Choice = ({ character }, talker) => {
  character.recover(character.maxHp, character.maxMp);
  character.send(answer(talker, '气血通了，气色也好了。往后自己当心些。'));
};

/** Number of the function button of the auction house. */
const AUCTION = 11;
const openAuctionHouse = (character: Character) => character.send(tell('H5FUNCBTN', { record: AUCTION, param: 1 }));

const fetchParcels: Choice = ({ realm, character }, talker) => {
  const words = collectParcels(realm, character) ? '都在这里了，点点数。' : '眼下没有能交给你的东西。';
  character.send(answer(talker, words));
};

/** Shows, and changes, whether the player's button calls his hero or his generals. */
export function chooseCompanions({ realm, character }: Ask, talker: Speaker, who = '') {
  const { companions } = character.parts;
  if (who) changeCompanions(realm, character, who === '英雄');
  const [called, other] = companions.isCalled ? ['英雄', '武将'] : ['武将', '英雄'];
  character.send(
    answer(talker, `如今按下“召唤”，来的是你的${called}。`, [[`改为召唤${other}`, `@horn ${other}`]], LOWER),
  );
}

export const choices: ReadonlyMap<string, Choice> = new Map<string, Choice>([
  ['@buy', buy],
  ['@@InPutInteger', buyMany],
  ['@sell', openWindowUnless(nothingToSell, (character, record) => character.send(tell('SENDUSERSELL', { record })))],
  [
    '@repair',
    openWindowUnless(nothingToMend, (character, record) => character.send(tell('SENDUSERREPAIR', { record }))),
  ],
  [
    '@letter',
    openWindow((character, record) => character.send(tell('OPENUPGRADEDLG', { record, body: `[${WANTED.name}]` }))),
  ],
  [
    '@melt',
    openWindowUnless(nothingToMelt, (character, record) =>
      character.send(tell('OPENITEMBOXEX', { record, body: '熔炼' })),
    ),
  ],
  ['@offer', openWindow((character, record) => character.send(tell('SELLOFFITEM', { record })))],
  ['@wallet', openWindow((character) => character.send(tell('OPENCRISTALFORM')))],
  ['@storage', openWindow(openWarehouse)],
  ['@auction', openWindow(openAuctionHouse)],
  ['@parcels', fetchParcels],
  ['@heal', heal],
  ['@task', tellTask],
  ['@accept', acceptTask],
  ['@done', endTask],
  ['@lesson', teach],
  ['@@message', leaveWords],
  ['@forge', (ask, talker) => showForge(ask, talker)],
  ['@temper', temper],
  ['@barter', (ask, talker) => showBarter(ask, talker)],
  ['@fill', fillBoxes],
  ['@back', ({ character }) => emptyBoxes(character)],
  ['@deal', barter],
  ['@travel', showStops],
  ['@ride', ride],
  ['@bounty', showBounty],
  ['@fetch', fetchReward],
  ['@wanted', showWanted],
  ['@seek', seek],
  ['@disband', endGuild],
  ['@horn', chooseCompanions],
]);
