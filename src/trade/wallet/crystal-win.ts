import { Config } from '../../defs/config';
import { CM } from '../../defs/ids';
import { LOGIN_TYPE } from '../../defs/login-type';
import type { EditBox } from '../../engine/controls/edit-box';
import { isRecord, parseJson } from '../../engine/json';
import type { Label } from '../../engine/text/label';
import type { Node } from '../../engine/tree/node';
import { prefab } from '../../engine/tree/prefab';
import { netHost } from '../../net/host';
import { send } from '../../net/send';
import { onShowTip } from '../../ui/alert';
import { colours, GameWindow } from '../../ui/kit/index';
import type { WindowDefinition } from '../../ui/windows';
import type { WalletAccount } from './account';
import { crystalLayout } from './crystal-win.layout';
import { changeCount, diamondValueOf, type ExchangeAmounts, ORE_TO_TOKENS, orePriceOf } from './exchange';
import { walletHost } from './host';
import { sendKxnExchange } from './requests';
import { readText } from './service';
import { walletSettings } from './settings';

const NOTHING_CHOSEN: ExchangeAmounts = { count: 0, total: 0, remaining: 0 };

const readNumber = (reply: Parameters<typeof readText>[0], key: string) => Number.parseFloat(readText(reply, key)) || 0;

/**
 * Exchanges ore for tokens of an external wallet, and tokens for diamonds. The game server does the exchange. `KXN` in
 * the names means these tokens.
 */
export class CrystalWin extends GameWindow {
  declare readonly account: WalletAccount;
  /** Tokens that nobody has exchanged yet. */
  declare readonly lab_kxn_all1: Label;
  /** All tokens of the server. */
  declare readonly lab_kxn_all2: Label;
  declare readonly lab_owniron: Label;
  declare readonly lab_havekxn: Label;
  declare readonly lab_exchange: Label;
  /** The fee for an exchange of ore. */
  declare readonly text_parameter: Label;
  /** Ore for one token, with the fee. */
  declare readonly lab_smelt1: Label;
  /** Diamonds for one token. */
  declare readonly lab_change2: Label;
  declare readonly lab_price: Label;
  declare readonly lab_kxn_state: Label;
  declare readonly bg_buy: Node;
  /** Ore that remains after the exchange. */
  declare readonly lab_havesmelt: Label;
  declare readonly lab_buykxn_num: Label;
  declare readonly lab_costsmelt: Label;
  declare readonly bg_sell: Node;
  /** Tokens that remain after the exchange. */
  declare readonly lab_freekxn: Label;
  declare readonly lab_sellkxn_num: Label;
  /** Diamonds for the chosen tokens. */
  declare readonly lab_changecoin: Label;
  declare readonly bg_secondPsw: Node;
  declare readonly spswBox: EditBox;
  private rate = { exchangePer: 0, procedureRadio: 0 };
  private diamondsPerToken = 0;
  /** The player's tokens, which are called KXN. */
  private myKXN = 0;
  private serverTokens = 0;
  private unexchangedTokens = 0;
  /** The tokens that the player wants to get for ore. */
  private purchase = NOTHING_CHOSEN;
  /** The tokens that the player wants to exchange for diamonds. */
  private sale = NOTHING_CHOSEN;
  /** The next exchange, or the last one. */
  private exchange: { type: typeof CM.BUYCRISTAL | typeof CM.SELLCRISTAL; num: number } | null = null;

  protected override onLoad() {
    // The server has sent the prices of the wallet's tokens, and how many there are.
    this.listen('UPDATE_CRYSTAL', () => this.crystalInfo());
    // The player's own tokens (KXN) or his ore have changed.
    this.listen('UPDATE_KXNINFO', (exchangeResult) => this.updateKXN(exchangeResult));
    this.account.onLoginChange = () => this.onLoginChange();
    this.crystalInfo();
  }

  /**
   * Closes the wallet and its forms (`closeSpsw` is for the security code). The window is only hidden, so that the player
   * stays logged in.
   */
  closeView() {
    this.closeBuy();
    this.closeSell();
    this.closeSpsw();
    this.account.closePopup();
    this.node.active = false;
    informHost({ isOpen: false });
  }

  // ---- messages from the server

