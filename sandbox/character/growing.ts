import { TNakedAbility } from '../../src/defs/records/ability';
import { refuse } from '../answers';
import { broadcastLook } from '../items/wearing';
import { abilityMessage } from '../play/ability';
import type { Character } from '../world/character';
import { applyStats } from '../world/equipped-fighter';
import type { WorldHandlers } from '../world/request';
import { bonusStats } from './growth';
import {
  bonusPointsMessage,
  fashionAndCasketMessage,
  heroFashionMessage,
  traitsMessage,
  unspentPoints,
} from './growth-messages';

const HERO_REQUEST_TAG = 2;

/** Opens the jewel casket, which stays open from then on. */
export function openCasket(character: Character) {
  character.savedData.character.hasCasket = true;
  character.send(fashionAndCasketMessage(character));
}

/** Bonus points and fashion. */
export const growingAnswers: WorldHandlers = {
  ADJUST_BONUS: {
    handle: ({ character, message }) => {
      const { record: remainingPoints } = message;
      const { invested } = character.savedData.character;
      const change = TNakedAbility.read(message.decode());
      const spent = bonusStats.reduce((sum, field) => sum + change[field], 0);
      const isValid = remainingPoints >= 0 && bonusStats.every((field) => change[field] >= 0);
      if (!isValid || spent + remainingPoints !== unspentPoints(character)) refuse();
      for (const field of bonusStats) invested[field] = (invested[field] ?? 0) + change[field];
      applyStats(character);
      character.send(
        bonusPointsMessage(character),
        abilityMessage(character),
        traitsMessage(character),
        character.healthMessage(),
      );
    },
    refusal: ({ character }) => bonusPointsMessage(character),
  },

  SHOWFASHION: {
    handle: ({ realm, character, message: { tag: whose } }) => {
      const growth = character.savedData.character;
      if (whose === HERO_REQUEST_TAG) {
        growth.heroShowsFashion = !growth.heroShowsFashion;
        character.hero?.refreshLook();
        return character.send(heroFashionMessage(character));
      }
      growth.showsFashion = !growth.showsFashion;
      character.send(fashionAndCasketMessage(character));
      broadcastLook(realm, character);
    },
    refusal: ({ character, message: { tag: whose } }) =>
      (whose === HERO_REQUEST_TAG ? heroFashionMessage : fashionAndCasketMessage)(character),
  },
};
