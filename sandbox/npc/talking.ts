import { refuse, silence } from '../answers';
import { leaderOf } from '../guild/guild';
import { ownGuild } from '../guild/membership';
import { needLife } from '../items/handing';
import { revivals } from '../play/reviving';
import { runCommand } from '../social/commands';
import { notice } from '../social/speech';
import { tell } from '../tell';
import type { Requests } from '../world/ask';
import type { Character } from '../world/character';
import type { Realm } from '../world/realm';
import { emptyBoxes } from './boxes';
import { choices } from './choices';
import { WANTED } from './errands';
import { answer } from './pages';
import { storyOffer } from './story';
import { type Talker, talkerNear } from './townspeople';

/** What an NPC offers: giving him a letter only if the player has one, ending a guild only to its leader. */
function offersFor(realm: Realm, character: Character, { townsman: { offers } }: Talker) {
  const hasLetter = character.items.bag.some(({ name }) => name === WANTED.name);
  const guild = ownGuild(realm, character);
  const isGuildLeader = guild !== undefined && leaderOf(guild) === character.name;
  return offers.filter(([, command]) => {
    if (command === '@letter') return hasLetter;
    if (command === '@disband') return isGuildLeader;
    return true;
  });
}

/** The words of a command: "@buy 木剑", or "@@message(prompt)" and what was typed behind a line end. */
function readCommand(text: string) {
  const [command = '', typed] = text.split('\r');
  const [word = '', what = ''] = command.split(/[ (]/);
  return { word, what: typed ?? what };
}

export const talkingAnswers: Requests = {
  CLICKNPC: {
    grant: ({ realm, character, message: { record } }) => {
      // Another page would replace the one on which a dead player chooses how to rise.
      if (character.dead) return character.askToRise();
      const talker = talkerNear(realm, character, record);
      const { kind, says } = talker.townsman;
      // A talk begins with a new window and with empty boxes.
      emptyBoxes(character);
      character.send(tell('MERCHANTDLGCLOSE', { record }));
      character.send(answer(talker, says, [...storyOffer(character, kind), ...offersFor(realm, character, talker)]));
    },
    refusal: silence,
  },

  MERCHANTDLGSELECT: {
    grant: (ask) => {
      const { realm, character, message } = ask;
      const text = message.text();
      const revive = revivals.get(text);
      if (revive) {
        // Somebody else may have revived him already.
        if (character.dead) revive(realm, character);
        return;
      }
      needLife(character);
      // The page was opened by a button of the main screen, not by an NPC.
      if (message.record === character.id) return runCommand(ask, text);
      const talker = talkerNear(realm, character, message.record);
      const { word, what } = readCommand(text);
      const choice = choices.get(word) ?? refuse();
      choice(ask, talker, what);
    },
    refusal: silence,
    excuse: () => notice('现在不行。'),
  },
};
