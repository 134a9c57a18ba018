import { GOLD_TYPE } from '../../src/defs/enums';
import { refuse } from '../answers';
import { requireAlive } from '../items/bag';
import { giveGifts, hasSpaceForAll } from '../items/bag-stacks';
import { kindNumberOf } from '../items/item';
import { balanceOf, spendMoney } from '../items/purse';
import { sampleRecord } from '../items/sample';
import {
  choiceMarkup,
  choicesMarkup,
  colour,
  dialogPage,
  FAREWELL_CHOICE,
  type Speaker,
  speechMarkup,
  textMarkup,
} from '../npc/pages';
import { townsmanOf } from '../npc/story';
import { serverPacket } from '../server-packet';
import { Character } from '../world/character';
import type { Realm } from '../world/realm';
import type { WorldRequest } from '../world/request';
import { type ButtonPage, buttonPages, type Gift } from './button-pages.data';

const MINUTE_SECONDS = 60;
/** Height of a line on a page, for items that stand in it. */
const LINE_HEIGHT = 16;
const INGOT_CURRENCY = GOLD_TYPE.g_GameGoldNum;

const todayText = ({ date }: Realm) => new Date(date).toDateString();

/**
 * The NPC who speaks on a page that the player opens by a button or a command, wherever he is. Choices come back with the
 * player's own id. Refuses when the player is dead.
 */
export function distantSpeaker(character: Character, kind: ButtonPage['kind']): Speaker {
  requireAlive(character);
  return { id: character.id, townsman: townsmanOf(kind) };
}

const isTaken = (realm: Realm, { savedData: { scene } }: Character, { name, daily }: Gift) =>
  daily ? scene.taken[name] === todayText(realm) : name in scene.taken;

/** Why a gift cannot be had now. */
function whyUnavailable(realm: Realm, character: Character, gift: Gift): string | undefined {
  const { taken, day, seconds } = character.savedData.scene;
  if (isTaken(realm, character, gift)) return gift.daily ? '明天再来' : '已经有了';
  if (gift.requiredGift && !(gift.requiredGift in taken)) return `先要${gift.requiredGift}`;
  const playedSeconds = day === todayText(realm) ? seconds : 0;
  const remainingSeconds = MINUTE_SECONDS * (gift.minutes ?? 0) - playedSeconds;
  return remainingSeconds > 0
    ? `还差${Math.floor(remainingSeconds / MINUTE_SECONDS)}分${remainingSeconds % MINUTE_SECONDS}秒`
    : undefined;
}

/** How a page shows an item: in the middle of a background picture. */
const ITEM_STYLE_ON_BACKGROUND = 3;
const FIRST_ROW_Y = 124;
const ROW_HEIGHT = 50;

/** A row of the page: the gift's name, its items, and a button to take it or the reason why the player can't. */
function giftRow({ realm, character }: WorldRequest, gift: Gift, rowIndex: number): string {
  const y = FIRST_ROW_Y + ROW_HEIGHT * rowIndex;
  // The place of an item counts from its line, and not from the top of the page as that of a text.
  const lineY = LINE_HEIGHT * (rowIndex + 2);
  const itemTags = Object.entries(gift.items).map(([name, count], index) => {
    const shownCount = count > 1 ? count : '';
    // The first item leaves room for the gift's name.
    const dx = index === 0 ? 150 : 10;
    return `<ITEMSHOW:${kindNumberOf(name)}:${shownCount}:${dx}:${y - lineY}:${ITEM_STYLE_ON_BACKGROUND}>`;
  });
  const reason = whyUnavailable(realm, character, gift);
  const buttonText = gift.price ? `${gift.price} 元宝` : '领取';
  return [
    textMarkup(40, y + 12, gift.name, colour.gold),
    reason
      ? textMarkup(390, y + 13, reason, colour.sky, 14)
      : choiceMarkup(390, y + 10, buttonText, `@领取 ${gift.name}`),
    ...itemTags,
  ].join('');
}

/** Shows the page behind a button of the main screen: an NPC says something, and has gifts and choices. */
export function showButtonPage(
  request: WorldRequest,
  { kind, text: defaultText, gifts = [], choices = [] }: ButtonPage,
  text = defaultText,
) {
  const { character } = request;
  const speaker = distantSpeaker(character, kind);
  const items = gifts.flatMap((gift) => Object.entries(gift.items));
  const rows = gifts.map((gift, index) => giftRow(request, gift, index));
  const choiceTags = choicesMarkup(
    [...choices, FAREWELL_CHOICE],
    gifts.length ? FIRST_ROW_Y + 8 + ROW_HEIGHT * gifts.length : undefined,
  );
  character.send(
    // The page names its items only by numbers, so the client needs their records first.
    serverPacket('NPCITEMSHOW', { body: items.map(([name, count]) => sampleRecord(name, count)) }),
    dialogPage(speaker, speechMarkup(speaker, text) + choiceTags, ...rows),
  );
}

/** Gives a player one of the gifts behind the buttons of the main screen, or says why he can't have it. */
export function takeGift(request: WorldRequest, name = '') {
  const { realm, character } = request;
  const buttonPage =
    Object.values(buttonPages).find(({ gifts }) => gifts?.some((gift) => gift.name === name)) ?? refuse();
  const gift = buttonPage.gifts?.find((candidate) => candidate.name === name) ?? refuse();
  const { price = 0, items } = gift;
  const reason = whyUnavailable(realm, character, gift);
  if (reason) return showButtonPage(request, buttonPage, `${gift.name}：${reason}。`);
  if (balanceOf(character, INGOT_CURRENCY) < price)
    return showButtonPage(request, buttonPage, '元宝不够。不要紧，站着喝茶不收钱。');
  if (!hasSpaceForAll(realm, character, items))
    return showButtonPage(request, buttonPage, '你的包裹满了。先腾个地方，东西又不会跑。');
  if (price) spendMoney(character, INGOT_CURRENCY, price);
  character.savedData.scene.taken[name] = todayText(realm);
  giveGifts(realm, character, items, townsmanOf(buttonPage.kind).name);
  showButtonPage(request, buttonPage, '收好了，都在你包裹里。');
}

/** Lets the buttons shine behind which a free gift is waiting. */
function updateShiningButtons(realm: Realm, character: Character) {
  for (const { button, gifts } of Object.values(buttonPages)) {
    const isWaiting = gifts?.some((gift) => !gift.price && !whyUnavailable(realm, character, gift)) ?? false;
    if (character.shiningButtons.has(button) === isWaiting) continue;
    if (isWaiting) character.shiningButtons.add(button);
    else character.shiningButtons.delete(button);
    character.send(serverPacket('SENDH5TOPEFFECT', { record: button, param: Number(isWaiting) }));
  }
}

/** Called each second: counts how long the players have been in the game today, as some gifts depend on it. */
export function countPlaySeconds(realm: Realm) {
  for (const character of realm.onlinePlayers) {
    if (!(character instanceof Character)) continue;
    const { scene } = character.savedData;
    if (scene.day !== todayText(realm)) Object.assign(scene, { day: todayText(realm), seconds: 0 });
    scene.seconds += 1;
    updateShiningButtons(realm, character);
  }
}
