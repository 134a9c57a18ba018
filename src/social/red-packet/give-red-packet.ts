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
  GameWindow,
  group,
  openDropDown,
  setLabelText,
  textButton,
  textField,
  windowFrame,
} from '../../ui/kit/index';
import type { WindowDefinition } from '../../ui/windows';
import { RelationManager } from '../friends/relation-manager';
import { AUDIENCE_EVERYONE, AUDIENCE_FRIENDS, AUDIENCE_NAMES, currencyNameOf } from './packets';
import { sendRedPack } from './requests';

const MAX_GREETING_LENGTH = 15;
const MAX_PACKETS = 50;
const ALL_FRIENDS = '全部';

type SettingName = keyof TClientConfig;
/** The number of each currency and the limits for an amount, in the order of the bits in `btRedPackGameUsesOptions`. */
const CURRENCIES: readonly (readonly [type: number, minAmount: SettingName, maxAmount: SettingName])[] = [
  [1, 'nRedPackGoldMin', 'nRedPackGoldMax'],
  [0, 'nRedPackGameGoldMin', 'nRedPackGameGoldMax'],
  [2, 'nRedPackGamePointMin', 'nRedPackGamePointMax'],
  [3, 'nRedPackGameDiamondMin', 'nRedPackGameDiamondMax'],
  [4, 'nRedPackGameGirdMin', 'nRedPackGameGirdMax'],
  [5, 'nRedPackGameGloryMin', 'nRedPackGameGloryMax'],
];

const UNKNOWN_CURRENCY = -1;

const readSetting = (name: SettingName) => Number(Config.g_ClientConfig[name] ?? 0);

/** What the form for red packets needs to know of a currency: how much the player has, and the server's limits. */
function readCurrencyLimits(name: string) {
  const [type = UNKNOWN_CURRENCY, minSetting, maxSetting] =
    CURRENCIES.find(([type]) => currencyNameOf(type) === name) ?? [];
  // Red packets number the currencies in their own way.
  const owned = getCurrencyNumByGoldType(getFinalMoneyType(type) ?? 0) ?? 0;
  return {
    type,
    owned,
    minAmount: minSetting ? readSetting(minSetting) : 0,
    maxAmount: maxSetting ? readSetting(maxSetting) : 0,
  };
}

/** Names of the currencies that red packets may contain on this server. */
const offeredCurrencies = () => {
  const bits = readSetting('btRedPackGameUsesOptions');
  return CURRENCIES.filter((_currency, bit) => bits & (1 << bit)).map(([type]) => currencyNameOf(type));
};

const onlineFriendNames = () =>
  RelationManager.f_friendList.filter(({ name, online }) => name && online).map(({ name }) => name);

const FIELD_X = 62;
const CAPTION_X = -112;
const FIELD_WIDTH = 220;
const rowY = (row: number) => 140 - 46 * row;

const giveLayout = windowFrame('GiveRedPacket', { title: '发红包', size: [440, 430], onClose: 'onCloseView' }, [
  ...(['货币类型：', '红包范围：', '总金额：', '红包数量：', '祝福语：'] as const).map((name, row) =>
    caption(name, CAPTION_X, rowY(row)),
  ),
  dropDown('Btn_MoneyType', '金币', [FIELD_X, rowY(0)], FIELD_WIDTH, 'onChooseMoney'),
  dropDown('Btn_Area', AUDIENCE_NAMES[AUDIENCE_EVERYONE], [FIELD_X, rowY(1)], FIELD_WIDTH, 'onChooseArea'),
  textField('edit_gold', [FIELD_X, rowY(2)], FIELD_WIDTH, '', { text: '100', digits: true, maxLength: 10 }),
  textField('edit_count', [FIELD_X, rowY(3)], FIELD_WIDTH, '', { text: '1', digits: true, maxLength: 3 }),
  textField('edit_msg', [FIELD_X, rowY(4)], FIELD_WIDTH, '', { text: '恭喜发财,大吉大利!' }),
  group(
    'friends',
    [
      caption('好友选择：', CAPTION_X, rowY(5)),
      dropDown('Btn_FriendChoose', ALL_FRIENDS, [FIELD_X, rowY(5)], FIELD_WIDTH, 'onChooseFriend'),
    ],
    { hidden: true, bind: 'friends' },
  ),
  textButton('btn_sure', '确定', [-70, -174], 'onConfirm'),
  textButton('btn_exit', '退出', [70, -174], 'onCloseView'),
]);

