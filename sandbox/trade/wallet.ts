import { GOLD_TYPE } from '../../src/defs/enums';
import { noReply, refuse } from '../answers';
import { balanceMessages, balanceOf, changeBalance } from '../items/purse';
import { serverPacket } from '../server-packet';
import type { WorldHandlers, WorldRequest } from '../world/request';
import { ownerWithToken, parseForm, type Wallet } from './wallet-service';

/** What a token costs in ore, the fee in percent, its price, and what is taken off when it is sold. */
const EXCHANGE_RATE = { ExchangePer: 100, Commision: 5, Price: 0.3, AddPer: 10 };
const oreCost = (tokens: number) => Math.ceil(EXCHANGE_RATE.ExchangePer * (1 + EXCHANGE_RATE.Commision / 100) * tokens);
const DIAMONDS_PER_TOKEN = Math.floor(100 * EXCHANGE_RATE.Price * (1 - EXCHANGE_RATE.AddPer / 100));

const EXCHANGE_DONE = 1;
const EXCHANGE_FAILED = 2;

/**
 * Reads who buys or sells tokens of the wallet, and how many. The `token` in the text is that of his session there.
 * Refuses when the request makes no sense.
 */
function readExchange({ realm, message }: WorldRequest) {
  const { wallet } = realm.shared;
  const { num: tokenCount, token } = parseForm(message.decodeText());
  const owner = ownerWithToken(wallet, `${token}`) ?? refuse();
  if (typeof tokenCount !== 'number' || !Number.isInteger(tokenCount) || tokenCount <= 0) refuse();
  return { wallet, owner, tokenCount };
}

const exchangeResult = ({ total, pool }: Wallet, tokenCount: number) =>
  JSON.stringify({ TotalNum: total, PoolNum: pool, TradeNum: tokenCount });

/** The game's server exchanges ore and diamonds with the wallet. */
export const walletAnswers: WorldHandlers = {
  QUERYCRISTALINFO: {
    handle: ({ realm, character }) => {
      const { total, pool } = realm.shared.wallet;
      character.send(
        serverPacket('CRISTALINFO', {
          body: JSON.stringify({ ...EXCHANGE_RATE, CristalCount: total, CristalPoolCount: pool }),
        }),
      );
    },
    refusal: noReply,
  },

  BUYCRISTAL: {
    handle: (request) => {
      const { character } = request;
      const { wallet, owner, tokenCount } = readExchange(request);
      const cost = oreCost(tokenCount);
      if (cost > balanceOf(character, GOLD_TYPE.g_nGameGird) || tokenCount > wallet.pool) refuse();
      changeBalance(character, GOLD_TYPE.g_nGameGird, -cost);
      wallet.pool -= tokenCount;
      owner.tokens += tokenCount;
      character.send(
        ...balanceMessages(character),
        serverPacket('BUYCRISTAL', { record: EXCHANGE_DONE, body: exchangeResult(wallet, tokenCount) }),
      );
    },
    refusal: () => serverPacket('BUYCRISTAL', { record: EXCHANGE_FAILED }),
  },

  SELLCRISTAL: {
    handle: (request) => {
      const { character } = request;
      const { wallet, owner, tokenCount } = readExchange(request);
      if (tokenCount > owner.tokens) refuse();
      owner.tokens -= tokenCount;
      wallet.pool += tokenCount;
      changeBalance(character, GOLD_TYPE.g_nGameDiamond, tokenCount * DIAMONDS_PER_TOKEN);
      character.send(
        ...balanceMessages(character),
        serverPacket('SELLCRISTAL', { record: EXCHANGE_DONE, body: exchangeResult(wallet, tokenCount) }),
      );
    },
    refusal: () => serverPacket('SELLCRISTAL', { record: EXCHANGE_FAILED }),
  },
};
