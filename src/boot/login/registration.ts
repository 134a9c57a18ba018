import { Config } from '../../defs/config';
import { TUserEntry, TUserEntryAdd } from '../../defs/records/account';
import type { Packet } from '../../net/message';
import { sendNewAccount } from '../../net/requests';
import { settings } from '../settings';

export interface NewAccount {
  username: string;
  password: string;
  birthday: string;
  question1: string;
  answer1: string;
  question2: string;
  answer2: string;
}

/** Accepts "year/month/day". Every month may have 31 days. */
export function checkBirthday(text: string) {
  const numbers = text.split('/').map((part) => Number.parseInt(part, 10));
  const [year = 0, month = 0, day = 0] = numbers;
  const isDayOfYear = month >= 1 && month <= 12 && day >= 1 && day <= 31;
  return numbers.length === 3 && year > 1890 && year <= 2101 && isDayOfYear;
}

/** Returns the message to the player about the first mistake in a form. Undefined if there is none. */
export function findFormError(form: NewAccount & { confirmpassword: string }) {
  const { username, password, confirmpassword, birthday, question1, answer1, question2, answer2 } = form;
  const checks: [isWrong: boolean, message: string][] = [
    [username === '', '登录名不能为空'],
    [/[\u4e00-\u9fa5]/.test(username), '用户名不能包含中文'],
    [username.length < 4, '账号必须大于或等于4个字符'],
    [password === '', '密码不能为空'],
    [password.includes(' '), '密码不能包含空格字符'],
    [confirmpassword === '', '确认密码不能为空'],
    [password !== confirmpassword, '两次密码输入不一致！'],
    [password.length < 4, '密码长度必须大于等于4个字符'],
    [!checkBirthday(birthday), '生日格式错误，请重新填写。'],
    [question1 === '', '问题一不能为空'],
    [question2 === '', '问题二不能为空'],
    [answer1 === '', '答案一不能为空'],
    [answer2 === '', '答案二不能为空'],
    [question1 === question2, '问题一和问题二不能相同'],
  ];
  const [, message] = checks.find(([isWrong]) => isWrong) ?? [];
  return message;
}

/** Returns a random number below `limit`, every one as likely as the others. */
function randomBelow(limit: number): number {
  const [randomByte = 0] = crypto.getRandomValues(new Uint8Array(1));
  // The highest values of the byte are not used: they would make small results more likely.
  return randomByte < 256 - (256 % limit) ? randomByte % limit : randomBelow(limit);
}

const fourRandomOf = (characters: string) =>
  Array.from({ length: 4 }, () => characters[randomBelow(characters.length)]).join('');

/** Four random letters. */
export const randLetter = () => fourRandomOf('abcdefghijklmnopqrstuvwxyz');
/** Four random digits. */
export const randNum = () => fourRandomOf('0123456789');

/** A random account name: four letters and four digits, without the words that are forbidden in such names. */
export function randAccount(): string {
  const account = randLetter() + randNum();
  return Config.g_register?.some((word) => word !== '' && account.includes(word)) ? randAccount() : account;
}

/** A random account, for players who don't want to choose a name and a password. */
export function createQuickAccount(): NewAccount {
  const [question1, question2] = settings.quickQuestions;
  const randomSecret = () => randLetter() + randNum();
  return {
    username: randAccount(),
    password: randomSecret(),
    birthday: settings.quickBirthday,
    question1,
    answer1: randomSecret(),
    question2,
    answer2: randomSecret(),
  };
}

/** Bytes of each text field in the records of a new account. */
const FIELD_BYTES = 20;

/** Creates the request for a new account. The form doesn't ask for an e-mail address: all accounts get the same one. */
export function createRegisterRequest(account: NewAccount): Packet {
  const { username, password, birthday, question1, answer1, question2, answer2 } = account;
  const entry = new TUserEntry(username, settings.registerEmail, password, question1, answer1);
  const entryAdd = new TUserEntryAdd(username, password, question2, answer2, birthday);
  return sendNewAccount(entry.toArray(FIELD_BYTES), entryAdd.toArray(FIELD_BYTES));
}