  /**
   * Shows what the server says about the tokens: what they cost in ore and bring in diamonds, the fee, and how many
   * there are.
   */
  crystalInfo() {
    // The server sends this information each time the window opens.
    informHost({ isOpen: true });
    const info = parseJson(Config.g_crystalInfo);
    if (isRecord(info)) {
      const fee = readText(info, 'Commision');
      this.rate = {
        exchangePer: Math.trunc(readNumber(info, 'ExchangePer')),
        procedureRadio: Math.trunc(readNumber(info, 'Commision')),
      };
      const deductionPercent = readNumber(info, 'AddPer');
      this.diamondsPerToken = diamondValueOf(readNumber(info, 'Price'), deductionPercent);
      this.serverTokens = readNumber(info, 'CristalCount');
      this.unexchangedTokens = readNumber(info, 'CristalPoolCount');
      this.lab_price.text = `${readNumber(info, 'Price')}`;
      this.lab_exchange.text = `1:${this.rate.exchangePer}`;
      this.text_parameter.text = `${fee}%`;
      this.lab_smelt1.text = `${orePriceOf(1, this.rate)}`;
      this.lab_change2.text = `${this.diamondsPerToken}`;
    }
    this.lab_havekxn.text = `${this.myKXN}`;
    this.updateRemaining();
  }

  /** Called when the player's currencies have changed, or with the result of an exchange. */
  private updateKXN(exchangeResult?: [text: string, kind: number]) {
    if (exchangeResult) this.applyExchangeResult(...exchangeResult);
    this.lab_havekxn.text = `${this.myKXN}`;
    this.updateRemaining();
  }

  /** Updates the numbers of tokens after an exchange. */
  private applyExchangeResult(resultText: string, kind: number) {
    const result = parseJson(resultText);
    if (!isRecord(result)) return;
    this.serverTokens = readNumber(result, 'TotalNum');
    this.unexchangedTokens = readNumber(result, 'PoolNum');
    const exchangedTokens = readNumber(result, 'TradeNum');
    this.myKXN += kind === ORE_TO_TOKENS ? exchangedTokens : -exchangedTokens;
  }

  /** Calculates how much ore and how many tokens remain after the chosen amounts. */
  private updateRemaining() {
    const { purchase, sale, myKXN } = this;
    this.purchase = { ...purchase, remaining: Config.g_nGameGird.value - purchase.total };
    this.sale = { ...sale, remaining: myKXN - sale.count };
    this.showAmounts();
  }

  /** Shows how much ore and how many tokens there are, and the amounts of the exchange that the player prepares. */
  private showAmounts() {
    const { purchase, sale } = this;
    this.lab_kxn_all2.text = `${this.serverTokens}`;
    this.lab_kxn_all1.text = `${this.unexchangedTokens}`;
    this.lab_owniron.text = `${Config.g_nGameGird.value}`;
    this.lab_havesmelt.text = `${purchase.remaining}`;
    this.lab_buykxn_num.text = `${purchase.count}`;
    this.lab_costsmelt.text = `${purchase.total}`;
    this.lab_freekxn.text = `${sale.remaining}`;
    this.lab_sellkxn_num.text = `${sale.count}`;
    this.lab_changecoin.text = `${sale.total}`;
  }

  // ---- the wallet

  /** Called when the player has logged in to his wallet, or must log in again. */
  private onLoginChange() {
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
    account.sendRequest(
      '/api/outSideCall/v2.0/getCrystalDetail',
      {},
      {
        onSuccess: (reply) => {
          if (openPage && walletSettings.page) {
            const url = `${walletSettings.page}/home?token=${encodeURIComponent(token)}`;
            globalThis.open?.(url, '_blank', 'noopener,noreferrer');
          }
          this.myKXN = Number(readText(reply, 'data', 'crystalTotal')) || 0;
          this.lab_havekxn.text = `${Math.trunc(this.myKXN)}`;
          this.updateRemaining();
        },
        onRefused: (reply) => {
          // The web page needs a valid login.
          if (openPage) account.reLogin();
          else account.showRefusal(readText(reply, 'message'));
        },
      },
      token,
    );
  }

  /**
   * Opens the place where players trade tokens: a screen of the host app, or a web page. The player must first log in to
   * his wallet.
   */
  kxnTrade() {
    const { isLogin, token } = this.account;
    if (!isLogin) return this.account.bindAccount();
    Config.g_crystal_token = token;
    if (netHost.hasHostApp()) netHost.sendtonative('openShop', token);
    else this.getMyKXN({ openPage: true });
  }

  showHelp() {
    onShowTip('击败各地图的首领，有机会获得黑铁矿。');
  }

  // ---- ore into tokens

