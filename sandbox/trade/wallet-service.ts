import { randomBytes, randomInt } from 'node:crypto';
import { isPassword, secretOf } from '../secret';

/** An owner of tokens. He is known by his telephone number. */
interface Owner {
  secret: string;
  tokens: number;
}

/** Data of the wallet's web service. It isn't part of the game, but is saved with it. */
export const freshWallet = () => ({ owners: {} as Record<string, Owner>, total: 100_000, pool: 50_000 });
export type Wallet = ReturnType<typeof freshWallet>;

/** Telephone numbers of the owners who are logged in, by session token; and the codes that were sent to phones. */
const sessions = new WeakMap<Wallet, Map<string, string>>();
const codes = new Map<string, string>();

/** Most entries that are remembered. The oldest ones are deleted first. */
const MOST = 1000;
function remember(known: Map<string, string>, key: string, value: string) {
  known.delete(key);
  known.set(key, value);
  for (const oldest of known.keys()) if (known.size > MOST) known.delete(oldest);
}

const sessionsOf = (wallet: Wallet) => {
  const known = sessions.get(wallet) ?? new Map<string, string>();
  sessions.set(wallet, known);
  return known;
};

export interface Reply {
  status: number;
  body: object;
}
const done = (body: object = {}): Reply => ({ status: 200, body });
const refused = (text: string): Reply => ({ status: 400, body: { msg: text, message: text } });

const ownerOf = ({ owners }: Wallet, phone: string) => (Object.hasOwn(owners, phone) ? owners[phone] : undefined);

function logIn(wallet: Wallet, phone: string) {
  const token = randomBytes(24).toString('base64');
  remember(sessionsOf(wallet), token, phone);
  return { userId: Object.keys(wallet.owners).indexOf(phone) + 1, token };
}

const isCode = (phone: string, code: string) => code !== '' && codes.get(phone) === code;

type Service = (wallet: Wallet, body: Form, token: string) => Reply;

type Form = Readonly<Record<string, unknown>>;
const formOf = (value: unknown): Form => (typeof value === 'object' && value !== null ? (value as Form) : {});
/** An object written as JSON; anything else counts as an empty one. */
export function readForm(json: string): Form {
  try {
    return formOf(JSON.parse(json));
  } catch {
    return {};
  }
}
const text = (value: unknown) => (typeof value === 'string' ? value : '');

/** No phone gets a message here: the code is printed on the console of the servers. */
const sendCode: Service = (_wallet, body) => {
  const phone = text(body['phone']);
  if (!/^\d{1,20}$/.test(phone)) return refused('手机号码格式错误！');
  const code = `${randomInt(100_000, 1_000_000)}`;
  remember(codes, phone, code);
  console.log(`wallet: the code for ${phone} is ${code}`);
  return done();
};

const registerOrLogIn: Service = (wallet, { object }) => {
  const form = formOf(object);
  const phone = text(form['mobile']);
  const password = text(form['passWord']);
  const code = text(form['msgcode']);
  const owner = ownerOf(wallet, phone);
  if (!('msgcode' in form)) {
    const isOwner = owner && isPassword(owner.secret, password);
    return isOwner ? done({ result: logIn(wallet, phone) }) : refused('登录失败，账号或密码错误');
  }
  if (!isCode(phone, code)) return refused('验证码错误');
  if (owner) return refused('该手机号码已注册');
  wallet.owners[phone] = { secret: secretOf(password), tokens: 0 };
  return done({ result: logIn(wallet, phone) });
};

const services = new Map<string, Service>([
  ['/api/user/v1.0/smsCode', sendCode],
  ['', registerOrLogIn],
  [
    '/api/user/v1.0/newLogin',
    (wallet, body) => {
      const phone = text(body['phone']);
      const mayEnter = isCode(phone, text(body['code'])) && ownerOf(wallet, phone);
      return mayEnter ? done({ data: logIn(wallet, phone) }) : refused('登录失败');
    },
  ],
  [
    '/api/outSideCall/v2.0/getCrystalDetail',
    (wallet, _body, token) => {
      const owner = ownerBy(wallet, token);
      return owner ? done({ data: { crystalTotal: owner.tokens } }) : refused('登录失败，请重新登录');
    },
  ],
]);

/** The owner who is logged in with a session token. */
export const ownerBy = (wallet: Wallet, token: string) => ownerOf(wallet, sessionsOf(wallet).get(token) ?? '');

/** Answers a request to the web service; undefined for an address that it does not have. */
export const answerWallet = (wallet: Wallet, path: string, body: string, token: string): Reply | undefined =>
  services.get(path)?.(wallet, readForm(body), token);
