import { beforeEach } from 'vitest';
import { Config } from '../../../src/defs/config';
import { CM } from '../../../src/defs/ids';
import { Button } from '../../../src/engine/controls/button';
import { VirtualList } from '../../../src/engine/controls/virtual-list';
import { EventMgr } from '../../../src/engine/event-bus';
import { Label } from '../../../src/engine/text/label';
import { Node } from '../../../src/engine/tree/node';
import { prefabs } from '../../../src/engine/tree/prefab';
import { handlers, listen as listenForGuild, windows } from '../../../src/guild/index';
import { GameMessage } from '../../../src/net/dispatcher';
import { MainScene } from '../../../src/scene/main-scene';
import { currencyHandlers } from '../../../src/scene/net/hud-handlers';
import { alertPrefab } from '../../../src/ui/alert';
import { windowRegistry } from '../../../src/ui/windows';
import { useBelongings } from '../items/belongings';
import { enterWorld } from '../items/own-world';
import { Visitor } from '../sandbox/visitor';
import { stage } from '../stage';

GameMessage.add(...handlers, ...windows.flatMap((row) => (row.handlers ? [row.handlers] : [])), currencyHandlers);
windowRegistry.add(windows);
prefabs.add([alertPrefab]);

const MIN_MEMBER_LEVEL = 40;

/** The client with its guild windows, as on the real screen. */
export function useGuild() {
  useBelongings();
  beforeEach(() => {
    stage.canvas.addChild(new Node('UIMain'));
    stage.canvas.addChild(new Node('UIBox')).addChild(new Node('dragLayer'));
    stage.canvas.addComponent(MainScene);
    listenForGuild();
    EventMgr.addEventListener('show_log', ([{ txt }]) => loggedLines.push(txt), loggedLines);
    loggedLines.length = 0;
  });
}

/** Red lines of the game log. */
export const loggedLines: string[] = [];

/** A node of a window. Each name of the path can lie at any depth below the one before. */
export function findNode(path: string): Node {
  let node = stage.canvas.child('UIBox');
  for (const name of path.split('/')) node = node?.descendant(name) ?? null;
  if (!node) throw new Error(`no ${path}`);
  return node;
}

/** Closes the open notice and returns its text. */
export function readNotice() {
  stage.run(0.1);
  const alert = stage.canvas.child('UIBox')?.child('alert');
  const text = alert?.descendant('content')?.getComponent(Label)?.text;
  alert?.destroy();
  return text;
}

/** The client plays 青云, who is rich enough to found a guild. Others come as visitors to the same world. */
export function enterGuildWorld() {
  const own = enterWorld('guild');
  own.world.carryOutOrders({ give: { gold: 50_000, items: { 聚义旗: 2 } } });
  own.exchange();
  const settle = () => {
    for (let turn = 0; turn < 4; turn++) own.exchange();
  };
  const visitor = (name: string) => new Visitor(own.world, { name, job: 1, sex: 1, level: 50 });
  return {
    ...own,
    settle,
    /** Presses a button, then waits for all answers. */
    press(path: string) {
      const button = findNode(path).ensureComponent(Button);
      if (!button.interactable) throw new Error(`${path} is disabled`);
      button.onClick?.();
      settle();
    },
    /** Taps a row of a list. */
    pick(path: string, index: number) {
      const list = findNode(path).ensureComponent(VirtualList);
      list.onSelect?.({ node: list.node }, index);
    },
    visitor,
    /** Another player, who has founded a guild. */
    rival(name: string, guild: string) {
      const founder = visitor(name);
      own.world.carryOutOrders({ give: { account: name, gold: 20_000, items: { 聚义旗: 1 } } });
      founder.ask(CM.GUILNEWCREATE, { param: MIN_MEMBER_LEVEL, text: `${guild}\u0001公告` });
      return founder;
    },
    /** The texts of each row in view. */
    rows: (path: string) =>
      findNode(path)
        .ensureComponent(VirtualList)
        .content.children.map((row) =>
          row
            .findComponents(Label)
            .filter(({ node }) => node.activeInHierarchy)
            .map(({ text }) => text),
        ),
    /** Founds a guild as the client would. */
    found(name: string, text = '公告') {
      own.ask(CM.GUILNEWCREATE, { param: MIN_MEMBER_LEVEL, text: `${name}\u0001${text}` });
      settle();
      return readNotice();
    },
  };
}

export const isOpen = (name: 'GuildWin' | 'GuildWorldWin') => Config.MainScene?.isOpen(name);
