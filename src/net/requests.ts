import { Config } from '../defs/config';
import { CLIENT_BUILD_VERSION_NUMBER } from '../defs/constants';
import { CM } from '../defs/ids';
import { formatRunLogin } from '../defs/provisional/lines';
import { pageStorage } from '../engine/device/storage';
import { isRecord, parseJson } from '../engine/json';
import { type Packet, packet } from './message';
import { EncodeString, encode6Bit } from './sixbit';

/** Low byte of the tag in requests that carry the kind of device in the high byte. */
const DEVICE_KIND_MARK = 24;
const deviceKindTag = () => DEVICE_KIND_MARK + 256 * (Config.g_Termial & 255);

/** Joins the fields of a body; the server splits it at each "/". */
const joinFields = (...values: (string | number)[]) => values.join('/');
/** A request that names the chosen server in its record field. */
const sectionRequest = (ident: number, text: string, { tag = 0 } = {}): Packet =>
  packet(ident, { record: Number(Config.sectionInfo), tag, text });

/** Greets the login gate with the id of the server that was chosen last. */
export function serverVersionCheck(): Packet {
  const chosen = parseJson(pageStorage.get('loginUrl'));
  const serverId = isRecord(chosen) ? Number(chosen['serverId']) : 0;
  return packet(CM.SERVER_VERSION, { record: serverId || 0 });
}

/** Asks for the server list. */
export const sendreqserver = (serverId = ''): Packet =>
  packet(CM.GETSERVERLIST, { record: CLIENT_BUILD_VERSION_NUMBER, text: serverId });

/** Marks the account of a player who logs in with a token. */
export const TOKEN_ACCOUNT_SUFFIX = '@2';
let isTokenLogin = false;

/** Sent with a login and with the choice of a character. */
const LOGIN_TAG = 1;

/**
 * Logs in with a token from the hosting page. If the player still has to enter his password, the next `sendLogin` marks
 * the account as that of a token login.
 */
export function sendLoginToken(token: string): Packet {
  isTokenLogin = true;
  return packet(CM.CM_TEST, { raw: token });
}

/** Logs in with account and password. If a login token was sent before, a suffix marks the account this one time. */
export function sendLogin(account: string, password: string): Packet {
  const accountSuffix = isTokenLogin ? TOKEN_ACCOUNT_SUFFIX : '';
  isTokenLogin = false;
  return packet(CM.IDPASSWORD, { tag: LOGIN_TAG, text: joinFields(account + accountSuffix, password) });
}

/** Hands the host app's login result to the login gate. */
export const WECHATANDQQ = (text: string): Packet => packet(CM.WECHATANDQQ, { tag: LOGIN_TAG, text });

/** Chooses a server after the login. */
export const sendSelectServer = (name: string): Packet => sectionRequest(CM.SELECTSERVER, name);

/** Registers an account: the bytes of `TUserEntry`, then those of `TUserEntryAdd`. */
export const sendNewAccount = (entry: Uint8Array, entryAdd: Uint8Array): Packet => {
  const request = packet(CM.ADDNEWUSER, { tag: deviceKindTag(), series: Config.g_ChannelId, bytes: entry });
  return { ...request, body: request.body + encode6Bit(entryAdd) };
};

/** Asks for the account's characters. `code` comes from the login gate. */
export const sendQueryRole = (uid: string, code: string): Packet => ({
  ...sectionRequest(CM.QUERYCHR, joinFields(uid, code), { tag: deviceKindTag() }),
  series: Config.g_ChannelId,
});

/** All new characters have the same hair. */
const HAIR_STYLE = 1;

/** Creates a character. */
export function sendNewRole(uid: string, name: string, job: number, sex: number): Packet {
  Config.g_tempJob = `${sex}|${job}`; // never read
  // Needed again when the server has created the character.
  Config.g_tempName = name;
  return sectionRequest(CM.NEWCHR, joinFields(uid, name, HAIR_STYLE, job, sex));
}

export const sendDeleteRole = (name: string): Packet => sectionRequest(CM.DELCHR, name);

/** Enters the world with a character. */
export const sendSelectRole = (uid: string, name: string): Packet =>
  sectionRequest(CM.SELCHR, joinFields(uid, name), { tag: LOGIN_TAG });

/** Asks for the deleted characters. */
export const sendQueryDeleteChr = (uid: string): Packet => sectionRequest(CM.QUERYDELCHR, uid);

/** Restores a deleted character. */
export const sendGetBackBeleteChr = (uid: string, name: string): Packet =>
  sectionRequest(CM.GETBACKDELCHR, joinFields(uid, name));

/** Asks for the server's time. */
export const sdCM_SERVERUNIXTIME = (): Packet => packet(CM.SERVERUNIXTIME);

/** Asks for the actors and items in view once more. */
export const refreshviewrange = (): Packet => packet(CM.REFRESHVIEWRANGE);

/** The first line sent to the game gate. It isn't a request: it has no header. */
export const runLogin = (uid: string, name: string, code: string, relink: boolean): string =>
  EncodeString(
    formatRunLogin({ uid, name, code, portKey: Config.port_key, version: CLIENT_BUILD_VERSION_NUMBER, relink }),
  );

/** Sends the script command of a button that the server has defined. */
export const sendQFCMD = (command: string, kind = -3): Packet => packet(CM.GUI, { record: kind, text: command });
