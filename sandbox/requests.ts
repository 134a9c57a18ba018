import { growingAnswers } from './character/growing';
import { lookingAnswers } from './character/looking';
import { generalAnswers } from './companions/generals';
import { heroAnswers } from './companions/hero-answers';
import { heroUsingAnswers } from './companions/hero-using';
import { treasureAnswers } from './companions/treasure-answers';
import { foundingAnswers } from './guild/founding';
import { listAnswers } from './guild/lists';
import { managingAnswers } from './guild/managing';
import { operatingAnswers } from './guild/operating';
import { droppingAnswers } from './items/dropping';
import { stackingAnswers } from './items/stacking';
import { storingAnswers } from './items/storing';
import { usingAnswers } from './items/using';
import { wearingAnswers } from './items/wearing';
import { boxAnswers } from './npc/dialog-boxes';
import { errandAnswers } from './npc/errands';
import { merchantAnswers } from './npc/merchants';
import { storyAnswers } from './npc/story';
import { dialogAnswers } from './npc/talking';
import { blowAnswers } from './play/blows';
import { castingAnswers } from './play/casting';
import { huntingAnswers } from './play/hunting';
import { walkingAnswers } from './play/walking';
import { hudAnswers } from './scene/hud';
import { chatAnswers } from './social/chat';
import { friendAnswers } from './social/friends';
import { mailAnswers } from './social/mails';
import { redPacketAnswers } from './social/red-packets';
import { teamAnswers } from './social/teams';
import { auctionAnswers } from './trade/auction-answers';
import { dealAnswers } from './trade/deal';
import { shopAnswers } from './trade/shop';
import { stallAnswers } from './trade/stall';
import { walletAnswers } from './trade/wallet';
import { entryAnswers } from './world/entering';
import { mapAnswers } from './world/map-changes';
import type { WorldHandlers } from './world/request';

/** All tables of requests to the world. A new table is added here and nowhere else. */
export const requestTables: readonly WorldHandlers[] = [
  entryAnswers,
  mapAnswers,
  auctionAnswers,
  droppingAnswers,
  stackingAnswers,
  storingAnswers,
  usingAnswers,
  wearingAnswers,
  blowAnswers,
  castingAnswers,
  huntingAnswers,
  walkingAnswers,
  lookingAnswers,
  growingAnswers,
  generalAnswers,
  heroAnswers,
  treasureAnswers,
  heroUsingAnswers,
  dialogAnswers,
  merchantAnswers,
  errandAnswers,
  boxAnswers,
  storyAnswers,
  foundingAnswers,
  listAnswers,
  managingAnswers,
  operatingAnswers,
  hudAnswers,
  chatAnswers,
  shopAnswers,
  dealAnswers,
  stallAnswers,
  walletAnswers,
  friendAnswers,
  teamAnswers,
  mailAnswers,
  redPacketAnswers,
];
