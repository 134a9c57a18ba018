import { beforeAll, beforeEach, expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { CHAT_TYPE } from '../../../src/defs/enums';
import { CM } from '../../../src/defs/ids';
import { Button } from '../../../src/engine/controls/button';
import { input } from '../../../src/engine/controls/input';
import { appEvents } from '../../../src/engine/device/app-events';
import { EventMgr } from '../../../src/engine/event-bus';
import { RichText } from '../../../src/engine/text/rich-text';
import { Component } from '../../../src/engine/tree/component';
import { Node } from '../../../src/engine/tree/node';
import { GameMessage } from '../../../src/net/dispatcher';
import type { Gate } from '../../../src/net/gate';
import { recordEcho } from '../../../src/net/in-flight';
import { sendmessage } from '../../../src/net/send';
import { frameMgr } from '../../../src/res/animation/frame-mgr';
import { MainScene } from '../../../src/scene/main-scene';
import { ChatWin } from '../../../src/social/chat/chat-win';
import { MainChatItem, mainChatItem } from '../../../src/social/chat/main-chat-item';
import { MainChatPCItem, mainChatPCItem } from '../../../src/social/chat/main-chat-pc-item';
import { chatTabs } from '../../../src/social/chat/tabs';
import { handlers, listen, windows } from '../../../src/social/index';
import { windowRegistry } from '../../../src/ui/windows';
import { speechHandlers } from '../../../src/world/net/speech-handlers';
import { connection, sentRequests, useBelongings } from '../items/belongings';
import { enterWorld, itemsIn } from '../items/own-world';
import { tap } from '../scene/touches';
import { stage } from '../stage';

useBelongings();

class FrameUpdater extends Component {
  protected override update() {
    frameMgr.update();
  }
}

beforeAll(() => {
  windowRegistry.add(windows);
  GameMessage.add(speechHandlers, ...handlers);
});
beforeEach(() => {
  frameMgr.clear();
  Config.topInfoList = [];
  stage.canvas.addChild(new Node('UIBox')).setSize(1136, 600);
  stage.canvas.addComponent(MainScene);
  stage.canvas.addComponent(FrameUpdater);
  listen();
});

const addHud = () => stage.canvas.addChild(mainChatItem.instantiate()).ensureComponent(MainChatItem);
const addDesktop = () => {
  Config.g_isOnWindows = true;
  return stage.canvas.addChild(mainChatPCItem.instantiate()).ensureComponent(MainChatPCItem);
};
const wholeChat = () => Config.MainScene?.instanceOfMem('ChatWin')?.getComponent(ChatWin) as ChatWin;
const addChatLine = (info: string, type: number = CHAT_TYPE.NEARBY, seconds?: number) =>
  EventMgr.raiseEvent('NEW_CHAT_MSG', [{ info, front: 255, bg: 0, type }, ...(seconds ? [seconds] : [])] as never);
const addNumberedLines = (from: number, to: number) => {
  for (let i = from; i <= to; i++) addChatLine(`${i}`);
};
const textsIn = (node: Node) => node.findComponents(RichText).map(({ text }) => text);
const visibleLines = ({ chatScrollView }: MainChatItem | ChatWin | MainChatPCItem) => textsIn(chatScrollView.content);
const takeSentTexts = () => sentRequests.splice(0).map((message) => message.decodeText());

test('the small chat adds new lines one at a time and keeps only the latest ones', () => {
  const pane = addHud();
  addNumberedLines(1, 3);
  stage.run(15 / 59);
  expect(visibleLines(pane)).toHaveLength(1);
  addNumberedLines(4, 30);
  stage.run(6);
  expect(visibleLines(pane)).toEqual(['20', '21', '22', '23', '24', '25', '26', '27', '28', '29', '30']);
  addChatLine('会议', CHAT_TYPE.GUILD);
  for (const name of ['hanghui', 'public']) {
    pane.onClickChanel({ name } as Node);
    stage.run(1);
    expect(visibleLines(pane)).toEqual(name === 'public' ? expect.objectContaining({ length: 10 }) : ['会议']);
  }
});

test.each([
  ['touch', 10],
  ['touch, cleared screen', 10],
  ['desktop', 22],
] as const)('the latest lines that arrived while the chat was hidden appear when it is shown: %s', (kind, most) => {
  const pane = kind === 'desktop' ? addDesktop() : addHud();
  const look = (on: boolean) => {
    if (kind === 'touch, cleared screen') pane.node.active = on;
    else appEvents.emit(on ? 'show' : 'hide');
  };
  look(false);
  addNumberedLines(1, 25);
  stage.run(1);
  expect(visibleLines(pane)).toEqual([]);
  look(true);
  stage.run(5);
  expect(visibleLines(pane)).toEqual(Array.from({ length: most }, (_, i) => `${26 - most + i}`));
});

test('pinned lines stay at the top of the chat until their time is over', () => {
  const pane = addHud();
  addChatLine('甲', CHAT_TYPE.TEAM, 3);
  addChatLine('乙', CHAT_TYPE.TEAM, 6);
  const top = () => [pane.topScrollView.node.active, textsIn(pane.topScrollView.content)];
  stage.run(1);
  expect(top()).toEqual([true, ['甲', '乙']]);
  stage.run(3);
  expect(top()).toEqual([true, ['乙']]);
  stage.run(4);
  expect(top()).toEqual([false, []]);
  expect(visibleLines(pane)).toEqual([]);
  addChatLine('甲', CHAT_TYPE.TEAM, 3);
  expect(Config.all_chat_data.map(({ isTopInfo }) => isTopInfo)).toEqual([false, false, true]);
});

test.each([
  ['touch', addHud],
  ['desktop', addDesktop],
])('at most three pinned lines are visible, the latest ones: %s', (_kind, add) => {
  const { node, content } = add().topScrollView;
  const seen = [...'甲乙丙丁'].map((word) => {
    addChatLine(word, CHAT_TYPE.TEAM, 60);
    stage.run(1);
    const isWhole = ({ y, height }: Node) => content.y + y <= node.top && content.y + y - height >= node.bottom;
    return content.children.filter(isWhole).flatMap(textsIn).join('');
  });
  expect(seen).toEqual(['甲', '甲乙', '甲乙丙', '乙丙丁']);
});

test.each([
  ['touch', addHud, [false, true, true]],
  ['desktop', addDesktop, [true, true, true]],
])('a long pinned line is wrapped only on a phone, and only without a name or a face: %s', (_kind, add, isOneRow) => {
  const { content, node } = add().topScrollView;
  const words = '今晚停机维护'.repeat(20);
  for (const info of [`公告:${words}`, `张三:${words}`, `公告:${words}<img src='${Config.g_face_list[0]}'/>`])
    addChatLine(info, CHAT_TYPE.TEAM, 60);
  stage.run(1);
  expect(content.children.map(({ width }) => width > node.width)).toEqual(isOneRow);
});

test('a pinned line that is taller than its area is shown from its beginning', () => {
  const { content, node } = addHud().topScrollView;
  for (const info of ['甲', `公告:${'今晚停机维护'.repeat(40)}`]) {
    addChatLine(info, CHAT_TYPE.TEAM, 60);
    stage.run(1);
  }
  const tallLine = content.children[1];
  expect(tallLine?.height).toBeGreaterThan(node.height);
  expect(content.y + (tallLine?.y ?? 0)).toBeCloseTo(node.top);
});

test('a tap on a pinned line opens the whole chat', () => {
  const { topScrollView } = addHud();
  addChatLine('甲', CHAT_TYPE.TEAM, 60);
  stage.run(1);
  tap(topScrollView.node);
  stage.run(0.5);
  expect(wholeChat().bgNode.x).toBe(0);
});

test('a tap on a name opens the private chat with this player, and no line appears twice', () => {
  addHud();
  const chat = wholeChat();
  addChatLine('张三=> 你好', CHAT_TYPE.PRIVATE);
  addNumberedLines(1, 3);
  EventMgr.raiseEvent('GET_CHAT_NAME', '张三');
  stage.run(2);
  expect([chat.bgNode.x, visibleLines(chat), chat.input.inputEditBox.text]).toEqual([0, ['张三=> 你好'], '/张三 ']);
  chat.tabBarButton.selectedIndex = 0;
  addChatLine('4');
  stage.run(2);
  expect(visibleLines(chat)).toEqual(['张三=> 你好', '1', '2', '3', '4']);
  EventMgr.raiseEvent('HIDE_CHAT_WIN');
  stage.run(0.5);
  expect([chat.bgNode.active, chat.maskNode.active]).toEqual([false, false]);
});

test('the client keeps only the latest 153 chat lines', () => {
  addNumberedLines(1, 160);
  expect([Config.all_chat_data.length, Config.all_chat_data[0]?.args?.info]).toEqual([153, '8']);
});

test.each([
  [0, '你好', '你好'],
  [3, '你好', '!你好'],
  [3, 'hi!there', 'hi!there'],
  [4, '你好', '!~你好'],
  [5, '小心!!', '!!小心!!'],
  [5, '!!来', '!!来'],
  [6, '张三 a/b', '/张三 a/b'],
  [6, '/张三 你好', '/张三 你好'],
  [0, '/张三 你好', '/张三 你好'],
  [4, '@骑马 ', '@骑马 '],
])('on tab %i, "%s" is sent as "%s"', (tab, typed, line) => {
  Config.g_CMDlist = [{ sCmd: '@骑马', sCaption: '骑马' }];
  addHud();
  const { tabBarButton, input } = wholeChat();
  tabBarButton.selectedIndex = tab;
  input.setText(typed);
  input.onSendChat();
  expect([takeSentTexts(), input.inputEditBox.text]).toEqual([[line], '']);
  // The client adds only an own whisper itself. The server sends all other lines back.
  expect(Config.all_chat_data.map(({ args }) => args?.info)).toEqual(line.startsWith('/') ? [line] : []);
});

test('a chat message that cannot be sent stays in the input box', () => {
  addHud();
  const { input } = wholeChat();
  input.setText('/张三 你好');
  connection.isOpen = false;
  input.onSendChat();
  expect([Config.all_chat_data, input.inputEditBox.text]).toEqual([[], '/张三 你好']);
});

test('the item that the player taps is the one shown in the chat', () => {
  const { exchange } = enterWorld('show');
  addHud();
  const { input } = wholeChat();
  input.onClickitem();
  const item = itemsIn(Config.g_BagItemsList)[1];
  input.items.onSelect?.({ node: stage.canvas }, 1);
  input.onSendChat();
  exchange();
  expect(Config.g_showChatItem.map(({ MakeIndex }) => MakeIndex)).toEqual([item?.MakeIndex]);
});

test('a tap on the item in his own whisper shows the player its card', () => {
  enterWorld('show');
  const pane = addHud();
  const { input } = wholeChat();
  const [item] = itemsIn(Config.g_BagItemsList);
  const shownItems: unknown[] = [];
  EventMgr.addEventListener('OPEN_NEW_ITEM_INFO', ([shownItem]) => shownItems.push(shownItem), shownItems);
  input.setText('/张三 ');
  input.onClickitem();
  input.items.onSelect?.({ node: stage.canvas }, 0);
  input.onSendChat();
  stage.run(1);
  const [line] = pane.chatScrollView.content.findComponents(RichText).slice(-1);
  for (const { node } of line?.node.findComponents(Button) ?? []) tap(node);
  expect(shownItems).toEqual([item]);
});

test('a whisper to a blocked player and a picture without a receiver are not sent', () => {
  Config.G_Friend_HMD_List = ['李四'];
  addHud();
  const { tabBarButton, input } = wholeChat();
  EventMgr.raiseEvent('HIDE_CHAT_WIN');
  const photo = 'IMG:HTTPS://pictures.example/1.png';
  input.setText('/李四 你好');
  input.onSendChat();
  tabBarButton.selectedIndex = 6;
  EventMgr.raiseEvent('onGetPhotoURL', [photo]);
  input.setText('/张三 看');
  EventMgr.raiseEvent('onGetPhotoURL', [photo]);
  expect(takeSentTexts()).toEqual([`/张三 ${photo}`]);
});

test('in the desktop chat, a tapped name becomes the receiver, and Enter begins or sends a message', () => {
  const pane = addDesktop();
  const { input: typing, channelLabel, topScrollView } = pane;
  const state = () => [channelLabel.text, typing.inputEditBox.text, typing.inputEditBox.isFocused];
  EventMgr.raiseEvent('GET_CHAT_NAME', '张三');
  expect(state()).toEqual(['私 聊', '/张三 ', false]);
  EventMgr.raiseEvent('SHOW_CHAT_DLG', { name: '/李四 ', is: true });
  expect(state()).toEqual(['公 共', '/李四 ', true]);
  typing.setText('你好');
  typing.inputEditBox.handleEnter();
  // The player has focused the box himself, so it keeps the focus.
  expect([takeSentTexts(), ...state()]).toEqual([['你好'], '公 共', '', true]);
  typing.inputEditBox.blur();
  input.emit('key-down', { code: 'Enter' } as KeyboardEvent);
  expect(state()[2]).toBe(true);
  typing.inputEditBox.handleEnter();
  expect([takeSentTexts(), state()[2]]).toEqual([[], false]);

  addChatLine('甲', CHAT_TYPE.TEAM, 2);
  addChatLine('乙', CHAT_TYPE.TEAM, 9);
  stage.run(1);
  expect(topScrollView.node.active).toBe(true);
  stage.run(2);
  expect(topScrollView.node.active).toBe(false);
});

test.each(['guild', 'team', 'private'])(
  'if a message in the channel "%s" reaches nobody, the player is told so in this channel',
  (name) => {
    const { ask } = enterWorld('speech');
    const { prefix, type } = chatTabs.find((tab) => tab.name === name) ?? chatTabs[0];
    Config.all_chat_data = [];
    ask(CM.SAY, { text: `${prefix}某人 在吗` });
    expect(Config.all_chat_data.map((line) => line.type)).toEqual([type]);
  },
);

test.each(['touch', 'desktop'])(
  'the large chat shows the longest message in full, and cuts a line that is too tall: %s',
  (kind) => {
    const hud = kind === 'desktop' ? addDesktop() : addHud();
    const pane = kind === 'desktop' ? hud : wholeChat();
    if (kind === 'touch') {
      EventMgr.raiseEvent('HIDE_CHAT_WIN');
      stage.run(0.5);
    }
    const isCut = (info: string) => {
      addChatLine(info);
      stage.run(1);
      const text = pane.chatScrollView.content.children.at(-1)?.findComponents(RichText)[0];
      if (!text) throw new Error('nothing was said');
      const { height } = text.node;
      text.setup({ maxLines: Infinity });
      return height < text.node.height;
    };
    expect([isCut(`六个字的名字:${'测'.repeat(200)}`), isCut('一\n'.repeat(100))]).toEqual([false, true]);
  },
);

test('a new line does not take the chat away from under a finger that scrolls back to older lines', () => {
  const { chatScrollView } = addDesktop();
  const say = (text: string) => {
    addChatLine(text);
    stage.run(1);
  };
  const distanceToLatest = () => chatScrollView.maxOffset.y - chatScrollView.offset.y;
  for (let i = 0; i < 5; i++) say('测'.repeat(200));
  const { x, y } = chatScrollView.node.worldPosition;
  input.down(1, x, y);
  input.move(1, x, y - 60);
  say('新');
  expect(distanceToLatest()).toBeGreaterThan(50);
  input.up(1, x, y - 60);
  say('新');
  expect(distanceToLatest()).toBe(0);
});

test('after a lost connection, the chat says which whispers may not have arrived', () => {
  addHud();
  const { input } = wholeChat();
  const whisper = (text: string) => {
    input.setText(text);
    input.onSendChat();
    stage.run(1);
  };
  /** Confirms that the server has read everything sent before. */
  const echo = () => {
    recordEcho(stage.clock.monotonic());
    stage.run(1);
  };
  const comeBack = () => sendmessage.useGate(sendmessage.clsocket as Gate, 'game_gate_relink');
  whisper('/张三 在吗');
  echo();
  whisper('/张三 来');
  comeBack();
  echo();
  whisper('/张三 快');
  for (let logins = 0; logins < 2; logins++) EventMgr.raiseEvent('ENTERS_ANEW');
  comeBack();
  // The next character isn't told of them.
  whisper('/张三 再见');
  for (const event of ['LEAVES_WORLD', 'ENTERS_ANEW'] as const) EventMgr.raiseEvent(event);
  const lost = (text: string) => [`/张三 ${text}`, `/张三 （网络中断，可能没有送达） ${text}`];
  expect(Config.all_chat_data.map(({ args }) => args?.info)).toEqual([
    '/张三 在吗',
    ...lost('来'),
    ...lost('快'),
    '/张三 再见',
  ]);
});
