import { START_ARCHIVE_PATH } from '../art/archive';
import { monsters } from '../data/cast';
import { maps } from '../data/maps';
import { GOLD_NAME } from '../items/ground-item';
import { itemKinds } from '../items/item-kinds';
import { itemDescriptions } from '../items/item-texts.data';
import { townspeople } from '../npc/townspeople.data';
import type { Ports } from '../sandbox';
import { skillTexts } from './skill-texts.data';

/** A text file. The client would take a line end after the last line for another, empty value. */
const joinLines = (...textLines: string[]) => textLines.join('\r\n');
/** A text file with one name in each line. */
const wordLines = (wordList: string) => joinLines(...wordList.trim().split(/\s+/));

/** Without this file the client can't start: it names the address of the server list. */
const serverConfigText = ({ http }: Ports) =>
  joinLines(
    'ip=127.0.0.1',
    'port=7000',
    `gamelist=http://127.0.0.1:${http}/GameList`,
    // The currencies for which a player can sell at his stall: gold, ingots and diamonds.
    'currencyShowList=1,0,1,0,0,1,0,0,0',
    // The format of the sounds.
    'sLimitFormat=mp3',
    'useOldMap=0',
    'npcBubbleTip=1',
    // The client compares an item with the one that its player wears.
    'boItemCompare=1',
    // All servers are open to every account.
    'AllserverStates=1',
    `archive=${START_ARCHIVE_PATH}`,
  );

/** Categories of the pick-up list: the client's name for each, and the `StdMode` of its items. */
const pickUpCategories = Object.entries({
  武器类: [5, 6, 68, 69],
  衣服类: [10, 11, 66, 67],
  首饰类: [19, 20, 21, 22, 23, 24, 26, 75, 76, 77, 79, 80, 81, 82],
  饰品类: [15, 16, 27, 28, 29, 30, 48, 51, 52, 53, 54, 62, 63, 64, 65, 78, 84, 85, 86, 87, 88, 89, 178],
  药品类: [0, 1],
});
const pickUpCategoryOf = (stdMode: number) =>
  pickUpCategories.find(([, modes]) => modes.includes(stdMode))?.[0] ?? '其它类';
/** The flags after the name: shown on the ground, two that the client ignores, picked up by automatic play. */
const pickUpRow = (category: string, name: string) => `${category} ${name} 1 1 1 1`;
/** All kinds of items that can lie on the ground. The player chooses in this list which ones he sees and picks up. */
const pickUpList = joinLines(
  pickUpRow('其它类', GOLD_NAME),
  ...Array.from(itemKinds.values(), ({ Name, StdMode }) => pickUpRow(pickUpCategoryOf(StdMode), Name)),
);

/** All monsters, with a 1 for those that automatic fighting leaves alone: the guards. */
const monsterFilterList = joinLines(
  ...Object.entries(monsters).map(([kind, { name }]) => `${name} ${kind === 'guard' ? 1 : 0}`),
);

/**
 * Labels of the maps: white for NPCs, yellow for exits. Colours are written as "$bbggrr". Each label is there twice, for
 * the small map and the large one.
 */
const mapLabels = joinLines(
  ';地图,坐标x,坐标y,文字,颜色,标记',
  ...[0, 1].flatMap((flag) => [
    ...townspeople.map(({ map, x, y, occupation }) => [map.name, x, y, occupation, '$FFFFFF', flag].join(',')),
    ...maps.flatMap(({ name, doors }) =>
      // The name stands where players come out of the door, so that a tap on it leads there. Rocks surround the door
      // itself.
      doors.map(({ to }) => {
        const targetName = maps.find(({ file }) => file === to.file)?.name;
        return [targetName, to.x, to.y, name, '$00FFFF', flag].join(',');
      }),
    ),
  ]),
);

/** Text files that the client reads at its start, by path. */
export const textFiles = (ports: Ports): [path: string, text: string][] => [
  ['data/json/version.txt', joinLines('1.0.0', '20200818')],
  ['json/serverconfig.txt', serverConfigText(ports)],
  ['data/json/unpackitem.txt', joinLines(';药品用完时自动打开的药包', '小红药:小红药包', '小蓝药:小蓝药包')],
  ['json/firstname.txt', wordLines('慕容 欧阳 上官 司马 诸葛 南宫 东方 西门 令狐 公孙 独孤 夏侯 皇甫 轩辕 端木 百里')],
  ['json/lastname.txt', wordLines('长风 天行 无忌 若兰 青云 流云 惊鸿 逐月 听雨 凌霄 破军 问天 寒星 如雪 晓峰 飞扬')],
  // Words that the client leaves out of the account names that it makes up.
  ['json/register.txt', wordLines('admin game test root')],
  ['data/json/mapdesc.txt', mapLabels],
  // The client asks for this file, but doesn't use it.
  ['json/customFun.txt', joinLines('')],
  ['json/chargelist.txt', joinLines('充值', `http://127.0.0.1:${ports.http}/pay.html`)],
  ['pay.html', '<!doctype html><meta charset="utf-8"><title>充值</title><p>这里无需充值。</p>'],
  ['json/skilldesc.txt', joinLines(...Object.entries(skillTexts).map(([name, text]) => `${name}：${text}`))],
  ['data/json/itemdesc.txt', joinLines(...Object.entries(itemDescriptions).map(([name, text]) => `${name}=${text}`))],
  ['data/json/filteitemlist.txt', pickUpList],
  ['data/json/filtemonsterlist.txt', monsterFilterList],
  // Skills could look different at higher levels. Here none does: the only line is a comment.
  ['json/skillClass.txt', joinLines(';效果号的等级变化', '')],
];
