import { refuse } from '../answers';
import { type MonsterKind, monsters } from '../data/cast';
import { dialogPictures } from '../data/dialog-pictures';
import { collectAll, hasRoomForAll } from '../items/collecting';
import { makeItem } from '../items/handing';
import { itemRecord } from '../items/item';
import { tell } from '../tell';
import type { Ask } from '../world/ask';
import type { Character } from '../world/character';
import { homes, natures } from '../world/monsters.data';
import { colour, DIALOG, MIDDLE, page } from './pages';
import { leadTo } from './story';
import type { Talker } from './townspeople';

/** Rewards, and how many monsters the player must have killed for each. */
const rewards = [
  { hunted: 5, item: '小红药', count: 10 },
  { hunted: 20, item: '大红药', count: 3 },
  { hunted: 50, item: '红宝戒指', count: 1 },
  { hunted: 100, item: '金阳露', count: 5 },
] as const;

const LIST = 1;
const BUTTONS = 0;
const WITH_CLOSE = 0x100;
const MOVES = 1;
/** Where the close button stands: in the upper right corner. */
const CLOSE = '606/38';
const GOLD = '#ffd36b';
const PALE = '#f2dcae';
/** Ids of the rewards on the list start here. */
const SHOWN = 100;

const picture = (name: keyof typeof dialogPictures) => dialogPictures[name];
const place = (x: number, y: number) => ({ param: x & 0xffff, tag: y & 0xffff });

/** Opens the herald's own window. */
const openBoard = (character: Character) =>
  character.send(
    tell('OPENBIGMERCHANTBIGDLG', {
      param: picture('scroll'),
      tag: MIDDLE,
      series: WITH_CLOSE | MOVES,
      body: `${CLOSE}/${DIALOG}`,
    }),
  );

/** Fills the herald's window, also when it is open already. */
function showBoard(
  character: Character,
  talker: Talker,
  title: string,
  widget: Parameters<typeof tell<'OPENNEWGUI'>>[1],
) {
  character.send(tell('OPENNEWGUI', widget), page(talker, `<FONTEX:${title}:40:44:15:0:0:${colour.gold}>`));
}

function row(character: Character, { hunted, count }: (typeof rewards)[number], index: number) {
  const { npc } = character.parts;
  const isFetched = npc.fetched.includes(index);
  const isReached = npc.hunted >= hunted;
  const rate = Math.min(100, Math.floor((100 * npc.hunted) / hunted));
  const buttonX = 500;
  const button = {
    file: DIALOG,
    imageID: picture('button'),
    pressFile: DIALOG,
    pressImageID: picture('buttonDown'),
    x: buttonX,
    y: 0,
    value: `@fetch ${index}`,
    redDot: true,
  };
  let caption = '未达成';
  if (isReached) caption = '领取';
  if (isFetched) caption = '已领取';
  return {
    state: index,
    font: [
      { content: `猎魔 ${hunted} 只`, color: GOLD, size: 17, x: 90, y: 14 },
      { content: `${Math.min(npc.hunted, hunted)}/${hunted}`, color: PALE, size: 14, x: 330, y: -14 },
      { content: caption, color: isReached ? GOLD : PALE, size: 16, x: buttonX - 24, y: 0 },
    ],
    image: isReached && !isFetched ? [button] : [],
    progress: [
      {
        bgFile: DIALOG,
        bgID: picture('track'),
        proImageFile: DIALOG,
        proImageID: picture('fill'),
        rate,
        x: 180,
        y: -14,
      },
    ],
    itemShow: [
      { itemID: SHOWN + index, count, countSize: 13, countColor: '#ffffff', countX: 16, countY: -16, x: 44, y: 0 },
    ],
  };
}

export function showBounty(ask: Ask, talker: Talker) {
  openBoard(ask.character);
  fillBounty(ask, talker);
}

