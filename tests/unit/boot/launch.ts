import { beforeEach, vi } from 'vitest';
import { LoginScene } from '../../../src/boot/login/login-scene';
import { ServerBar } from '../../../src/boot/login/server-bar';
import { SceneCanvas } from '../../../src/boot/scene-canvas';
import { Config } from '../../../src/defs/config';
import { Label } from '../../../src/engine/text/label';
import { director } from '../../../src/engine/tree/director';
import { installFeatures } from '../../../src/install';
import { launchFeatures } from '../../../src/launch-features';
import { setSocketFactory } from '../../../src/net/gate';
import { loginSocket } from '../../../src/net/login-gate';
import { encodePacket, type Message, packet } from '../../../src/net/message';
import { roleSocket } from '../../../src/net/role-gate';
import { FakeSocket, readRequest } from '../net/fake-socket';
import { files, useFakeFiles } from '../res/fake-files';
import { stage, useStage } from '../stage';

const SERVER_LIST = [{ id: 7, serverName: '一区', groupName: '', serverAddr: 'gate', selfId: 3 }];
const SERVER_CONFIGURATION = { id: 7, serverName: '一区', port: 7000, passWord: 'key' };

/** The web service's answers, by the end of the address. Any other address answers 404. */
export const webAnswers = new Map<string, unknown>();

/** Runs the whole launch scene without drawing it. Files load on the test's clock; the test answers for the gates. */
export function useLaunch() {
  useStage();
  useFakeFiles();
  installFeatures(launchFeatures);
  beforeEach(() => {
    setSocketFactory(FakeSocket.make);
    loginSocket.activeClose();
    roleSocket.activeClose();
    for (const socket of FakeSocket.all) socket.simulateClose();
    FakeSocket.all = [];
    webAnswers.clear();
    webAnswers.set('GameList', { data: SERVER_LIST }).set('GameConfig?gameId=7', { data: SERVER_CONFIGURATION });
    vi.stubGlobal('fetch', async (url: string) => {
      const body = webAnswers.get(url.replace('http://web/', ''));
      return body === undefined ? new Response('', { status: 404 }) : Response.json(body);
    });
    files.contents.set('json/serverconfig.txt', 'gamelist=http://web/GameList');
    Object.assign(Config, { g_backToRole: false, cur_game_type: 0, releaseChannel: '', quorlAPP: false, isAlt: false });
    Object.assign(Config, { GAME_IP: '', g_ServerList: [], g_serverconfigtxt: {} });
  });
}

/** Lets answers of the web service arrive, and game time pass. */
export async function runFor(seconds = 0.2) {
  for (let round = 0; round < 4; round++) {
    for (let turn = 0; turn < 20; turn++) await Promise.resolve();
    await new Promise((done) => setImmediate(done));
    stage.run(seconds / 4);
  }
}

export async function openLaunchScene(seconds = 2) {
  director.loadScene('LoginScene');
  await runFor(seconds);
  director.find('Canvas/pref_login/Login/notice')?.removeAllChildren();
}

export const sceneCanvas = () => {
  const scene = director.find('Canvas')?.getComponent(SceneCanvas);
  if (!scene) throw new Error('the launch scene does not run');
  return scene;
};
export const loginView = () => {
  const found = director.find('Canvas/pref_login/Login')?.getComponent(LoginScene);
  if (!found) throw new Error('there is no login view');
  return found;
};

export const serverBar = () => {
  const [found] = loginView().node.findComponents(ServerBar);
  if (!found) throw new Error('there is no server bar');
  return found;
};

/** The text of the notice that is open. */
export const alertText = () => director.find('Canvas/UIBox/alert/content')?.getComponent(Label)?.text;
export async function pressAlertButton(button: 'sure' | 'cancel' = 'sure') {
  const node = director.find(`Canvas/UIBox/alert/${button}`);
  node?.emit('touch-end', { target: node } as never);
  await runFor();
}

/** Messages that the client has sent to the gate that was opened last. */
export const sentMessages = (): Message[] => FakeSocket.last.sent.flatMap((text) => readRequest(text) ?? []);
export const sentMessageIds = () => sentMessages().map(({ ident }) => ident);

export async function answerFromGate(ident: number, fields: Parameters<typeof packet>[1] = {}) {
  FakeSocket.last.onmessage?.({ data: `#${encodePacket(packet(ident, fields))}!` });
  await runFor();
}
