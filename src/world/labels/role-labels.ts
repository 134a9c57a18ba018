import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import { holdPlayer, releasePlayer } from '../../defs/may-act';
import type { TActorIcon } from '../../defs/records/actor';
import { EventMgr } from '../../engine/event-bus';
import type { TextTag } from '../../engine/text/tag';
import { Node, type Point } from '../../engine/tree/node';
import type { ActorLabels, HealthValues } from '../actors/actor-labels';
import type { ObjectRole } from '../actors/object-role';
import { mapLayer } from '../map/map-layers';
import { ActorIcons } from './actor-icons';
import { CBlood } from './c-blood';
import { ChatBox, chatBox } from './chat-box';
import { showvaule } from './floating-numbers';
import { Name } from './name';
import { Stall } from './stall';
import { Title } from './title';

/** Pixels between the actor's cell and its chat bubble, if the name has one line. */
const BUBBLE_OFFSET_Y = 112;
const BUBBLE_NAME = 'obj_chatBox';

/** Labels of one actor. Each kind of label has its own map layer, so that labels of one kind share draw calls. */
export class RoleLabels implements ActorLabels {
  private readonly txt_name: Name;
  private readonly icons: ActorIcons;
  // Created on first use; most actors have none of these.
  private Blood: CBlood | null = null;
  private title: Title | null = null;
  private stall: Stall | null = null;
  private readonly floatingNumbers = new Set<TextTag>();
  /** Holds title, stall sign and bubble above all actors. */
  private overheadNode: Node | null = null;
  /** How much taller than a person the figure is, in pixels. */
  private extraHeight = 0;
  /** `extraHeight` plus the height of the additional lines of the name. All labels above the name are raised by this. */
  private extraHeightAboveName = 0;

  constructor(private readonly actor: ObjectRole) {
    this.txt_name = new Name(actor);
    this.icons = new ActorIcons(actor);
  }

  // ---- set-up and removal

  /** Sets up name, health bar and the other labels for a new actor on the node. */
  init() {
    const { actor } = this;
    if (actor.type !== OBJECT_Type.NPC) {
      this.Blood ??= new CBlood(actor);
      this.Blood.Init(actor.type === OBJECT_Type.PLAYER);
    }
    if (this.overheadNode) this.addToMap(this.overheadNode);
    this.txt_name.init(actor.data?.str);
    this.icons.applySettings();
    this.positionAll(0);
    this.visibleObjectBlood();
  }

  /** Called with each frame of the actor. `extraHeight` is how much taller than a person the figure is, in pixels. */
  setHeight(extraHeight: number) {
    const extraHeightAboveName = extraHeight + this.txt_name.extraLinesHeight;
    const hasChanged = extraHeight !== this.extraHeight || extraHeightAboveName !== this.extraHeightAboveName;
    if (hasChanged) this.positionAll(extraHeight);
  }

  /** Places all labels above the figure, and those above the name also above its additional lines. */
  private positionAll(extraHeight: number) {
    this.extraHeight = extraHeight;
    this.extraHeightAboveName = extraHeight + this.txt_name.extraLinesHeight;
    this.txt_name.setHeight(extraHeight);
    this.Blood?.setHeight(this.extraHeightAboveName);
    this.title?.setHeight(this.extraHeightAboveName);
    this.stall?.setHeight(this.extraHeightAboveName);
  }

  /** Removes the labels when the actor is removed. They are used again for another one. */
  clear() {
    this.icons.deleteTitleAnim();
    this.txt_name.removeFromMap();
    this.Blood?.removeFromMap();
    this.title?.clear();
    this.stall?.clear();
    this.overheadNode?.child(BUBBLE_NAME)?.destroy();
    this.removeNumbers();
    this.overheadNode?.removeFromParent();
  }

  private removeNumbers() {
    for (const number of this.floatingNumbers) number.detach();
    this.floatingNumbers.clear();
  }

  /** Called when the actor's node is destroyed. The labels lie in layers of the map, not under it. */
  destroy() {
    this.txt_name.removeFromMap();
    this.Blood?.removeFromMap();
    this.removeNumbers();
    this.overheadNode?.destroy();
  }

  // ---- name and title

  get text() {
    return this.txt_name.text;
  }

  get cur_name() {
    return this.txt_name.cur_name;
  }

  changename(name: string, colour?: number | string) {
    this.txt_name.updateName(name, colour);
  }

  setNameColour(index: number) {
    this.txt_name.colour = index;
  }

