import { GOLD_TYPE } from '../../src/defs/enums';
import { refuse } from '../answers';
import { collectAll, hasRoomForAll } from '../items/collecting';
import { needLife } from '../items/handing';
import { numberOf } from '../items/item';
import { amountOf, spend } from '../items/purse';
import { sample } from '../items/sample';
import { choicesAt, colour, FAREWELL, page, type Speaker, speech, textAt } from '../npc/pages';
import { townsmanOf } from '../npc/story';
import { tell } from '../tell';
import type { Ask } from '../world/ask';
import { Character } from '../world/character';
import type { Realm } from '../world/realm';
import { type Desk, desks, type Gift } from './desks.data';

const MINUTE = 60;
/** Height of a line on a page, for items that stand in it. */
const PEN = 16;
const INGOTS = GOLD_TYPE.g_GameGoldNum;

const today = ({ date }: Realm) => new Date(date).toDateString();

/** An NPC who speaks from afar. Choices come back with the player's own id. Refuses when the player is dead. */
export function fromAfar(character: Character, kind: Desk['kind']): Speaker {
  needLife(character);
  return { id: character.id, townsman: townsmanOf(kind) };
}

const isTaken = (realm: Realm, { parts: { scene } }: Character, { name, daily }: Gift) =>
  daily ? scene.taken[name] === today(realm) : name in scene.taken;

/** Why a gift cannot be had now. */
function hindrance(realm: Realm, character: Character, gift: Gift): string | undefined {
  const { taken, day, seconds } = character.parts.scene;
  if (isTaken(realm, character, gift)) return gift.daily ? '明天再来' : '已经有了';
  if (gift.after && !(gift.after in taken)) return `先要${gift.after}`;
  const played = day === today(realm) ? seconds : 0;
  const left = MINUTE * (gift.minutes ?? 0) - played;
  return left > 0 ? `还差${Math.floor(left / MINUTE)}分${left % MINUTE}秒` : undefined;
}

const TOP = 124;
const ROW = 50;

/** A row of the page: the gift's name, its items, and a button to take it or the reason why the player can't. */
function row({ realm, character }: Ask, gift: Gift, index: number): string {
  const y = TOP + ROW * index;
  const line = PEN * (index + 2);
  const things = Object.entries(gift.things).map(([name, count], place) => {
    const shownCount = count > 1 ? count : '';
    const dx = place === 0 ? 150 : 10;
    return `<ITEMSHOW:${numberOf(name)}:${shownCount}:${dx}:${y - line}:3>`;
  });
  const reason = hindrance(realm, character, gift);
  const take = gift.price ? `${gift.price} 元宝` : '领取';
  return [
    textAt(40, y + 12, gift.name, colour.gold),
    reason ? textAt(390, y + 13, reason, colour.sky, 14) : `<FONTEX:${take}:390:${y + 10}:17:3:0/@领取 ${gift.name}>`,
    ...things,
  ].join('');
}

export function showDesk(ask: Ask, { kind, says, gifts = [], offers = [] }: Desk, words = says) {
  const { character } = ask;
  const speaker = fromAfar(character, kind);
  const things = gifts.flatMap((gift) => Object.entries(gift.things));
  const rows = gifts.map((gift, index) => row(ask, gift, index));
  const below = choicesAt([...offers, FAREWELL], gifts.length ? TOP + 8 + ROW * gifts.length : undefined);
  character.send(
    tell('NPCITEMSHOW', { body: things.map(([name, count]) => sample(name, count)) }),
    page(speaker, speech(speaker, words) + below, ...rows),
  );
}

export function takeGift(ask: Ask, name = '') {
  const { realm, character } = ask;
  const desk = Object.values(desks).find(({ gifts }) => gifts?.some((one) => one.name === name)) ?? refuse();
  const gift = desk.gifts?.find((one) => one.name === name) ?? refuse();
  const { price = 0, things } = gift;
  const reason = hindrance(realm, character, gift);
  if (reason) return showDesk(ask, desk, `${gift.name}：${reason}。`);
  if (amountOf(character, INGOTS) < price) return showDesk(ask, desk, '元宝不够。不要紧，站着喝茶不收钱。');
  if (!hasRoomForAll(realm, character, things)) return showDesk(ask, desk, '你的包裹满了。先腾个地方，东西又不会跑。');
  if (price) spend(character, INGOTS, price);
  character.parts.scene.taken[name] = today(realm);
  collectAll(realm, character, things, townsmanOf(desk.kind).name);
  showDesk(ask, desk, '收好了，都在你包裹里。');
}

/** Lets the buttons shine behind which a free gift is waiting. */
function light(realm: Realm, character: Character) {
  for (const { button, gifts } of Object.values(desks)) {
    const isWaiting = gifts?.some((gift) => !gift.price && !hindrance(realm, character, gift)) ?? false;
    if (character.shiningButtons.has(button) === isWaiting) continue;
    if (isWaiting) character.shiningButtons.add(button);
    else character.shiningButtons.delete(button);
    character.send(tell('SENDH5TOPEFFECT', { record: button, param: Number(isWaiting) }));
  }
}

/** Called each second: counts how long the players have been in the game today. */
export function countPlayTime(realm: Realm) {
  for (const character of realm.watchers) {
    if (!(character instanceof Character)) continue;
    const { scene } = character.parts;
    if (scene.day !== today(realm)) Object.assign(scene, { day: today(realm), seconds: 0 });
    scene.seconds += 1;
    light(realm, character);
  }
}
