import { Config } from '../../defs/config';
import { CM } from '../../defs/ids';
import type { EditBox } from '../../engine/controls/edit-box';
import { isRecord, parseJson } from '../../engine/json';
import type { Label } from '../../engine/text/label';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { netHost } from '../../net/host';
import { send } from '../../net/send';
import { onShowTip } from '../../ui/alert';
import { colours, GameWindow } from '../../ui/kit/index';
import type { WindowRow } from '../../ui/windows';
import type { WalletAccount } from './account';
import { crystalLayout } from './crystal-win.layout';
import { type Choice, diamondsFor, ORE_TO_TOKENS, oreFor, stepChoice } from './exchange';
import { walletHost } from './host';
import { sendKxnExchange } from './requests';
import { textIn } from './service';
import { walletSettings } from './settings';

const NONE: Choice = { count: 0, sum: 0, free: 0 };

const numberIn = (reply: Parameters<typeof textIn>[0], key: string) => Number.parseFloat(textIn(reply, key)) || 0;

/** Exchanges ore for tokens of an external wallet, and tokens for diamonds. The game server does the exchange. */
export class CrystalWin extends GameWindow {
  declare readonly account: WalletAccount;
  declare readonly lab_kxn_all1: Label;
  declare readonly lab_kxn_all2: Label;
  declare readonly lab_owniron: Label;
  declare readonly lab_havekxn: Label;
  declare readonly lab_exchange: Label;
  declare readonly text_parameter: Label;
  declare readonly lab_smelt1: Label;
  declare readonly lab_change2: Label;
  declare readonly lab_price: Label;
  declare readonly lab_kxn_state: Label;
  declare readonly bg_buy: Node;
  declare readonly lab_havesmelt: Label;
  declare readonly lab_buykxn_num: Label;
  declare readonly lab_costsmelt: Label;
  declare readonly bg_sell: Node;
  declare readonly lab_freekxn: Label;
  declare readonly lab_sellkxn_num: Label;
  declare readonly lab_changecoin: Label;
  declare readonly bg_secondPsw: Node;
  declare readonly spswBox: EditBox;
  private rate = { exchangePer: 0, procedureRadio: 0 };
  private diamondsPerToken = 0;
  private myKXN = 0;
  private total = 0;
  private pool = 0;
  private buying = NONE;
  private selling = NONE;
  /** The next exchange, or the last one. */
  private exchange: { type: typeof CM.BUYCRISTAL | typeof CM.SELLCRISTAL; num: number } | null = null;

  protected override onLoad() {
    this.listen('UPDATE_CRYSTAL', () => this.crystalInfo());
    this.listen('UPDATE_KXNINFO', (data) => this.updateKXN(data));
    this.account.onLoginChange = () => this.accountChanged();
    this.crystalInfo();
  }

  /** The window is only hidden, so that the player stays logged in. */
  closeView() {
    this.closeBuy();
    this.closeSell();
    this.closeSpsw();
    this.account.closePopup();
    this.node.active = false;
    if (isHosted()) walletHost.openDeal(0);
  }

  // ---- messages from the server

  crystalInfo() {
    if (isHosted()) walletHost.openDeal(1);
    const info = parseJson(Config.g_crystalInfo);
    if (isRecord(info)) {
      const fee = textIn(info, 'Commision');
      this.rate = {
        exchangePer: Math.trunc(numberIn(info, 'ExchangePer')),
        procedureRadio: Math.trunc(numberIn(info, 'Commision')),
      };
      this.diamondsPerToken = diamondsFor(numberIn(info, 'Price'), numberIn(info, 'AddPer'));
      this.total = numberIn(info, 'CristalCount');
      this.pool = numberIn(info, 'CristalPoolCount');
      this.lab_price.text = `${numberIn(info, 'Price')}`;
      this.lab_exchange.text = `1:${this.rate.exchangePer}`;
      this.text_parameter.text = `${fee}%`;
      this.lab_smelt1.text = `${oreFor(1, this.rate)}`;
      this.lab_change2.text = `${this.diamondsPerToken}`;
    }
    this.lab_havekxn.text = `${this.myKXN}`;
    this.renewFree();
  }

  /** Called when the player's currencies have changed, or with the result of an exchange. */
  private updateKXN(news?: [text: string, kind: number]) {
    if (news) this.addResult(...news);
    this.lab_havekxn.text = `${this.myKXN}`;
    this.renewFree();
  }

  private addResult(text: string, kind: number) {
    const result = parseJson(text);
    if (!isRecord(result)) return;
    this.total = numberIn(result, 'TotalNum');
    this.pool = numberIn(result, 'PoolNum');
    const tokens = numberIn(result, 'TradeNum');
    this.myKXN += kind === ORE_TO_TOKENS ? tokens : -tokens;
  }

  /** Calculates how much ore and how many tokens remain after the chosen amounts. */
  private renewFree() {
    const { buying, selling, myKXN } = this;
    this.buying = { ...buying, free: Config.g_nGameGird.value - buying.sum };
    this.selling = { ...selling, free: myKXN - selling.count };
    this.showAmounts();
  }

  private showAmounts() {
    const { buying, selling } = this;
    this.lab_kxn_all2.text = `${this.total}`;
    this.lab_kxn_all1.text = `${this.pool}`;
    this.lab_owniron.text = `${Config.g_nGameGird.value}`;
    this.lab_havesmelt.text = `${buying.free}`;
    this.lab_buykxn_num.text = `${buying.count}`;
    this.lab_costsmelt.text = `${buying.sum}`;
    this.lab_freekxn.text = `${selling.free}`;
    this.lab_sellkxn_num.text = `${selling.count}`;
    this.lab_changecoin.text = `${selling.sum}`;
  }

