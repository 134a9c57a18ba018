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
    handle: ({ character, message: { record } }) => {
      if (record < 0 || record >= ATTACK_MODE_COUNT) refuse();
      character.savedData.scene.attackMode = record;
      character.send(serverPacket('ATTATCKMODE', { record }));
    },
    refusal: ({ character }) => serverPacket('ATTATCKMODE', { record: character.savedData.scene.attackMode }),
  },

  GUI: {
    handle: (request) => {
      const text = request.message.decodeText();
      // The client has closed the page on which a dead player chooses, so it is sent again.
      if (request.character.dead && request.message.record === BUTTON_RECORD) return request.character.offerRevival();
      if (text === 'openhook') return request.character.send(serverPacket('HANGUP'));
      if (text === 'stophook') return request.character.send(serverPacket('HANGUPCLOSE'));
      runCommand(request, text);
    },
    refusal: noReply,
    explanation: () => systemMessage('此功能尚未开放。'),
  },

  SOFTCLOSE: { handle: ({ character }) => character.savePosition(), refusal: noReply },
};
