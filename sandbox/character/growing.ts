import { TNakedAbility } from '../../src/defs/records/ability';
import { refuse } from '../answers';
import { showDress } from '../items/wearing';
import { ability } from '../play/ability';
import type { Requests } from '../world/ask';
import type { Character } from '../world/character';
import { measure } from '../world/person';
import { fields } from './growth';
import { bonusNews, fashionNews, freePoints, heroFashionNews, traitNews } from './growth-news';

const HERO = 2;

export function openCasket(character: Character) {
  character.parts.character.hasCasket = true;
  character.send(fashionNews(character));
}

/** Bonus points and fashion. */
export const growingAnswers: Requests = {
  ADJUST_BONUS: {
    grant: ({ character, message }) => {
      const { invested } = character.parts.character;
      const change = TNakedAbility.read(message.bytes());
      const spent = fields.reduce((sum, field) => sum + change[field], 0);
      const isSound = fields.every((field) => change[field] >= 0);
      if (!isSound || message.record < 0 || spent + message.record !== freePoints(character)) refuse();
      for (const field of fields) invested[field] = (invested[field] ?? 0) + change[field];
      measure(character);
      character.send(bonusNews(character), ability(character), traitNews(character), character.health());
    },
    refusal: ({ character }) => bonusNews(character),
  },

  SHOWFASHION: {
    grant: ({ realm, character, message: { tag } }) => {
      const own = character.parts.character;
      if (tag === HERO) {
        own.heroShowsFashion = !own.heroShowsFashion;
        character.hero?.showDress();
        return character.send(heroFashionNews(character));
      }
      own.showsFashion = !own.showsFashion;
      character.send(fashionNews(character));
      showDress(realm, character);
    },
    refusal: ({ character, message: { tag } }) => (tag === HERO ? heroFashionNews : fashionNews)(character),
  },
};
