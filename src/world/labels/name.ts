import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import { rgbCode } from '../../defs/palette';
import { TextTag } from '../../engine/text/tag';
import type { ObjectRole } from '../actors/object-role';
import { tagLayer } from '../map/map-layers';
import { guildOfName, nameLabel, readActorName } from './actor-texts';

const { MONSTER, NPC, PLAYER } = OBJECT_Type;
const WHITE = '#ffffff';
const LINE = 17;
/** Click area of an NPC without a name. */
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
  rise = 0;

  constructor(private readonly actor: ObjectRole) {}

  init(name: string | undefined) {
    // NPCs have no health bar above the name, so there is room for a second line.
    const pivot = this.actor.type === NPC ? ([0.5, 1] as const) : ([0.5, 0.5] as const);
    this.nameLab.setup({ size: 14, outline: Config.g_strokewidth, lineHeight: LINE, pivot });
    this.lines = [];
    this.text = '';
    this.cur_name = '';
    this.nameLab.enter(tagLayer('roleLabLayer'), this.actor.node);
    this.updateName(name);
  }

  updateName(text: string | undefined, colour?: string | number) {
    const { actor } = this;
    if (actor.is_die) return;
    const name = readActorName(text);
    this.lines = name.lines;
    this.text = nameLabel(actor.type, name.lines);
    if (name.isNameless) actor.npcClickAreaData = [...NAMELESS_AREA];
    if (name.lines.length > 0 && text) this.updateActor(text, name);
    const given = typeof colour === 'number' ? rgbCode.Get2RGB(colour) : colour;
    this.nameLab.color = name.color ?? given ?? WHITE;
    this.refresh();
  }

  /** Stores what the name says about the actor. */
  private updateActor(text: string, { master, OwnerID, lines }: ReturnType<typeof readActorName>) {
    const { actor } = this;
    this.cur_name = text;
    const isOwnPet = master !== undefined && master === Config.g_playerName;
    if (isOwnPet && actor.type === MONSTER && actor.OwnerID === 0) actor.OwnerID = Config.playerID;
    if (OwnerID !== undefined) actor.OwnerID = OwnerID;
    if (actor.type === PLAYER) actor.guildName = guildOfName(lines);
    if (actor.type === NPC) actor.npcClickAreaData = [0, 0, actor.node.width, actor.node.height];
  }

  set colour(index: number) {
    if (this.text) this.nameLab.color = rgbCode.Get2RGB(index);
  }

  /** Applies the settings and the actor's state to text and visibility. */
  refresh() {
    const { type, is_halo, is_die } = this.actor;
    const { nameshow3, ShowName } = Config.GlobalCfglist;
    const isShort = type === PLAYER && nameshow3 && ShowName && !is_halo;
    this.nameLab.text = isShort ? nameLabel(type, this.lines, { isNameOnly: true }) : this.text;
    this.nameLab.visible = !is_die && this.isWanted();
    const hasRoom = type === NPC || !this.nameLab.visible;
    this.rise = hasRoom ? 0 : LINE * (this.nameLab.text.split('\n').length - 1);
  }

  private isWanted() {
    const { type, OwnerID } = this.actor;
    const { nameshow1, nameshow2, nameshow3, nameshow4 } = Config.GlobalCfglist;
    if (type === NPC) return nameshow2 === true;
    if (!Config.G_SHOW_ROLE_HP) return false;
    if (type === PLAYER) return nameshow3 === true;
    return (OwnerID === 0 ? nameshow1 : nameshow4) === true;
  }

  place(lift: number) {
    const height = this.actor.isWuJiang() ? 100 : 50;
    this.nameLab.setPosition(0, lift + this.rise / 2 + height);
  }

  leave() {
    this.nameLab.leave();
  }
}
