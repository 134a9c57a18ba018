// Notices, drop-down lists and progress bars. `uiTools` opens them from the console and the tests.
import { Config } from '../src/defs/config';
import { SM } from '../src/defs/ids';
import { loadFont } from '../src/engine/text/font';
import { Component } from '../src/engine/tree/component';
import { director } from '../src/engine/tree/director';
import { layout } from '../src/engine/tree/layout';
import { prefab, prefabs } from '../src/engine/tree/prefab';
import { installFeatures } from '../src/install';
import { GameMessage } from '../src/net/dispatcher';
import { Message, packet } from '../src/net/message';
import * as npc from '../src/npc/index';
import * as res from '../src/res/index';
import { resourcesMgr } from '../src/res/loading/resources-mgr';
import { worldView } from '../src/res/world-view';
import { MainScene } from '../src/scene/main-scene';
import { handlerAlert } from '../src/ui/alert';
import * as ui from '../src/ui/index';
import { ComBoBox, comBoBox } from '../src/ui/kit/com-bo-box';
import { LoginSceneProgressBar, loginSceneProgressBar } from '../src/ui/login-scene-progress-bar';
import { startApp } from './page';

class UiToolsScene extends Component {
  protected override onLoad() {
    Config.CurScene = { node: this.node };
    this.node.addComponent(MainScene);
    // Rising messages are shown only while the player has an actor. This page has none, so any node must do.
    worldView.ownActor = () => this.node;
  }
}
const scene = prefab(
  'UiToolsScene',
  layout({
    name: 'Canvas',
    size: [1136, 600],
    image: { image: 'LoginScene/login2.png', fixedSize: true },
    children: [{ name: 'UIBox', size: [1136, 600], edge: { left: 0, right: 0, top: 0, bottom: 0 } }],
  }),
  UiToolsScene,
);

const fonts = `${resourcesMgr.httpUrl}fonts/`;
await Promise.all([loadFont('UiSans', `${fonts}ui.woff2`), loadFont('UiTitle', `${fonts}title.woff2`)]).catch(
  console.warn,
);
await startApp();
prefabs.add([scene]);
installFeatures([res, ui, npc]);

const uiTools = {
  handlerAlert,
  /** Handles a message as if the server had sent it. */
  receiveMessage(name: keyof typeof SM, text: string, { record = 0, param = 0, tag = 0, series = 0 } = {}) {
    const ident = SM[name];
    GameMessage.onhandlmsg(new Message(ident, record, param, tag, series, packet(ident, { text }).body));
  },
  openDropDown(items: string[], x: number, y: number) {
    const list = director.find('Canvas/UIBox')?.addChild(comBoBox.instantiate());
    list?.setPosition(x, y);
    list?.getComponent(ComBoBox)?.upDataView({ choices: items, width: 130 }, console.log);
  },
  showLoadingBar(stage: string, ratio: number) {
    const bar = director.find('Canvas/UIBox')?.addChild(loginSceneProgressBar.instantiate());
    bar?.setPosition(0, -250);
    bar?.getComponent(LoginSceneProgressBar)?.handleProgress(stage, ratio);
  },
};
export type UiTools = typeof uiTools;
director.loadScene('UiToolsScene', () => Object.assign(window, { uiTools }));
