import { GOLD_TYPE } from '../../src/defs/enums';
import { refuse, silence } from '../answers';
import { addTo, amountOf, pursesOf } from '../items/purse';
import { tell } from '../tell';
import type { Ask, Requests } from '../world/ask';
import { ownerBy, readForm, type Wallet } from './wallet-service';

/** What a token costs in ore, the fee in percent, its price, and what is taken off when it is sold. */
const RATE = { ExchangePer: 100, Commision: 5, Price: 0.3, AddPer: 10 };
const oreFor = (tokens: number) => Math.ceil(RATE.ExchangePer * (1 + RATE.Commision / 100) * tokens);
const DIAMONDS = Math.floor(100 * RATE.Price * (1 - RATE.AddPer / 100));

/** The owner who asks for an exchange, and the number of tokens. */
function order({ realm, message }: Ask) {
  const { wallet } = realm.shared;
  const { num, token } = readForm(message.text());
  const owner = ownerBy(wallet, `${token}`) ?? refuse();
  if (typeof num !== 'number' || !Number.isInteger(num) || num <= 0) refuse();
  return { wallet, owner, num };
}

const booked = ({ total, pool }: Wallet, num: number) =>
  JSON.stringify({ TotalNum: total, PoolNum: pool, TradeNum: num });

/** The game's server exchanges ore and diamonds with the wallet. */
export const walletAnswers: Requests = {
  QUERYCRISTALINFO: {
    grant: ({ realm, character }) => {
      const { total, pool } = realm.shared.wallet;
      character.send(
        tell('CRISTALINFO', { body: JSON.stringify({ ...RATE, CristalCount: total, CristalPoolCount: pool }) }),
      );
    },
    refusal: silence,
  },

  BUYCRISTAL: {
    grant: (ask) => {
      const { character } = ask;
      const { wallet, owner, num } = order(ask);
      const cost = oreFor(num);
      if (cost > amountOf(character, GOLD_TYPE.g_nGameGird) || num > wallet.pool) refuse();
      addTo(character, GOLD_TYPE.g_nGameGird, -cost);
      wallet.pool -= num;
      owner.tokens += num;
      character.send(...pursesOf(character), tell('BUYCRISTAL', { record: 1, body: booked(wallet, num) }));
    },
    refusal: () => tell('BUYCRISTAL', { record: 2 }),
  },

  SELLCRISTAL: {
    grant: (ask) => {
      const { character } = ask;
      const { wallet, owner, num } = order(ask);
      if (num > owner.tokens) refuse();
      owner.tokens -= num;
      wallet.pool += num;
      addTo(character, GOLD_TYPE.g_nGameDiamond, num * DIAMONDS);
      character.send(...pursesOf(character), tell('SELLCRISTAL', { record: 1, body: booked(wallet, num) }));
    },
    refusal: () => tell('SELLCRISTAL', { record: 2 }),
  },
};
