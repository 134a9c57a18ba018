import { applyGameConfig } from '../src/boot/server-config';
import { Config } from '../src/defs/config';
import { SM } from '../src/defs/ids';
import type { GateView } from '../src/net/host';
import { roleGateCredentials } from '../src/net/login-answer';
import { loginSocket } from '../src/net/login-gate';
import type { Message } from '../src/net/message';
import { sendLogin, sendNewRole, sendQueryRole, sendSelectRole, sendSelectServer } from '../src/net/requests';
import { roleSocket } from '../src/net/role-gate';
import { send } from '../src/net/send';

export type MessageHandlers = Readonly<Record<number, (message: Message) => void>>;

const PASSWORD = '123456';
/** Job and sex of a new character. */
const TAOIST = 2;
const WOMAN = 1;

/** The account and the character that log in. A missing character is created. */
export const player = { account: 'test', role: '青云' };

export const sendLoginRequest = (password = PASSWORD) => send(sendLogin(player.account, password));

/** Finds out where the gates are, as the login view does when a server is chosen. */
export async function chooseServer(url: string) {
  const [server] = (await (await fetch(`${url}GameList`)).json()).data;
  const { data: config } = await (await fetch(`${url}GameConfig?gameId=${server.id}`)).json();
  applyGameConfig({ ...config, serverAddr: server.serverAddr }, url);
  Config.sectionInfo = server.selfId;
  // The player's settings start from the web configuration.
  Config.g_serverconfigtxt['gamelist'] = 'GameList';
  Config.g_relogname = 'Test';
  Config.g_relogpsw = PASSWORD;
}

export const openRoleGate = () => roleSocket.createSocket(Config.GAME_IP, roleGateCredentials().port);

/** What the login view does when its player presses the right buttons. */
export const loginHandlers: MessageHandlers = {
  [SM.SERVER_VERSION]: () => sendLoginRequest(),
  [SM.WEBH5VERSION]: () => sendLoginRequest(),
  [SM.PASSOK_SELECTSERVER]: (message) => send(sendSelectServer(message.decodeText().split('/')[0] ?? '')),
  [SM.SELECTSERVER_OK]: (message) => {
    Config.MsgFromLogin = [...message.decodeText().split('/'), 'Test'];
    loginSocket.activeClose(openRoleGate);
  },
};

/** What the role view does: the player's character enters the world. If it doesn't exist yet, it is created first. */
export const createRoleHandlers = (enterWorld: () => void): MessageHandlers => ({
  [SM.QUERYCHR]: (message) =>
    send(
      message.decodeText().includes(player.role)
        ? sendSelectRole(player.account, player.role)
        : sendNewRole(player.account, player.role, TAOIST, WOMAN),
    ),
  [SM.NEWCHR_SUCCESS]: () => send(sendQueryRole(player.account, roleGateCredentials().code)),
  [SM.STARTPLAY]: (message) => {
    const [ip = '', port = ''] = message.decodeText().split('/');
    Config.g_playerName = player.role;
    Config.dataFromRoleScene = { ip, port, code: roleGateCredentials().code, name: player.role, uid: player.account };
    enterWorld();
  },
});

/** Views for the login and the role gate that show nothing and only handle messages. `onMessage` is told of each one. */
export const createGateViews = (
  loginMessageHandlers: MessageHandlers,
  roleMessageHandlers: MessageHandlers,
  onMessage: (ident: number) => void = () => {},
) => {
  const createView = (onSvrConnect: () => void, handlers: MessageHandlers): GateView => ({
    onSvrConnect,
    onMsgFromSvr(message) {
      onMessage(message.ident);
      handlers[message.ident]?.(message);
    },
  });
  const loginView = createView(() => {}, loginMessageHandlers);
  const roleView = createView(
    () => send(sendQueryRole(player.account, roleGateCredentials().code)),
    roleMessageHandlers,
  );
  return { loginView: () => loginView, roleView: () => roleView };
};