function fillBounty({ realm, character }: Ask, talker: Talker, title = `你已猎魔 ${character.parts.npc.hunted} 只`) {
  const shown = rewards.map(({ item, count }, index) => ({
    ...itemRecord(makeItem(realm, item, count)),
    MakeIndex: SHOWN + index,
  }));
  character.send(tell('NEWGUIITEMSHOW', { body: shown }));
  const items = rewards.map((reward, index) => row(character, reward, index));
  const size = 570 | (290 << 16);
  showBoard(character, talker, title, {
    record: size,
    series: LIST,
    ...place(0, -20),
    body: JSON.stringify({ items }),
  });
}

/** Hands out a reward, once. */
export function fetchReward(ask: Ask, talker: Talker, what: string) {
  const { realm, character } = ask;
  const { npc } = character.parts;
  const index = Number(what);
  const reward = rewards[index] ?? refuse();
  if (npc.hunted < reward.hunted) refuse();
  if (npc.fetched.includes(index)) return fillBounty(ask, talker, '这份赏赐你已经领过了');
  const things = { [reward.item]: reward.count };
  if (!hasRoomForAll(realm, character, things)) return fillBounty(ask, talker, '你的包裹满了，腾个地方再来领');
  npc.fetched.push(index);
  collectAll(realm, character, things, talker.townsman.name);
  fillBounty(ask, talker);
}

/** Every monster that strikes back counts. */
export function noteHunt(character: Character, kind: MonsterKind) {
  if (natures[kind]?.power) character.parts.npc.hunted += 1;
}

const wanted: readonly MonsterKind[] = ['boar', 'wolf', 'snake', 'spider', 'skeleton', 'chief'];

/** Shows a button for each wanted monster, and the details of the chosen one. */
export function showWanted({ character }: Ask, talker: Talker, what: string) {
  if (!what) openBoard(character);
  const chosen = wanted.find((kind) => kind === what) ?? 'boar';
  const { level = 1, hp = 0, gold = 0, drops = [] } = natures[chosen] ?? {};
  const home = homes.find(({ kind }) => kind === chosen);
  const spoils = drops.slice(0, 3).map(([item]) => item);
  const text = (content: string, x: number, y: number, color = PALE, fontSize = 15) => ({
    content,
    color,
    fontSize,
    x,
    y,
    visible: 1,
  });
  const layout = {
    LeftItems: {
      bgID: DIALOG,
      bgFile: picture('tab'),
      selectID: DIALOG,
      selectFile: picture('tabOn'),
      font: wanted.map((kind) => ({ text: monsters[kind].name, fontSize: 16, color: GOLD, value: `@wanted ${kind}` })),
    },
    leftInfo: { x: -210, y: -20, w: 140, h: 280 },
    bottomInfo: { x: 80, y: -20, w: 380, h: 280 },
    bottomItems: {
      datas: [
        { font: [text(`${monsters[chosen].name}　${level} 级`, 190, 0, GOLD, 20)] },
        { font: [text(`生命 ${hp}`, 95, 0), text(`赏金至多 ${gold}`, 285, 0)] },
        { font: [text(`身上常有 ${spoils.join('、')}`, 190, 0)] },
        {
          font: [text(`出没于 ${home?.map.name ?? '不明'}`, 95, 0), text('前往', 285, 0, GOLD, 17)],
          image: [{ file: DIALOG, imageID: picture('button'), x: 285, y: 0, value: `@seek ${chosen}`, visible: 1 }],
        },
      ],
    },
  };
  showBoard(character, talker, '悬赏通缉', { series: BUTTONS, ...place(0, 0), body: JSON.stringify(layout) });
}

export function seek({ character }: Ask, talker: Talker, what: string) {
  const home = homes.find(({ kind }) => kind === what) ?? refuse();
  character.send(tell('CLOSEBIGMERCHANTBIGDLG', { record: talker.id }));
  leadTo(character, home);
}
