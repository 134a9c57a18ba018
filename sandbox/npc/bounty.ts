import { _MAKELONG } from '../../src/net/words';
import { refuse } from '../answers';
import { type MonsterKind, monsters } from '../data/cast';
import { dialogPictures } from '../data/dialog-pictures';
import { makeItem } from '../items/bag';
import { giveGifts, hasSpaceForAll } from '../items/bag-stacks';
import { itemRecord } from '../items/item';
import { serverPacket } from '../server-packet';
import type { Character } from '../world/character';
import { monsterStats, spawnAreas } from '../world/monsters.data';
import type { WorldRequest } from '../world/request';
import { colour, DIALOG_PACK, dialogPage, SCREEN_CENTRE, textMarkup } from './pages';
import { guidePlayerTo } from './story';
import type { DialogNpc } from './townspeople';

/** Rewards, and how many monsters the player must have killed for each. */
const rewards = [
  { requiredKills: 5, item: '小红药', count: 10 },
  { requiredKills: 20, item: '大红药', count: 3 },
  { requiredKills: 50, item: '红宝戒指', count: 1 },
  { requiredKills: 100, item: '金阳露', count: 5 },
] as const;

/** What the client fills the window with, by the number in `series`. */
const WIDGET_LIST = 1;
const WIDGET_BUTTONS = 0;
/** Bits that tell how the window behaves. */
const FLAG_CLOSE_BUTTON = 0x100;
const FLAG_MOVABLE = 1;
/** The upper right corner of the window. */
const CLOSE_BUTTON_POSITION = '606/38';
const GOLD_COLOUR = '#ffd36b';
const PALE_COLOUR = '#f2dcae';
/** Ids of the rewards on the list start here. */
const FIRST_REWARD_ID = 100;

const pictureId = (name: keyof typeof dialogPictures) => dialogPictures[name];
const positionFields = (x: number, y: number) => ({ param: x & 0xffff, tag: y & 0xffff });

/** Opens the window of the herald, an NPC who rewards players for killing monsters. It looks like a scroll. */
const openBountyWindow = (character: Character) =>
  character.send(
    serverPacket('OPENBIGMERCHANTBIGDLG', {
      param: pictureId('scroll'),
      tag: SCREEN_CENTRE,
      series: FLAG_CLOSE_BUTTON | FLAG_MOVABLE,
      body: `${CLOSE_BUTTON_POSITION}/${DIALOG_PACK}`,
    }),
  );

/** Puts a title and a list or buttons (`widget`) into the herald's window, also when it is open already. */
function fillBountyWindow(
  character: Character,
  talker: DialogNpc,
  title: string,
  widget: Parameters<typeof serverPacket<'OPENNEWGUI'>>[1],
) {
  character.send(serverPacket('OPENNEWGUI', widget), dialogPage(talker, textMarkup(40, 44, title, colour.gold, 15)));
}

/** Describes a row of the list: a reward, the progress towards it, and the button that fetches it. */
function rewardRow(character: Character, { requiredKills, count }: (typeof rewards)[number], index: number) {
  const { npc } = character.savedData;
  const isFetched = npc.fetched.includes(index);
  const isReached = npc.hunted >= requiredKills;
  const percent = Math.min(100, Math.floor((100 * npc.hunted) / requiredKills));
  const buttonX = 500;
  const button = {
    file: DIALOG_PACK,
    imageID: pictureId('button'),
    pressFile: DIALOG_PACK,
    pressImageID: pictureId('buttonDown'),
    x: buttonX,
    y: 0,
    value: `@fetch ${index}`,
    redDot: true,
  };
  const captionSize = 16;
  let caption = '未达成';
  if (isReached) caption = '领取';
  if (isFetched) caption = '已领取';
  return {
    state: index,
    font: [
      { content: `猎魔 ${requiredKills} 只`, color: GOLD_COLOUR, size: 17, x: 90, y: 14 },
      {
        content: `${Math.min(npc.hunted, requiredKills)}/${requiredKills}`,
        color: PALE_COLOUR,
        size: 14,
        x: 330,
        y: -14,
      },
      {
        content: caption,
        color: isReached ? GOLD_COLOUR : PALE_COLOUR,
        size: captionSize,
        x: buttonX - (caption.length * captionSize) / 2,
        y: 0,
      },
    ],
    image: isReached && !isFetched ? [button] : [],
    progress: [
      {
        bgFile: DIALOG_PACK,
        bgID: pictureId('track'),
        proImageFile: DIALOG_PACK,
        proImageID: pictureId('fill'),
        rate: percent,
        x: 180,
        y: -14,
      },
    ],
    itemShow: [
      {
        itemID: FIRST_REWARD_ID + index,
        count,
        countSize: 13,
        countColor: '#ffffff',
        countX: 16,
        countY: -16,
        x: 44,
        y: 0,
      },
    ],
  };
}

