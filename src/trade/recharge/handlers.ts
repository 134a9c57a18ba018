import { SM } from '../../defs/ids';
import type { Handlers } from '../../net/dispatcher';
import { getMoneyPay } from './pay-text';

export const payHandlers: Handlers = { [SM.SENDWEBBROWSER]: ({ body: text }) => getMoneyPay(text) };
