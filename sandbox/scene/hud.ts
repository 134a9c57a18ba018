import { noReply, refuse } from '../answers';
import { serverPacket } from '../server-packet';
import { systemMessage } from '../social/chat-messages';
import { runCommand } from '../social/commands';
import type { WorldHandlers } from '../world/request';

const ATTACK_MODE_COUNT = 7;
/** `record` of requests from buttons of the main screen. */
const BUTTON_RECORD = -1;

/** Requests of the main screen's buttons. */
export const hudAnswers: WorldHandlers = {
  H5ATTACKMODE: {
    handle: ({ character, message: { record: attackMode } }) => {
      if (attackMode < 0 || attackMode >= ATTACK_MODE_COUNT) refuse();
      character.savedData.scene.attackMode = attackMode;
      character.send(serverPacket('ATTATCKMODE', { record: attackMode }));
    },
    refusal: ({ character }) => serverPacket('ATTATCKMODE', { record: character.savedData.scene.attackMode }),
  },

  /** The command of a button. */
  GUI: {
    handle: (request) => {
      const { character, message } = request;
      const isFromMainScreen = message.record === BUTTON_RECORD;
      const command = message.decodeText();
      // The client has closed the page on which a dead player chooses, so it is sent again.
      if (character.dead && isFromMainScreen) return character.offerRevival();
      // The client has switched automatic fighting itself. A late answer would undo what the player has done since.
      if (command === 'openhook' || command === 'stophook') return;
      runCommand(request, command);
    },
    refusal: noReply,
    explanation: () => systemMessage('此功能尚未开放。'),
  },

  /** The player is about to leave. He is removed from the world when his connection ends. */
  SOFTCLOSE: { handle: ({ character }) => character.savePosition(), refusal: noReply },
};