/** Opens the herald's window with the rewards for killing monsters. */
export function showBountyPage(request: WorldRequest, talker: DialogNpc) {
  openBountyWindow(request.character);
  showRewards(request, talker);
}

/** Lists the rewards for killing monsters, and how far the player still is from each. */
function showRewards(
  { realm, character }: WorldRequest,
  talker: DialogNpc,
  title = `你已猎魔 ${character.savedData.npc.hunted} 只`,
) {
  const rewardItems = rewards.map(({ item, count }, index) => ({
    ...itemRecord(makeItem(realm, item, count)),
    MakeIndex: FIRST_REWARD_ID + index,
  }));
  // The rows of the list name the items only by their ids, so the client needs their records first.
  character.send(serverPacket('NEWGUIITEMSHOW', { body: rewardItems }));
  const items = rewards.map((reward, index) => rewardRow(character, reward, index));
  const widthAndHeight = _MAKELONG(570, 290);
  fillBountyWindow(character, talker, title, {
    record: widthAndHeight,
    series: WIDGET_LIST,
    ...positionFields(0, -20),
    body: JSON.stringify({ items }),
  });
}

/** Hands out a reward, once. */
export function fetchReward(request: WorldRequest, talker: DialogNpc, rewardIndex: string) {
  const { realm, character } = request;
  const { npc } = character.savedData;
  const index = Number(rewardIndex);
  const reward = rewards[index] ?? refuse();
  if (npc.hunted < reward.requiredKills) refuse();
  if (npc.fetched.includes(index)) return showRewards(request, talker, '这份赏赐你已经领过了');
  const itemCounts = { [reward.item]: reward.count };
  if (!hasSpaceForAll(realm, character, itemCounts))
    return showRewards(request, talker, '你的包裹满了，腾个地方再来领');
  npc.fetched.push(index);
  giveGifts(realm, character, itemCounts, talker.townsman.name);
  showRewards(request, talker);
}

/** Called at each kill. Every monster that strikes back counts for the rewards. */
export function countHunt(character: Character, kind: MonsterKind) {
  if (monsterStats[kind]?.power) character.savedData.npc.hunted += 1;
}

const wantedKinds: readonly MonsterKind[] = ['boar', 'wolf', 'snake', 'spider', 'skeleton', 'chief'];

/** Shows a button for each wanted monster, and the details of the chosen one. */
export function showWantedPage({ character }: WorldRequest, talker: DialogNpc, requestedKind: string) {
  if (!requestedKind) openBountyWindow(character);
  const chosen = wantedKinds.find((kind) => kind === requestedKind) ?? 'boar';
  const { level = 1, hp = 0, maxGold = 0, drops = [] } = monsterStats[chosen] ?? {};
  const spawnArea = spawnAreas.find(({ kind }) => kind === chosen);
  const dropNames = drops.slice(0, 3).map(([item]) => item);
  const text = (content: string, x: number, y: number, color = PALE_COLOUR, fontSize = 15) => ({
    content,
    color,
    fontSize,
    x,
    y,
    visible: 1,
  });
  const layout = {
    LeftItems: {
      bgID: DIALOG_PACK,
      bgFile: pictureId('tab'),
      selectID: DIALOG_PACK,
      selectFile: pictureId('tabOn'),
      font: wantedKinds.map((kind) => ({
        text: monsters[kind].name,
        fontSize: 16,
        color: GOLD_COLOUR,
        value: `@wanted ${kind}`,
      })),
    },
    leftInfo: { x: -210, y: -20, w: 140, h: 280 },
    bottomInfo: { x: 80, y: -20, w: 380, h: 280 },
    bottomItems: {
      datas: [
        { font: [text(`${monsters[chosen].name}　${level} 级`, 190, 0, GOLD_COLOUR, 20)] },
        { font: [text(`生命 ${hp}`, 95, 0), text(`赏金至多 ${maxGold}`, 285, 0)] },
        { font: [text(`身上常有 ${dropNames.join('、')}`, 190, 0)] },
        {
          font: [text(`出没于 ${spawnArea?.map.name ?? '不明'}`, 95, 0), text('前往', 285, 0, GOLD_COLOUR, 17)],
          image: [
            { file: DIALOG_PACK, imageID: pictureId('button'), x: 285, y: 0, value: `@seek ${chosen}`, visible: 1 },
          ],
        },
      ],
    },
  };
  fillBountyWindow(character, talker, '悬赏通缉', {
    series: WIDGET_BUTTONS,
    ...positionFields(0, 0),
    body: JSON.stringify(layout),
  });
}

/** Closes the window and has the player walk to where the wanted monsters live. */
export function guideToMonster({ character }: WorldRequest, talker: DialogNpc, wantedKind: string) {
  const spawnArea = spawnAreas.find(({ kind }) => kind === wantedKind) ?? refuse();
  character.send(serverPacket('CLOSEBIGMERCHANTBIGDLG', { record: talker.id }));
  guidePlayerTo(character, spawnArea);
}
