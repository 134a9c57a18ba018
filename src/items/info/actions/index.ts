import { bagActions } from './bag-actions';
import { heroActions } from './hero-actions';
import type { ActionTable } from './item-action';
import { npcActions } from './npc-actions';
import { tradeActions } from './trade-actions';
import { wornActions } from './worn-actions';

/** The actions of all buttons on cards. */
export const itemActions: ActionTable = {
  ...bagActions,
  ...wornActions,
  ...heroActions,
  ...npcActions,
  ...tradeActions,
};
