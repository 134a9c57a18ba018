import type { Ask } from '../world/ask';
import { answer, choicesAt, colour, film, page, type Speaker } from './pages';
import type { Talker } from './townspeople';
import type { Offer } from './townspeople.data';

const written = (index: number) => (words: string) => `<${words}/FCOLOR=${index}>`;
const gold = written(colour.gold);
const green = written(colour.green);

/** Lessons for new players, by topic, in the markup of a page. */
const lessons: Readonly<Record<string, readonly string[]>> = {
  走路: [
    `${gold('点击地面')}，人物就会走过去；左下角的${gold('摇杆')}也能走。`,
    ' ',
    `点一下右上角的${green('小地图')}，再点远处，人物会自己找路。`,
    ' ',
    `左边的<任务/AUTOCOLOR=${colour.gold},${colour.green},${colour.sky}>一栏，点一下就带你去要去的地方。`,
  ],
  打斗: [
    `${gold('双击怪物')}就会上前攻击；也可以点一下选中它，再按右下角的大按钮。`,
    ' ',
    `血少了先<喝药|${colour.green}#小红药补血^${colour.sky}#小蓝药补魔{FCOLOR=${colour.gold}}/>，药品放在下方的快捷栏里。`,
    ' ',
    `道士施法要用${gold('护身符')}和${gold('药粉')}，用完了去药铺找药师买。`,
    ' ',
    `打不过就往<镇子里/SCOLOR=${colour.green}>跑，城里没有怪物敢追进来。`,
  ],
  收拾: [
    `地上的东西，走过去就会${gold('捡起来')}。`,
    ' ',
    `打开${gold('背包')}，点一下要穿的东西，再点“装备”。`,
    ' ',
    `用不上的东西可以${green('卖给商人')}，或者存进${green('仓库')}。`,
  ],
};
const topics = Object.keys(lessons).map((topic): Offer => [`怎样${topic}`, `@lesson ${topic}`]);

export function teach({ character }: Ask, talker: Speaker, topic: string) {
  const lesson = lessons[topic];
  if (!lesson) return character.send(answer(talker, '江湖规矩三件事：走得到，打得过，带得走。先听哪一件？', topics));
  const others = topics.filter(([, command]) => !command.endsWith(topic));
  character.send(
    page(
      talker,
      `<FONT:怎样${topic}:0:4:20:1:0:${colour.gold}>`,
      ' ',
      ...lesson,
      choicesAt([...others, ['明白了', '@exit']], 232),
    ),
  );
}

/** Lines that players have left for those who come after them. */
const board = ['愿你在青溪镇遇到好人。'];
const LONGEST_BOARD = 4;

export function leaveWords({ character }: Ask, talker: Talker, words: string) {
  // Markup in a line would change the page of every later reader.
  const plain = words.replace(/[^\p{L}\p{N}，。！？、]/gu, '').slice(0, 24);
  if (plain) board.unshift(`${character.name}：${plain}`);
  board.length = Math.min(board.length, LONGEST_BOARD);
  const lines = board.map(
    (line, row) => `<FONTEX:${line}:60:${100 + 30 * row}:15:0:0:${row ? colour.white : colour.gold}>`,
  );
  character.send(
    page(
      talker,
      `<FONT:后来人的留言:0:4:20:1:0:${colour.gold}>`,
      lines.join(''),
      film('sparks', 360, -30),
      choicesAt([['写得真好', '@exit']], 270),
    ),
  );
}
