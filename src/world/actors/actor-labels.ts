import type { Message } from '../../net/message';

/** Health as a message tells it. What is left out stays as it was. */
export interface HealthNews {
  hp: number;
  maxHp: number;
  mp?: number;
  maxMp?: number;
}

/**
 * What is written and drawn over an actor's head: name, health, title, stall.
 */
export interface ActorLabels {
  /** The node shows another actor from now on. */
  begin(): void;
  /** The figure is so much taller than a person. */
  place(lift: number): void;
  /** A player's look was read again; its title may be another one. */
  updateTitle(): void;
  /** The actor has gone; the node waits for the next one. */
  leave(): void;
  /** The node goes for good. */
  destroy(): void;

  /** The name as it is written, in several lines. */
  readonly text: string;
  /** The name as the server sent it. */
  readonly cur_name: string;
  /** `colour`: an index of the palette, or a colour text. */
  changename(name: string, colour?: number | string): void;
  setNameColour(index: number): void;
  /** A setting that decides what is seen of names, health or titles was changed. */
  refresh(): void;

  /** Small animations beside the actor, as a message lists them. */
  SetIconGif(message: Message): void;
  SetIcon(message: Message): void;

  /** The sign over somebody who sells. */
  stallssetting(on: boolean): void;
  stallsname(text: string): void;

  /** Health that the bar shows. */
  readonly curBlood: number;
  updateObjectBlood(news: HealthNews): void;
  /** For one actor: whether health and name are seen, by his state and the settings. */
  visibleObjectBlood(): void;
  /** Back to life, with all health. */
  AliveBlood(): void;
  addJobAndLevel(level: number): void;

  showChatTxt(text: string): void;
  /** A number or a word that rises from the actor; `kind` is a message id or one of the client's own kinds. */
  showvaule(kind: number, change?: number): void;
}