  // ---- the wallet

  private accountChanged() {
    const { isLogin } = this.account;
    this.lab_kxn_state.text = isLogin ? '正常' : '未登录';
    this.lab_kxn_state.color = isLogin ? colours.good : colours.text;
    if (isLogin) return this.getMyKXN();
    this.myKXN = 0;
    this.lab_havekxn.text = '0';
    this.exchange = null;
    this.closeBuy();
    this.closeSell();
    this.bg_secondPsw.active = false;
  }

  /** Requests the number of the player's tokens. With `openPage`, also opens the web page for trading them. */
  getMyKXN({ openPage = false } = {}) {
    const { account } = this;
    const { token } = account;
    account.ask(
      '/api/outSideCall/v2.0/getCrystalDetail',
      {},
      {
        done: (reply) => {
          if (openPage && walletSettings.page) {
            const address = `${walletSettings.page}/home?token=${encodeURIComponent(token)}`;
            globalThis.open?.(address, '_blank', 'noopener,noreferrer');
          }
          this.myKXN = Number(textIn(reply, 'data', 'crystalTotal')) || 0;
          this.lab_havekxn.text = `${Math.trunc(this.myKXN)}`;
          this.renewFree();
        },
        refused: (reply) => {
          if (openPage) account.reLogin();
          else account.tellRefusal(textIn(reply, 'message'));
        },
      },
      token,
    );
  }

  kxnTrade() {
    const { isLogin, token } = this.account;
    if (!isLogin) return this.account.bindAccount();
    Config.g_crystal_token = token;
    if (netHost.hasApp()) netHost.sendtonative('openShop', token);
    else this.getMyKXN({ openPage: true });
  }

  showHelp() {
    onShowTip('击败各地图的首领，有机会获得黑铁矿。');
  }

  // ---- ore into tokens

  private open(form: Node) {
    if (!this.account.isLogin) return this.account.askToLogin();
    form.active = true;
    this.getMyKXN();
  }

  buyKXN() {
    this.open(this.bg_buy);
  }

  private choose({ buying = this.buying, selling = this.selling }: { buying?: Choice; selling?: Choice }) {
    this.buying = buying;
    this.selling = selling;
    this.showAmounts();
  }

  private stepBuying(by: 1 | -1) {
    const cost = oreFor(1, this.rate);
    this.choose({ buying: stepChoice(this.buying, by, { free: cost, sum: cost }) });
  }
  minusKxnNum() {
    this.stepBuying(-1);
  }
  plusKxnNum() {
    this.stepBuying(1);
  }
  maxKxnNum() {
    const cost = oreFor(1, this.rate);
    if (cost === 0) return;
    const { value } = Config.g_nGameGird;
    const count = Math.floor(value / cost);
    const sum = oreFor(count, this.rate);
    this.choose({ buying: { count, sum, free: value - sum } });
  }

  sendBuyKXN() {
    const { count } = this.buying;
    if (count === 0) return onShowTip('冶炼数量不能为0');
    if (this.total + this.pool < count) return onShowTip('当前未兑换KXN总量不足！');
    this.exchange = { type: CM.BUYCRISTAL, num: count };
    this.sendExchangeMsg();
  }

  closeBuy() {
    this.bg_buy.active = false;
    this.choose({ buying: { ...NONE, free: Config.g_nGameGird.value } });
  }

  // ---- tokens into diamonds

  sellKXN() {
    this.open(this.bg_sell);
  }

  private stepSelling(by: 1 | -1) {
    this.choose({ selling: stepChoice(this.selling, by, { free: 1, sum: this.diamondsPerToken }) });
  }
  minusSellNum() {
    this.stepSelling(-1);
  }
  plusSellNum() {
    this.stepSelling(1);
  }
  maxSellNum() {
    this.choose({ selling: { count: this.myKXN, sum: this.myKXN * this.diamondsPerToken, free: 0 } });
  }

  sendSellKXN() {
    const num = Math.trunc(this.selling.count);
    if (num === 0) return onShowTip('兑换数量不能为0！');
    this.exchange = { type: CM.SELLCRISTAL, num };
    this.sendExchangeMsg();
  }

  closeSell() {
    this.bg_sell.active = false;
    this.choose({ selling: { ...NONE, free: this.myKXN } });
  }

  // ---- the exchange

  /** Requests the exchange from the game server. The login token proves that the wallet belongs to the player. */
  sendExchangeMsg() {
    const { exchange, account } = this;
    if (!exchange?.num) return;
    const order = {
      channel: Config.g_kxnChannelValue,
      sname: Config.g_RoleName,
      phone: account.phone,
      num: exchange.num,
      token: account.token,
      password: this.spswBox.text,
    };
    if (!send(sendKxnExchange(exchange.type, JSON.stringify(order)))) return;
    this.closeBuy();
    this.closeSell();
  }

  closeSpsw() {
    this.bg_secondPsw.active = false;
    this.spswBox.text = '';
    this.exchange = null;
  }
}

/** One kind of host must be informed when the wallet opens or closes. */
const isHosted = () => Config.quorlAPP && Config.cur_game_type === 7;

export const crystalWin: WindowRow = {
  prefab: prefab('prefab/crystal/CrystalBg', crystalLayout, CrystalWin),
  hidesOnClose: true,
};
