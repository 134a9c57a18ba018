import { applyGameConfig } from '../src/boot/server-config';
import { Config } from '../src/defs/config';
import { SM } from '../src/defs/ids';
import type { GateView } from '../src/net/host';
import { roleGateLogin } from '../src/net/login-answer';
import { loginSocket } from '../src/net/login-gate';
import type { Message } from '../src/net/message';
import { sendLogin, sendNewRole, sendQueryRole, sendSelectRole, sendSelectServer } from '../src/net/requests';
import { roleSocket } from '../src/net/role-gate';
import { send } from '../src/net/send';

export type Answers = Readonly<Record<number, (message: Message) => void>>;

const PASSWORD = '123456';
/** Job and sex of a new character. */
const TAOIST = 2;
const WOMAN = 1;

/** The account and the character that log in. A missing character is created. */
export const visitor = { account: 'test', role: '青云' };

export const login = (password = PASSWORD) => send(sendLogin(visitor.account, password));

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

export const openRoleGate = () => roleSocket.createSocket(Config.GAME_IP, roleGateLogin().port);

/** What the login view does when its player presses the right buttons. */
export const loginAnswers: Answers = {
  [SM.SERVER_VERSION]: () => login(),
  [SM.WEBH5VERSION]: () => login(),
  [SM.PASSOK_SELECTSERVER]: (message) => send(sendSelectServer(message.decodeText().split('/')[0] ?? '')),
  [SM.SELECTSERVER_OK]: (message) => {
    Config.MsgFromLogin = [...message.decodeText().split('/'), 'Test'];
    loginSocket.activeClose(openRoleGate);
  },
};

/** What the role view does: the visitor's character enters the world. If it doesn't exist yet, it is created first. */
export const roleAnswers = (enter: () => void): Answers => ({
  [SM.QUERYCHR]: (message) =>
    send(
      message.decodeText().includes(visitor.role)
        ? sendSelectRole(visitor.account, visitor.role)
        : sendNewRole(visitor.account, visitor.role, TAOIST, WOMAN),
    ),
  [SM.NEWCHR_SUCCESS]: () => send(sendQueryRole(visitor.account, roleGateLogin().code)),
  [SM.STARTPLAY]: (message) => {
    const [ip = '', port = ''] = message.decodeText().split('/');
    Config.g_playerName = visitor.role;
    Config.dataFromRoleScene = { ip, port, code: roleGateLogin().code, name: visitor.role, uid: visitor.account };
    enter();
  },
});

/** Views for the login and the role gate that show nothing. */
export const gateViews = (onLogin: Answers, onRole: Answers, onMessage: (ident: number) => void = () => {}) => {
  const view = (onSvrConnect: () => void, answers: Answers): GateView => ({
    onSvrConnect,
    onMsgFromSvr(message) {
      onMessage(message.ident);
      answers[message.ident]?.(message);
    },
  });
  const loginView = view(() => {}, onLogin);
  const roleView = view(() => send(sendQueryRole(visitor.account, roleGateLogin().code)), onRole);
  return { loginView: () => loginView, roleView: () => roleView };
};
