import { beforeEach, expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { CHAT_TYPE } from '../../../src/defs/enums';
import type { TClientItem } from '../../../src/defs/records/item';
import { EventMgr } from '../../../src/engine/event-bus';
import { Node } from '../../../src/engine/tree/node';
import { addChatLine } from '../../../src/social/chat/chat-lines';
import { readLine } from '../../../src/social/chat/pieces';
import { useStage } from '../stage';

useStage();
beforeEach(() => {
  Config.resetConfig();
  Config.topInfoList = [];
  Config.g_showChatItem = [{ MakeIndex: 7 } as TClientItem];
});

const [RED, BLUE, WHITE, LINK] = ['#ff0000', '#0000ff', '#ffffff', '#fd1313'];

/** Each run with its colour, and with a star when it can be tapped. */
function readRuns(info: string, type: number = CHAT_TYPE.NEARBY) {
  addChatLine({ info, front: 255, bg: 0, type });
  const line = Config.all_chat_data.at(-1);
  const { runs, canvas } = line ? readLine(line, () => null) : { runs: [] };
  return canvas ?? runs.map(({ text, color, tap }) => `${text}${tap ? '*' : ''} ${color}`);
}

test.each([
  ['the name of a speaker can be tapped', '张三[Lv50]:你好', 4, [`张三[Lv50]* ${WHITE}`, `:你好 ${WHITE}`]],
  [
    'ten characters before a colon are not read as a name',
    '一二三四五六七八九十:你好',
    4,
    [`一二三四五六七八九十:你好 ${WHITE}`],
  ],
  [
    'a name before "=>" can be tapped, even a long one',
    '一二三四五六七八九十=> 你好',
    2,
    [`一二三四五六七八九十* ${WHITE}`, `=> 你好 ${WHITE}`],
  ],
  [
    'a colon in the text of a whisper does not end the name',
    '张三=> 8:30见',
    2,
    [`张三* ${WHITE}`, `=> 8:30见 ${WHITE}`],
  ],
  [
    'an announcement of the server has no name to tap',
    '公告:{活动|249}开始',
    0,
    [`公告: ${WHITE}`, `活动 ${WHITE}`, `开始 ${WHITE}`],
  ],
  ['the name of the trainer NPC cannot be tapped', '练功师:来', 4, [`练功师 ${WHITE}`, `:来 ${WHITE}`]],
  ['a whisper that the player has sent has no name to tap', '/张三 8:30见', 2, [`/张三 8:30见 ${WHITE}`]],
  ['a typed "|name" stays plain text', '张三:李四|name', 4, [`张三* ${WHITE}`, `:李四|name ${WHITE}`]],
  ['a line with two colours keeps both', '{甲|249}{乙|251:0}', 0, '\\cff0000\\c甲\\cffff00\\c乙'],
  [
    'the colour of the last piece applies to the whole line',
    '张三:{甲|249}',
    4,
    [`张三 ${RED}`, `: ${RED}`, `甲 ${RED}`],
  ],
  [
    'a line about ingots with two colours shows only its coloured words, without the colours',
    '恭喜{张三|249}获得{100元宝|251}',
    0,
    [` ${WHITE}`, `张三 ${WHITE}`, ` ${WHITE}`, `100元宝 ${WHITE}`],
  ],
  [
    'a place is a link with its name and coordinates',
    '张三:{pos|(120,45)|town|青溪镇}',
    4,
    [`张三* ${WHITE}`, `: ${WHITE}`, `青溪镇(120,45)* ${LINK}`],
  ],
  ['a known item is a coloured link', '张三:看<[木剑\\7]>', 4, [`张三* ${WHITE}`, `:看 ${WHITE}`, `木剑* ${LINK}`]],
  [
    'an unknown item can be tapped but is not coloured',
    '张三:<[木剑\\8]>',
    4,
    [`张三* ${WHITE}`, `: ${WHITE}`, `木剑* ${WHITE}`],
  ],
  [
    'a "<" before a link is text',
    '张三:>_<<[木剑\\7]>',
    4,
    [`张三* ${WHITE}`, `:>_ ${WHITE}`, `< ${WHITE}`, `木剑* ${LINK}`],
  ],
  [
    'unknown tags stay plain text',
    "张三:<b>{x}<img src='x'/>",
    4,
    [`张三* ${WHITE}`, `: ${WHITE}`, `<b> ${WHITE}`, `{x} ${WHITE}`, `<img src='x'/> ${WHITE}`],
  ],
  [
    'brackets that are never closed stay plain text',
    '张三:<<{a',
    4,
    [`张三* ${WHITE}`, `: ${WHITE}`, `< ${WHITE}`, `< ${WHITE}`, `{a ${WHITE}`],
  ],
])('%s', (_case, info, type, runs) => {
  expect(readRuns(info, type)).toEqual(runs);
});

test('on the desktop, every name can be tapped and each piece keeps its colour', () => {
  Config.g_isOnWindows = true;
  expect(readRuns('练功师=>{甲|252}{100元宝|249}', 0)).toEqual([
    `练功师* ${WHITE}`,
    `=> ${WHITE}`,
    `甲 ${BLUE}`,
    `100元宝 ${RED}`,
  ]);
});

test.each([
  ['(!)张三:救命', '张三'],
  ['(!)张[Lv5]:救命', '张'],
  ['组队：张三:来', '张三'],
  ['张三[Lv50]:你好', '张三'],
])('a tap on the name in "%s" selects the player %s', (info, name) => {
  const names: string[] = [];
  EventMgr.addEventListener('GET_CHAT_NAME', (one) => names.push(one), {});
  addChatLine({ info, front: 255, bg: 0, type: 4 });
  const [line] = Config.all_chat_data;
  if (line) readLine(line, () => null).runs[0]?.tap?.(new Node());
  expect(names).toEqual([name]);
});
