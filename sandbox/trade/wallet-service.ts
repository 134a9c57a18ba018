import { randomBytes, randomInt } from 'node:crypto';
import { isPasswordCorrect, saltAndHash } from '../password';

/** An owner of tokens. He is known by his telephone number. */
interface WalletOwner {
  secret: string;
  tokens: number;
}

/**
 * Data of the wallet, a web service that keeps tokens for their owners. Players can buy tokens with ore from the game. The
 * service isn't part of the game, but is saved with it. Of the `total` tokens, `pool` are for sale.
 */
export const freshWallet = () => ({ owners: {} as Record<string, WalletOwner>, total: 100_000, pool: 50_000 });
export type Wallet = ReturnType<typeof freshWallet>;

const sessions = new WeakMap<Wallet, Map<string, string>>();
/** The codes that were sent to phones, by telephone number. */
const phoneCodes = new Map<string, string>();

const MAX_ENTRIES = 1000;
/** Adds an entry, and deletes the oldest one if there are too many: otherwise the list would only grow. */
function addLimited(entries: Map<string, string>, key: string, value: string) {
  entries.delete(key);
  entries.set(key, value);
  for (const oldest of entries.keys()) if (entries.size > MAX_ENTRIES) entries.delete(oldest);
}

/** Telephone numbers of the owners who are logged in to the wallet, by session token. */
const walletSessions = (wallet: Wallet) => {
  const phoneByToken = sessions.get(wallet) ?? new Map<string, string>();
  sessions.set(wallet, phoneByToken);
  return phoneByToken;
};

export interface HttpReply {
  status: number;
  body: object;
}
const success = (body: object = {}): HttpReply => ({ status: 200, body });
const failure = (text: string): HttpReply => ({ status: 400, body: { msg: text, message: text } });

const ownerWithPhone = ({ owners }: Wallet, phone: string) =>
  Object.hasOwn(owners, phone) ? owners[phone] : undefined;

/** Logs the owner with this telephone number in to the wallet. His next requests carry the token. */
function createSession(wallet: Wallet, phone: string) {
  const token = randomBytes(24).toString('base64');
  addLimited(walletSessions(wallet), token, phone);
  return { userId: Object.keys(wallet.owners).indexOf(phone) + 1, token };
}

const isPhoneCode = (phone: string, code: string) => code !== '' && phoneCodes.get(phone) === code;

type ServiceHandler = (wallet: Wallet, body: Form, token: string) => HttpReply;

type Form = Readonly<Record<string, unknown>>;
const asForm = (value: unknown): Form => (typeof value === 'object' && value !== null ? (value as Form) : {});
/** An object written as JSON; anything else counts as an empty one. */
export function parseForm(json: string): Form {
  try {
    return asForm(JSON.parse(json));
  } catch {
    return {};
  }
}
const asText = (value: unknown) => (typeof value === 'string' ? value : '');

/** No phone gets a message here: the code is printed on the console of the servers. */
const sendCode: ServiceHandler = (_wallet, body) => {
  const phone = asText(body['phone']);
  if (!/^\d{1,20}$/.test(phone)) return failure('手机号码格式错误！');
  const code = `${randomInt(100_000, 1_000_000)}`;
  addLimited(phoneCodes, phone, code);
  console.log(`wallet: the code for ${phone} is ${code}`);
  return success();
};

/** Logs an owner in by his password, or registers a new one, who has received a code on his phone. */
const registerOrLogIn: ServiceHandler = (wallet, { object }) => {
  const form = asForm(object);
  const phone = asText(form['mobile']);
  const password = asText(form['passWord']);
  const code = asText(form['msgcode']);
  const owner = ownerWithPhone(wallet, phone);
  if (!('msgcode' in form)) {
    const isOwner = owner && isPasswordCorrect(owner.secret, password);
    return isOwner ? success({ result: createSession(wallet, phone) }) : failure('登录失败，账号或密码错误');
  }
  if (!isPhoneCode(phone, code)) return failure('验证码错误');
  if (owner) return failure('该手机号码已注册');
  wallet.owners[phone] = { secret: saltAndHash(password), tokens: 0 };
  return success({ result: createSession(wallet, phone) });
};

/**
 * Requests to the wallet, a web service that keeps tokens for their owners, by path. The client sends passwords to the
 * address of the service itself, without a path.
 */
const serviceHandlers = new Map<string, ServiceHandler>([
  ['/api/user/v1.0/smsCode', sendCode],
  ['', registerOrLogIn],
  [
    '/api/user/v1.0/newLogin',
    (wallet, body) => {
      const phone = asText(body['phone']);
      const mayEnter = isPhoneCode(phone, asText(body['code'])) && ownerWithPhone(wallet, phone);
      return mayEnter ? success({ data: createSession(wallet, phone) }) : failure('登录失败');
    },
  ],
  [
    '/api/outSideCall/v2.0/getCrystalDetail',
    (wallet, _body, token) => {
      const owner = ownerWithToken(wallet, token);
      return owner ? success({ data: { crystalTotal: owner.tokens } }) : failure('登录失败，请重新登录');
    },
  ],
]);

/** The owner who is logged in with a session token. */
export const ownerWithToken = (wallet: Wallet, token: string) =>
  ownerWithPhone(wallet, walletSessions(wallet).get(token) ?? '');

/** Answers a request to the web service; undefined for an address that it does not have. */
export const answerWallet = (wallet: Wallet, path: string, body: string, token: string): HttpReply | undefined =>
  serviceHandlers.get(path)?.(wallet, parseForm(body), token);
