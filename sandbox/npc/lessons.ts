import type { WorldRequest } from '../world/request';
import { animationMarkup, choicesMarkup, colour, dialogPage, type Speaker, speechPage, textMarkup } from './pages';
import type { DialogNpc } from './townspeople';
import type { DialogChoice } from './townspeople.data';

/** Returns a function that colours words of a page. */
const colouredBy = (colourIndex: number) => (text: string) => `<${text}/FCOLOR=${colourIndex}>`;
const goldText = colouredBy(colour.gold);
const greenText = colouredBy(colour.green);

const EMPTY_LINE = ' ';

/** Lessons for new players, by topic, in the markup of a page. */
const lessonsByTopic: Readonly<Record<string, readonly string[]>> = {
  走路: [
    `${goldText('点击地面')}，人物就会走过去；左下角的${goldText('摇杆')}也能走。`,
    ' ',
    `点一下右上角的${greenText('小地图')}，再点远处，人物会自己找路。`,
    ' ',
    `左边的<任务/AUTOCOLOR=${colour.gold},${colour.green},${colour.sky}>一栏，点一下就带你去要去的地方。`,
  ],
  打斗: [
    `${goldText('双击怪物')}就会上前攻击；也可以点一下选中它，再按右下角的大按钮。`,
    ' ',
    `血少了先<喝药|${colour.green}#小红药补血^${colour.sky}#小蓝药补魔{FCOLOR=${colour.gold}}/>，药品放在下方的快捷栏里。`,
    ' ',
    `道士施法要用${goldText('护身符')}和${goldText('药粉')}，用完了去药铺找药师买。`,
    ' ',
    `打不过就往<镇子里/SCOLOR=${colour.green}>跑，城里没有怪物敢追进来。`,
  ],
  收拾: [
    `地上的东西，走过去就会${goldText('捡起来')}。`,
    ' ',
    `打开${goldText('背包')}，点一下要穿的东西，再点“装备”。`,
    ' ',
    `用不上的东西可以${greenText('卖给商人')}，或者存进${greenText('仓库')}。`,
  ],
};
const topicChoices = Object.keys(lessonsByTopic).map((topic): DialogChoice => [`怎样${topic}`, `@lesson ${topic}`]);

/** A line of large, bold letters at the top of a page. */
const headingMarkup = (text: string) => `<FONT:${text}:0:4:20:1:0:${colour.gold}>`;

/** Explains a topic, or asks for one. */
export function showLesson({ character }: WorldRequest, talker: Speaker, topic: string) {
  const lesson = lessonsByTopic[topic];
  if (!lesson)
    return character.send(speechPage(talker, '江湖规矩三件事：走得到，打得过，带得走。先听哪一件？', topicChoices));
  const otherTopics = topicChoices.filter(([, command]) => !command.endsWith(topic));
  character.send(
    dialogPage(
      talker,
      headingMarkup(`怎样${topic}`),
      EMPTY_LINE,
      ...lesson,
      choicesMarkup([...otherTopics, ['明白了', '@exit']], 232),
    ),
  );
}

/** Lines that players have left for those who come after them. */
const boardLines = ['愿你在青溪镇遇到好人。'];
const MAX_BOARD_LINES = 4;
const MAX_MESSAGE_LENGTH = 24;

/** Adds a player's line to the board, and shows him the board. */
export function writeOnBoard({ character }: WorldRequest, talker: DialogNpc, text: string) {
  // Markup in a line would change the page of every later reader.
  const safeText = text.replace(/[^\p{L}\p{N}，。！？、]/gu, '').slice(0, MAX_MESSAGE_LENGTH);
  if (safeText) boardLines.unshift(`${character.name}：${safeText}`);
  boardLines.length = Math.min(boardLines.length, MAX_BOARD_LINES);
  const lines = boardLines.map((line, row) =>
    textMarkup(60, 100 + 30 * row, line, row ? colour.white : colour.gold, 15),
  );
  character.send(
    dialogPage(
      talker,
      headingMarkup('后来人的留言'),
      lines.join(''),
      animationMarkup('sparks', 360, -30),
      choicesMarkup([['写得真好', '@exit']], 270),
    ),
  );
}