/** Gives away an amount of money, divided into red packets that other players can take. */
class GiveRedPacket extends GameWindow {
  declare readonly Btn_MoneyType: Node;
  declare readonly Btn_Area: Node;
  declare readonly Btn_FriendChoose: Node;
  declare readonly friends: Node;
  declare readonly edit_gold: EditBox;
  /** The number of packets. */
  declare readonly edit_count: EditBox;
  declare readonly edit_msg: EditBox;
  private currencyName = '金币';
  private audience = AUDIENCE_EVERYONE;
  private friendName = ALL_FRIENDS;

  /** Chooses the first currency that this server allows in red packets. */
  protected override onLoad() {
    const [first] = offeredCurrencies();
    if (first === undefined) return;
    this.currencyName = first;
    setLabelText(this.Btn_MoneyType, first);
  }

  /** Opens a drop-down list, and unlocks the number of packets. The choice of a single friend locks it again. */
  private openChoices(button: Node, items: readonly string[], onPicked: (text: string, index: number) => void) {
    this.edit_count.interactable = true;
    if (items.length) openDropDown(button, items, onPicked);
  }

  onChooseMoney(button: Node) {
    this.openChoices(button, offeredCurrencies(), (currencyName) => {
      this.currencyName = currencyName;
    });
  }

  /** Called when the player chooses who may take the packets, such as his guild. Friends can also be chosen singly. */
  onChooseArea(button: Node) {
    this.openChoices(button, AUDIENCE_NAMES, (_text, index) => {
      this.audience = index;
      this.friends.active = index === AUDIENCE_FRIENDS;
    });
  }

  /** Called when the player chooses who may take the packets: all friends, or a single one. */
  onChooseFriend(button: Node) {
    this.openChoices(button, [ALL_FRIENDS, ...onlineFriendNames()], (friendName) => {
      this.friendName = friendName;
      this.edit_count.interactable = friendName === ALL_FRIENDS;
    });
  }

  /** Checks the form, asks the player once more, and gives away the red packets. */
  onConfirm() {
    const { currencyName, audience } = this;
    const amount = Number.parseInt(this.edit_gold.text, 10);
    const packets = Number.parseInt(this.edit_count.text, 10);
    const greeting = this.edit_msg.text;
    const { type: currency, owned, minAmount, maxAmount } = readCurrencyLimits(currencyName);
    if (greeting.length > MAX_GREETING_LENGTH) return onShowTip('祝福语长度超过15个字！');
    if (amount > owned) return onShowTip(`你没有足够的${currencyName}！`);
    const isAmountAllowed = amount >= minAmount && amount <= maxAmount;
    const isCountAllowed = packets >= 1 && packets <= MAX_PACKETS;
    if (!isAmountAllowed || !isCountAllowed)
      return onShowTip(`${currencyName}数量最小：${minAmount}最大：${maxAmount} \r\n红包数量最小：1 个,最大：50个`);
    const gift = `${packets} 个红包，共计：${amount} 个${currencyName},发放范围：${AUDIENCE_NAMES[audience]}`;
    confirm(`您确定要发放红包吗？ \r\n${gift}\r\n祝福内容：${greeting}`, () => {
      const receiverNames = audience === AUDIENCE_FRIENDS ? this.receiverPrefix() : '';
      if (receiverNames === null) return onShowTip('未有好友在线，发送失败！');
      if (send(sendRedPack({ amount, currency, packets, audience, text: receiverNames + greeting }))) this.close();
    });
  }

  /** The names of the friends who may take a packet, as they precede the greeting. Null if no friend is online. */
  private receiverPrefix() {
    const names = this.friendName === ALL_FRIENDS ? onlineFriendNames() : [this.friendName];
    return names.length ? `${names.map((name) => `${name}\\`).join('')}|` : null;
  }

  onCloseView() {
    this.close();
  }
}

export const giveRedPacket: WindowDefinition = {
  prefab: prefab('prefab/socialize/GiveRedPacket', giveLayout, GiveRedPacket),
};