  /** Opens one of the two forms for an exchange. The player must be logged in to his wallet. */
  private openForm(form: Node) {
    if (!this.account.isLogin) return this.account.promptLogin();
    form.active = true;
    this.getMyKXN();
  }

  /** Opens the form to exchange ore for tokens. */
  buyKXN() {
    this.openForm(this.bg_buy);
  }

  /** Changes what the player wants to exchange: ore for tokens (`purchase`), or tokens for diamonds (`sale`). */
  private setAmounts({
    purchase = this.purchase,
    sale = this.sale,
  }: {
    purchase?: ExchangeAmounts;
    sale?: ExchangeAmounts;
  }) {
    this.purchase = purchase;
    this.sale = sale;
    this.showAmounts();
  }

  /** Chooses one token more or less to get for ore. */
  private changePurchase(change: 1 | -1) {
    const tokenPrice = orePriceOf(1, this.rate);
    // With each token, the player pays its price more, and keeps as much less ore.
    const perToken = { total: tokenPrice, remaining: tokenPrice };
    this.setAmounts({ purchase: changeCount(this.purchase, change, perToken) });
  }
  minusKxnNum() {
    this.changePurchase(-1);
  }
  plusKxnNum() {
    this.changePurchase(1);
  }
  /** Chooses as many tokens as the player can pay for. */
  maxKxnNum() {
    const tokenPrice = orePriceOf(1, this.rate);
    if (tokenPrice === 0) return;
    const { value: ownedOre } = Config.g_nGameGird;
    const count = Math.floor(ownedOre / tokenPrice);
    const price = orePriceOf(count, this.rate);
    this.setAmounts({ purchase: { count, total: price, remaining: ownedOre - price } });
  }

  /** Exchanges ore for the chosen number of tokens. */
  sendBuyKXN() {
    const { count } = this.purchase;
    if (count === 0) return onShowTip('冶炼数量不能为0');
    const availableTokens = this.serverTokens + this.unexchangedTokens;
    if (availableTokens < count) return onShowTip('当前未兑换KXN总量不足！');
    this.exchange = { type: CM.BUYCRISTAL, num: count };
    this.sendExchangeMsg();
  }

  /** Closes the form to exchange ore for tokens, and clears it. */
  closeBuy() {
    this.bg_buy.active = false;
    const { g_nGameGird: ore } = Config;
    this.setAmounts({ purchase: { ...NOTHING_CHOSEN, remaining: ore.value } });
  }

  // ---- tokens into diamonds

  /** Opens the form to exchange tokens for diamonds. */
  sellKXN() {
    this.openForm(this.bg_sell);
  }

  private changeSale(change: 1 | -1) {
    this.setAmounts({ sale: changeCount(this.sale, change, { remaining: 1, total: this.diamondsPerToken }) });
  }
  minusSellNum() {
    this.changeSale(-1);
  }
  plusSellNum() {
    this.changeSale(1);
  }
  /** Chooses all tokens that the player has. */
  maxSellNum() {
    this.setAmounts({ sale: { count: this.myKXN, total: this.myKXN * this.diamondsPerToken, remaining: 0 } });
  }

  /** Exchanges the chosen number of tokens for diamonds. */
  sendSellKXN() {
    const num = Math.trunc(this.sale.count);
    if (num === 0) return onShowTip('兑换数量不能为0！');
    this.exchange = { type: CM.SELLCRISTAL, num };
    this.sendExchangeMsg();
  }

  /** Closes the form to exchange tokens for diamonds, and clears it. */
  closeSell() {
    this.bg_sell.active = false;
    this.setAmounts({ sale: { ...NOTHING_CHOSEN, remaining: this.myKXN } });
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

  /** Closes the form for the security code, and forgets the exchange that it would confirm. */
  closeSpsw() {
    this.bg_secondPsw.active = false;
    this.spswBox.text = '';
    this.exchange = null;
  }
}

/** Informs the host application that the wallet opens or closes. Only needed if the player has logged in through it. */
function informHost({ isOpen }: { isOpen: boolean }) {
  const { quorlAPP: isInsideHost, cur_game_type: loginType } = Config;
  if (isInsideHost && loginType === LOGIN_TYPE.host) walletHost.openDeal(isOpen ? 1 : 0);
}

export const crystalWin: WindowDefinition = {
  prefab: prefab('prefab/crystal/CrystalBg', crystalLayout, CrystalWin),
  hidesOnClose: true,
};