  /** Shows the title of the player's current look. The label for it is created with the first title. */
  updateTitle() {
    if (!this.title && !Title.isShown(this.actor)) return;
    if (!this.title) {
      this.title = new Title(this.actor);
      this.title.setHeight(this.extraHeightAboveName);
      this.ensureOverheadNode().addChild(this.title.node, 0);
    }
    this.title.updateTitle();
  }

  SetIconGif(icons: readonly TActorIcon[]) {
    this.icons.SetIconGif(icons);
  }

  SetIcon(icons: readonly TActorIcon[]) {
    this.icons.SetIcon(icons);
  }

  // ---- stall

  /** Shows or hides the sign of a stall. The player can't act while he has one. */
  stallssetting(isOpen: boolean) {
    if (this.actor.isMe && isOpen) holdPlayer('stall');
    else if (this.actor.isMe) releasePlayer('stall');
    if (isOpen) this.ensureStall().show(true);
    else this.stall?.show(false);
  }

  stallsname(text: string) {
    this.ensureStall().text = text;
  }

  get stallText() {
    return this.stall?.isShown ? this.stall.text : '';
  }

  get lastStallName() {
    return this.stall?.text ?? '';
  }

  isOnStallSign(screenPoint: Point) {
    return this.stall?.contains(screenPoint) ?? false;
  }

  /** The sign over the player's stall, which is created when he opens his first one. */
  private ensureStall() {
    if (this.stall) return this.stall;
    this.stall = new Stall(this.ensureOverheadNode());
    this.stall.setHeight(this.extraHeightAboveName);
    return this.stall;
  }

  // ---- health

  get curBlood() {
    return this.Blood?.curBlood ?? 0;
  }

  /** Shows new health values in the health bar and, for the player's target, in the panel about it. */
  updateObjectBlood(values: HealthValues) {
    const { actor, Blood } = this;
    if (!Blood) return;
    Blood.SetCurBloodNum(values);
    if (actor.id === Config.lockingID)
      EventMgr.raiseEvent('updateTargetHp', [values.hp, values.maxHp, actor.type === OBJECT_Type.PLAYER]);
    this.visibleObjectBlood();
  }

  /** Shows or hides health bar and name by the actor's state and the settings. */
  visibleObjectBlood() {
    const { actor } = this;
    const isShown = !actor.is_die && Config.G_SHOW_ROLE_HP && Config.GlobalCfglist.showhp === true;
    const isGeneral = actor.isWuJiang();
    // Generals have a health bar, but no numbers above it.
    this.Blood?.setBloodVisible(isShown && actor.type !== OBJECT_Type.NPC, isGeneral);
    this.txt_name.applySettings();
  }

  /** Refills the health bar of a revived actor. */
  AliveBlood() {
    this.Blood?.AliveBlood();
    this.visibleObjectBlood();
  }

  addJobAndLevel(level: number) {
    this.Blood?.writeText(level);
  }

  /** Called when the display settings or the type of the map have changed. */
  applySettings() {
    this.Blood?.showBlueBar();
    this.Blood?.writeText();
    this.visibleObjectBlood();
    this.icons.applySettings();
    this.updateTitle();
  }

  // ---- chat bubble and numbers

  /** Shows a chat bubble in place of the last one. */
  showChatTxt(text: string) {
    const overheadNode = this.ensureOverheadNode();
    overheadNode.child(BUBBLE_NAME)?.destroy();
    const bubble = overheadNode.addChild(chatBox.instantiate());
    bubble.setPosition(0, BUBBLE_OFFSET_Y + this.extraHeightAboveName);
    bubble.getComponent(ChatBox)?.showMsg(text);
  }

  showvaule(kind: number, change?: number) {
    showvaule(this.actor, this.floatingNumbers, kind, change);
  }

  /** The node for title, stall sign and chat bubble, which is created on first use. */
  private ensureOverheadNode() {
    if (this.overheadNode) return this.overheadNode;
    this.overheadNode = new Node('obj_over');
    this.overheadNode.follow(this.actor.node);
    this.addToMap(this.overheadNode);
    return this.overheadNode;
  }

  showOverhead(isShown: boolean) {
    if (this.overheadNode) this.overheadNode.active = isShown;
  }

  /** Shows the node for title, stall sign and chat bubble in the layer for it. */
  private addToMap(overheadNode: Node) {
    overheadNode.active = true;
    const layer = mapLayer('roleTitelLayer');
    layer?.addChild(overheadNode);
    // The map layer deactivates this layer while it is empty.
    if (layer) layer.active = true;
  }
}
