import { noReply, refuse } from '../answers';
import { leaderName } from '../guild/guild';
import { ownGuild } from '../guild/membership';
import { requireAlive } from '../items/bag';
import { revivalCommands } from '../play/reviving';
import { serverPacket } from '../server-packet';
import { systemMessage } from '../social/chat-messages';
import { runCommand } from '../social/commands';
import type { Character } from '../world/character';
import type { Realm } from '../world/realm';
import type { WorldHandlers } from '../world/request';
import { choiceHandlers } from './choices';
import { emptyBoxes } from './dialog-boxes';
import { WANTED_LETTER } from './errands';
import { speechPage } from './pages';
import { guidePlayerTo, storyChoices } from './story';
import { DialogNpc, isInTalkRange, requireNearbyNpc } from './townspeople';

/** What an NPC offers: giving him a letter only if the player has one, ending a guild only to its leader. */
function availableChoices(realm: Realm, character: Character, { townsman: { choices } }: DialogNpc) {
  const hasLetter = character.items.bag.some(({ name }) => name === WANTED_LETTER.name);
  const guild = ownGuild(realm, character);
  const isGuildLeader = guild !== undefined && leaderName(guild) === character.name;
  return choices.filter(([, command]) => {
    if (command === '@letter') return hasLetter;
    if (command === '@disband') return isGuildLeader;
    return true;
  });
}

/** Splits a command: "@buy 木剑", or "@@message(prompt)" and what was typed behind a line end. */
function parseCommand(text: string) {
  const [command = '', typedText] = text.split('\r');
  const [word = '', argument = ''] = command.split(/[ (]/);
  return { word, argument: typedText ?? argument };
}

export const dialogAnswers: WorldHandlers = {
  CLICKNPC: {
    handle: ({ realm, character, message: { record: npcId } }) => {
      // Another page would replace the one on which a dead player chooses how to rise.
      if (character.dead) return character.offerRevival();
      const npc = character.visibleIds.has(npcId) ? realm.actors.get(npcId) : undefined;
      // He stands at the edge of the screen: the player walks to him first.
      if (npc instanceof DialogNpc && !isInTalkRange(character, npc))
        return guidePlayerTo(character, { ...npc.townsman, isNpc: true });
      const talker = requireNearbyNpc(realm, character, npcId);
      const { kind, greeting } = talker.townsman;
      // A talk begins with a new window and with empty boxes.
      emptyBoxes(character);
      character.send(serverPacket('MERCHANTDLGCLOSE', { record: npcId }));
      character.send(
        speechPage(talker, greeting, [...storyChoices(character, kind), ...availableChoices(realm, character, talker)]),
      );
    },
    refusal: noReply,
  },

  /** A choice on the page of an NPC, or on another page that the server has opened. */
  MERCHANTDLGSELECT: {
    handle: (request) => {
      const { realm, character, message } = request;
      const { record: speakerId } = message;
      const text = message.decodeText();
      const revive = revivalCommands.get(text);
      if (revive) {
        // Somebody else may have revived him already.
        if (character.dead) revive(realm, character);
        return;
      }
      requireAlive(character);
      // The page was opened by a button of the main screen, not by an NPC.
      if (speakerId === character.id) return runCommand(request, text);
      const talker = requireNearbyNpc(realm, character, speakerId);
      const { word, argument } = parseCommand(text);
      const handleChoice = choiceHandlers.get(word) ?? refuse();
      handleChoice(request, talker, argument);
    },
    refusal: noReply,
    explanation: () => systemMessage('现在不行。'),
  },
};
