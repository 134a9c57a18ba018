import type { TActorIcon } from '../../defs/records/actor';
import type { Point } from '../../engine/tree/node';

/** Health values of a message. Missing values stay unchanged. */
export interface HealthValues {
  hp: number;
  maxHp: number;
  mp?: number;
  maxMp?: number;
}

/**
 * Name, health bar, title, stall sign and chat bubble over an actor's head.
 */
export interface ActorLabels {
  /** Sets up the labels for a new actor on the node. */
  init(): void;
  /** Places the labels above the figure; `extraHeight` is how much taller than a person it is, in pixels. */
  setHeight(extraHeight: number): void;
  /** Shows the title of the player's current look. */
  updateTitle(): void;
  /** Shows or hides title, stall sign and chat bubble, together with a corpse. */
  showOverhead(isShown: boolean): void;
  /** Removes the labels when the node is pooled. */
  clear(): void;
  /** Destroys the labels with the node. */
  destroy(): void;

  /** Text of the name label, with line breaks. */
  readonly text: string;
  /** Name string as the server sent it. */
  readonly cur_name: string;
  /** `colour`: an index of the palette, or a colour text. */
  changename(name: string, colour?: number | string): void;
  setNameColour(index: number): void;
  /** Applies the display settings again. */
  applySettings(): void;

  /** Plays the icon animations that a message lists. */
  SetIconGif(icons: readonly TActorIcon[]): void;
  SetIcon(icons: readonly TActorIcon[]): void;

  /** Shows or hides the stall sign. */
  stallssetting(isOpen: boolean): void;
  /** Writes the stall's name over the sign. */
  stallsname(text: string): void;
  /** Text over the stall sign. */
  readonly stallText: string;
  /** Name of the player's stall, or of the one that he has closed. */
  readonly lastStallName: string;
  isOnStallSign(screenPoint: Point): boolean;

  /** Current value of the health bar. */
  readonly curBlood: number;
  /** Shows new health values in the health bar. */
  updateObjectBlood(values: HealthValues): void;
  /** Shows or hides health bar and name by the actor's state and the settings. */
  visibleObjectBlood(): void;
  /** Refills the health bar of a revived actor. */
  AliveBlood(): void;
  /** Writes a new level behind the health. */
  addJobAndLevel(level: number): void;

  /** Shows a chat bubble. */
  showChatTxt(text: string): void;
  /** Plays a floating number or status word; `kind` is a message id or an `ACTOR_EFFECT`. */
  showvaule(kind: number, change?: number): void;
}
