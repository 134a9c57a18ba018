import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import { rgbCode } from '../../defs/palette';
import { TextTag } from '../../engine/text/tag';
import type { ObjectRole } from '../actors/object-role';
import { tagLayer } from '../map/map-layers';
import { findGuildLine, formatNameLabel, parseActorName } from './actor-texts';

const { MONSTER, NPC, PLAYER } = OBJECT_Type;
const WHITE = '#ffffff';
const LINE_HEIGHT = 17;
/** Pixels between the actor's cell and its name. Generals are taller. */
const NAME_OFFSET_Y = 50;
const GENERAL_NAME_OFFSET_Y = 100;
/** Click area of an NPC without a name: x, y, width, height. */
const NAMELESS_AREA = [0, 0, 70, 90];

/** Name label of an actor. */
export class Name {
  private readonly nameLab = new TextTag('lab_name');
  /** Lines of the name string; the name itself is the first. */
  private lines: readonly string[] = [];
  /** Full label text, independent of the settings. */
  text = '';
  /** Name string as the server sent it. */
  cur_name = '';
  /** Pixels by which the health bar moves up to make room for the lines above the name. */
  extraLinesHeight = 0;

  constructor(private readonly actor: ObjectRole) {}

  /** Sets up the label for another actor. */
  init(name: string | undefined) {
    // NPCs have no health bar above the name, so there is room for a second line.
    const pivot = this.actor.type === NPC ? ([0.5, 1] as const) : ([0.5, 0.5] as const);
    this.nameLab.setup({ size: 14, outline: Config.g_strokewidth, lineHeight: LINE_HEIGHT, pivot });
    this.lines = [];
    this.text = '';
    this.cur_name = '';
    this.nameLab.attachTo(tagLayer('roleLabLayer'), this.actor.node);
    this.updateName(name);
  }

  /** Shows a new name. `colour`, an index of the palette or a colour text, applies if the name brings none. */
  updateName(text: string | undefined, colour?: string | number) {
    const { actor } = this;
    if (actor.is_die) return;
    const name = parseActorName(text);
    this.lines = name.lines;
    this.text = formatNameLabel(actor.type, name.lines);
    // The area in which a click reaches an NPC. Without a name, its size is fixed.
    if (name.isNameless) actor.npcClickAreaData = [...NAMELESS_AREA];
    else if (actor.type === NPC) actor.npcClickAreaData = [0, 0, actor.node.width, actor.node.height];
    if (name.lines.length > 0 && text) this.storeOwnerAndGuild(text, name);
    const givenColour = typeof colour === 'number' ? rgbCode.Get2RGB(colour) : colour;
    this.nameLab.color = name.color ?? givenColour ?? WHITE;
    this.applySettings();
  }

  /** Stores what an actor's name says about him: the owner of a pet, or the guild of a player. */
  private storeOwnerAndGuild(text: string, { master, OwnerID, lines }: ReturnType<typeof parseActorName>) {
    const { actor } = this;
    this.cur_name = text;
    const isOwnPet = master !== undefined && master === Config.g_playerName;
    if (isOwnPet && actor.type === MONSTER && actor.OwnerID === 0) actor.OwnerID = Config.playerID;
    if (OwnerID !== undefined) actor.OwnerID = OwnerID;
    if (actor.type === PLAYER) actor.guildName = findGuildLine(lines);
  }

  set colour(index: number) {
    if (this.text) this.nameLab.color = rgbCode.Get2RGB(index);
  }

  /** Applies the settings and the actor's state to text and visibility. */
  applySettings() {
    const { type, is_halo: isTarget, is_die } = this.actor;
    const { nameshow3: showsPlayers, ShowName: hidesGuilds } = Config.GlobalCfglist;
    const isNameOnly = type === PLAYER && showsPlayers && hidesGuilds && !isTarget;
    this.nameLab.text = isNameOnly ? formatNameLabel(type, this.lines, { isNameOnly: true }) : this.text;
    this.nameLab.visible = !is_die && this.isShownBySettings();
    const hasBarAbove = type !== NPC && this.nameLab.visible;
    const lineCount = this.nameLab.text.split('\n').length;
    this.extraLinesHeight = hasBarAbove ? LINE_HEIGHT * (lineCount - 1) : 0;
  }

  /** The settings show the names of this kind of actor. */
  private isShownBySettings() {
    const { type, OwnerID } = this.actor;
    const {
      nameshow1: showsMonsters,
      nameshow2: showsNpcs,
      nameshow3: showsPlayers,
      nameshow4: showsPets,
    } = Config.GlobalCfglist;
    if (type === NPC) return showsNpcs === true;
    // Without health bars, only NPCs keep their names.
    if (!Config.G_SHOW_ROLE_HP) return false;
    if (type === PLAYER) return showsPlayers === true;
    const isPet = OwnerID !== 0;
    return (isPet ? showsPets : showsMonsters) === true;
  }

  /** Moves the name up over a figure that is `extraHeight` pixels taller than a person. */
  setHeight(extraHeight: number) {
    const offsetY = this.actor.isWuJiang() ? GENERAL_NAME_OFFSET_Y : NAME_OFFSET_Y;
    this.nameLab.setPosition(0, extraHeight + this.extraLinesHeight / 2 + offsetY);
  }

  removeFromMap() {
    this.nameLab.detach();
  }
}
