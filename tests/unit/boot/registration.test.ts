import { expect, test } from 'vitest';
import { RegisterForm } from '../../../src/boot/login/register-form';
import { checkBirthday, createQuickAccount, findFormError, randAccount } from '../../../src/boot/login/registration';
import { Config } from '../../../src/defs/config';
import { CM, SM } from '../../../src/defs/ids';
import { TUserEntry, TUserEntryAdd } from '../../../src/defs/records/account';
import { director } from '../../../src/engine/tree/director';
import { decode6Bit } from '../../../src/net/sixbit';
import { FakeSocket } from '../net/fake-socket';
import {
  alertText,
  answerFromGate,
  loginView,
  openLaunchScene,
  pressAlertButton,
  runFor,
  sentMessages,
  serverBar,
  useLaunch,
} from './launch';

useLaunch();

const validForm = {
  username: 'Hero01',
  password: 'secret',
  confirmpassword: 'secret',
  birthday: '1990/2/31',
  question1: '我的家乡',
  answer1: '青石',
  question2: '我的坐骑',
  answer2: '白马',
};

test('a complete registration form gives no notice', () => {
  expect(findFormError(validForm)).toBeUndefined();
});

test.each([
  [{ username: '' }, '登录名不能为空'],
  [{ username: 'abc一' }, '用户名不能包含中文'],
  [{ username: 'abc' }, '账号必须大于或等于4个字符'],
  [{ password: 'a bc', confirmpassword: '' }, '密码不能包含空格字符'],
  [{ confirmpassword: '' }, '确认密码不能为空'],
  [{ confirmpassword: 'other' }, '两次密码输入不一致！'],
  [{ password: 'abc', confirmpassword: 'abc' }, '密码长度必须大于等于4个字符'],
  [{ birthday: '1990-01-01' }, '生日格式错误，请重新填写。'],
  [{ question2: '我的家乡', answer2: '' }, '答案二不能为空'],
  [{ question2: '我的家乡' }, '问题一和问题二不能相同'],
])('the registration form with %j gives the notice %s', (change, mistake) => {
  expect(findFormError({ ...validForm, ...change })).toBe(mistake);
});

test.each([
  ['1890/1/1', false],
  ['1891/12/31', true],
  ['2102/1/1', false],
  ['1990/13/1', false],
  ['1990/1', false],
  ['1990/1/1/1', false],
  [' 1990/+1/31st', true],
])('the birthday %s is accepted: %s', (text, isOne) => {
  expect(checkBirthday(text)).toBe(isOne);
});

test('the name of an account created with one tap contains no forbidden word', () => {
  Config.g_register = ['', ...'abcdefghijklm'];
  const { username, password } = createQuickAccount();
  expect([username, randAccount()].every((name) => /^[n-z]{4}\d{4}$/.test(name))).toBe(true);
  expect(password).toMatch(/^[a-z]{4}\d{4}$/);
  Config.g_register = null;
});

test.each([
  ['a lost connection', 'Hero01'],
  ['a cancelled registration', ''],
  ['a login', ''],
])('after %s, the reopened registration form contains the name "%s"', async (end, expected) => {
  const connect = async () => {
    await openLaunchScene();
    serverBar().onStartSelect();
    await runFor();
    FakeSocket.last.simulateOpen();
    await answerFromGate(SM.WEBH5VERSION);
  };
  const openForm = async () => {
    loginView().onShowRegist();
    await runFor();
    return director.find('Canvas/pref_login/Login/reg_bg')?.ensureComponent(RegisterForm);
  };
  await connect();
  const form = await openForm();
  if (form) form.username.text = 'Hero01';
  if (end === 'a cancelled registration') form?.onCloseRegist();
  FakeSocket.last.simulateClose();
  await runFor();
  await pressAlertButton();
  await connect();
  if (end === 'a login') {
    await answerFromGate(SM.SELECTSERVER_OK, { text: 'x/7100/code' });
    FakeSocket.last.simulateClose();
    await connect();
  }
  const next = await openForm();
  expect([next === form, next?.username.text]).toEqual([false, expected]);
});

test('the registration form creates an account, and is empty afterwards', async () => {
  await openLaunchScene();
  serverBar().onStartSelect();
  await runFor();
  FakeSocket.last.simulateOpen();
  await answerFromGate(SM.WEBH5VERSION);
  loginView().onShowRegist();
  const form = director.find('Canvas/pref_login/Login/reg_bg')?.getComponent(RegisterForm);
  if (!form) throw new Error('there is no form');
  const { username, password, confirmpassword, reg_birthday, reg_que1, reg_ans1, reg_que2, reg_ans2 } = form;
  const fields = [username, password, confirmpassword, reg_birthday, reg_que1, reg_ans1, reg_que2, reg_ans2];
  // The date has full-width digits, as an input method writes them.
  const texts = Object.values({ ...validForm, birthday: '１９９０/2/31' });
  fields.forEach((field, index) => {
    field.text = texts[index] ?? '';
  });
  form.onRegistOk();
  // The second half of a double click.
  form.onRegistOk();

  expect(sentMessages().filter(({ ident }) => ident === CM.ADDNEWUSER)).toHaveLength(1);
  const request = sentMessages().at(-1);
  const bytes = decode6Bit(request?.raw ?? '') ?? new Uint8Array();
  expect([request?.ident, request?.tag]).toEqual([CM.ADDNEWUSER, 24 + 256 * Config.g_Termial]);
  const entry = { account: 'hero01', userName: 'hero01', password: 'secret', quiz: '我的家乡', answer: '青石' };
  expect(TUserEntry.read(bytes, 20)).toMatchObject(entry);
  const size = new TUserEntry('', '', '', '', '').toArray(20).length;
  const second = new TUserEntryAdd('Hero01', 'secret', '我的坐骑', '白马', '1990/2/31').toArray(20);
  expect(Array.from(bytes.slice(size, size + second.length))).toEqual(Array.from(second));

  await answerFromGate(SM.NEWID_FAIL, { record: 144 });
  expect([alertText(), form.node.active, username.text]).toEqual(['请重新填写回答一！', true, 'Hero01']);
  // Two more accounts are asked for before the first answer.
  for (const name of ['Hero02', 'Hero03']) {
    username.text = name;
    form.onRegistOk();
  }
  await answerFromGate(SM.NEWID_SUCCESS);
  expect([loginView().tex_name.text, username.text]).toEqual(['Hero02', 'Hero03']);
  // Closed before the answer comes.
  form.onCloseRegist();
  await answerFromGate(SM.NEWID_SUCCESS);
  expect([form.node.active, ...fields.map((field) => field.text)]).toEqual([false, ...texts.map(() => '')]);
  expect([loginView().tex_name.text, loginView().tex_psw.text, loginView().imageLogin.active]).toEqual([
    'Hero03',
    'secret',
    false,
  ]);

  // If the login with the new account is refused, the player can try again.
  loginView().onLoginClick();
  await answerFromGate(SM.PASSWD_FAIL, { record: -1999 });
  expect([loginView().img_register.active, loginView().imageLogin.active]).toEqual([false, true]);
});
