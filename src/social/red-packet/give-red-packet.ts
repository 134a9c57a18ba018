import { Config } from '../../defs/config';
import type { TClientConfig } from '../../defs/records/client-config';
import type { EditBox } from '../../engine/controls/edit-box';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { send } from '../../net/send';
import { getCurrencyNumByGoldType, getFinalMoneyType } from '../../res/rules/currencies';
import { onShowTip } from '../../ui/alert';
import {
  caption,
  confirm,
  dropDown,
  field,
  GameWindow,
  group,
  openDropDown,
  setWord,
  window,
  wordButton,
} from '../../ui/kit/index';
import type { WindowRow } from '../../ui/windows';
import { RelationManager } from '../friends/relation-manager';
import { AUDIENCES, currencyOf, EVERYONE, FRIENDS } from './packets';
import { sendRedPack } from './requests';

const LONGEST_GREETING = 15;
const MOST_PACKETS = 50;
const ALL = '全部';

type Setting = keyof TClientConfig;
/** The number of each currency and the limits for an amount, in the order of the bits in `btRedPackGameUsesOptions`. */
const CURRENCIES: readonly (readonly [type: number, least: Setting, most: Setting])[] = [
  [1, 'nRedPackGoldMin', 'nRedPackGoldMax'],
  [0, 'nRedPackGameGoldMin', 'nRedPackGameGoldMax'],
  [2, 'nRedPackGamePointMin', 'nRedPackGamePointMax'],
  [3, 'nRedPackGameDiamondMin', 'nRedPackGameDiamondMax'],
  [4, 'nRedPackGameGirdMin', 'nRedPackGameGirdMax'],
  [5, 'nRedPackGameGloryMin', 'nRedPackGameGloryMax'],
];

const setting = (name: Setting) => Number(Config.g_ClientConfig[name] ?? 0);

/** The currency's number, the player's amount of it, and the limits that the server sets. */
function termsOf(name: string) {
  const [type = -1, least, most] = CURRENCIES.find(([type]) => currencyOf(type) === name) ?? [];
  const owned = getCurrencyNumByGoldType(getFinalMoneyType(type) ?? 0) ?? 0;
  return { type, owned, least: least ? setting(least) : 0, most: most ? setting(most) : 0 };
}

const offeredCurrencies = () => {
  const bits = setting('btRedPackGameUsesOptions');
  return CURRENCIES.filter((_currency, bit) => bits & (1 << bit)).map(([type]) => currencyOf(type));
};

const friendsOnline = () =>
  RelationManager.f_friendList.filter(({ name, online }) => name && online).map(({ name }) => name);

const X = 62;
const NAMES = -112;
const WIDTH = 220;
const y = (line: number) => 140 - 46 * line;

const giveLayout = window('GiveRedPacket', { title: '发红包', size: [440, 430], onClose: 'onCloseView' }, [
  ...(['货币类型：', '红包范围：', '总金额：', '红包数量：', '祝福语：'] as const).map((name, at) =>
    caption(name, NAMES, y(at)),
  ),
  dropDown('Btn_MoneyType', '金币', [X, y(0)], WIDTH, 'onChooseMoney'),
  dropDown('Btn_Area', AUDIENCES[EVERYONE], [X, y(1)], WIDTH, 'onChooseArea'),
  field('edit_gold', [X, y(2)], WIDTH, '', { text: '100', digits: true, maxLength: 10 }),
  field('edit_count', [X, y(3)], WIDTH, '', { text: '1', digits: true, maxLength: 3 }),
  field('edit_msg', [X, y(4)], WIDTH, '', { text: '恭喜发财,大吉大利!' }),
  group(
    'friends',
    [caption('好友选择：', NAMES, y(5)), dropDown('Btn_FriendChoose', ALL, [X, y(5)], WIDTH, 'onChooseFriend')],
    { hidden: true, bind: 'friends' },
  ),
  wordButton('btn_sure', '确定', [-70, -174], 'onConfirm'),
  wordButton('btn_exit', '退出', [70, -174], 'onCloseView'),
]);

/** Gives away an amount of money, divided into red packets that other players can take. */
class GiveRedPacket extends GameWindow {
  declare readonly Btn_MoneyType: Node;
  declare readonly Btn_Area: Node;
  declare readonly Btn_FriendChoose: Node;
  declare readonly friends: Node;
  declare readonly edit_gold: EditBox;
  declare readonly edit_count: EditBox;
  declare readonly edit_msg: EditBox;
  private money = '金币';
  private audience = EVERYONE;
  private friend = ALL;

  protected override onLoad() {
    const [first] = offeredCurrencies();
    if (first === undefined) return;
    this.money = first;
    setWord(this.Btn_MoneyType, first);
  }

  /** Opens a drop-down list, and unlocks the number of packets. The choice of a single friend locks it again. */
  private choose(button: Node, items: readonly string[], picked: (text: string, index: number) => void) {
    this.edit_count.interactable = true;
    if (items.length) openDropDown(button, items, picked);
  }

  onChooseMoney(button: Node) {
    this.choose(button, offeredCurrencies(), (money) => {
      this.money = money;
    });
  }

  onChooseArea(button: Node) {
    this.choose(button, AUDIENCES, (_text, index) => {
      this.audience = index;
      this.friends.active = index === FRIENDS;
    });
  }

  onChooseFriend(button: Node) {
    this.choose(button, [ALL, ...friendsOnline()], (friend) => {
      this.friend = friend;
      this.edit_count.interactable = friend === ALL;
    });
  }

  onConfirm() {
    const { money, audience } = this;
    const amount = Number.parseInt(this.edit_gold.text, 10);
    const packets = Number.parseInt(this.edit_count.text, 10);
    const greeting = this.edit_msg.text;
    const { type: currency, owned, least, most } = termsOf(money);
    if (greeting.length > LONGEST_GREETING) return onShowTip('祝福语长度超过15个字！');
    if (amount > owned) return onShowTip(`你没有足够的${money}！`);
    const isAmountAllowed = amount >= least && amount <= most;
    const isCountAllowed = packets >= 1 && packets <= MOST_PACKETS;
    if (!isAmountAllowed || !isCountAllowed)
      return onShowTip(`${money}数量最小：${least}最大：${most} \r\n红包数量最小：1 个,最大：50个`);
    const gift = `${packets} 个红包，共计：${amount} 个${money},发放范围：${AUDIENCES[audience]}`;
    confirm(`您确定要发放红包吗？ \r\n${gift}\r\n祝福内容：${greeting}`, () => {
      const names = audience === FRIENDS ? this.receivers() : '';
      if (names === null) return onShowTip('未有好友在线，发送失败！');
      if (send(sendRedPack({ amount, currency, packets, audience, text: names + greeting }))) this.close();
    });
  }

  /** The names of the friends who may take a packet, as they precede the greeting. Null if no friend is online. */
  private receivers() {
    const names = this.friend === ALL ? friendsOnline() : [this.friend];
    return names.length ? `${names.map((name) => `${name}\\`).join('')}|` : null;
  }

  onCloseView() {
    this.close();
  }
}

export const giveRedPacket: WindowRow = { prefab: prefab('prefab/socialize/GiveRedPacket', giveLayout, GiveRedPacket) };
