import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import { holdPlayer, releasePlayer } from '../../defs/may-act';
import type { TActorIcon } from '../../defs/records/actor';
import { EventMgr } from '../../engine/event-bus';
import type { TextTag } from '../../engine/text/tag';
import { Node, type Point } from '../../engine/tree/node';
import type { ActorLabels, HealthNews } from '../actors/actor-labels';
import type { ObjectRole } from '../actors/object-role';
import { mapLayer } from '../map/map-layers';
import { ActorIcons } from './actor-icons';
import { CBlood } from './c-blood';
import { ChatBox, chatBox } from './chat-box';
import { showvaule } from './floating-numbers';
import { Name } from './name';
import { Stall } from './stall';
import { Title } from './title';

const BUBBLE_Y = 112;
const BUBBLE = 'obj_chatBox';

/** Labels of one actor. Each kind of label has its own map layer, so that labels of one kind share draw calls. */
export class RoleLabels implements ActorLabels {
  private readonly txt_name: Name;
  private readonly icons: ActorIcons;
  // Created on first use; most actors have none of these.
  private Blood: CBlood | null = null;
  private title: Title | null = null;
  private stall: Stall | null = null;
  private readonly numbers = new Set<TextTag>();
  /** Holds title, stall sign and bubble above all actors. */
  private over: Node | null = null;
  private lift = 0;
  /** `lift` plus the height of the additional lines of the name. */
  private top = 0;

  constructor(private readonly actor: ObjectRole) {
    this.txt_name = new Name(actor);
    this.icons = new ActorIcons(actor);
  }

  // ---- set-up and removal

  begin() {
    const { actor } = this;
    if (actor.type !== OBJECT_Type.NPC) {
      this.Blood ??= new CBlood(actor);
      this.Blood.Init(actor.type === OBJECT_Type.PLAYER);
    }
    if (this.over) this.addToMap(this.over);
    this.txt_name.init(actor.data?.str);
    this.icons.refresh();
    this.placeAll(0);
    this.visibleObjectBlood();
  }

  place(lift: number) {
    if (lift !== this.lift || lift + this.txt_name.rise !== this.top) this.placeAll(lift);
  }

  private placeAll(lift: number) {
    this.lift = lift;
    this.top = lift + this.txt_name.rise;
    this.txt_name.place(lift);
    this.Blood?.place(this.top);
    this.title?.place(this.top);
    this.stall?.place(this.top);
  }

  leave() {
    this.icons.deleteTitleAnim();
    this.txt_name.leave();
    this.Blood?.leave();
    this.title?.forget();
    this.stall?.show(false);
    this.over?.child(BUBBLE)?.destroy();
    this.dropNumbers();
    this.over?.removeFromParent();
  }

  private dropNumbers() {
    for (const number of this.numbers) number.leave();
    this.numbers.clear();
  }

  destroy() {
    this.txt_name.leave();
    this.Blood?.leave();
    this.dropNumbers();
    this.over?.destroy();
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

  updateTitle() {
    if (!this.title && !Title.isShown(this.actor)) return;
    if (!this.title) {
      this.title = new Title(this.actor);
      this.title.place(this.top);
      this.needOver().addChild(this.title.node, 0);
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

  stallssetting(on: boolean) {
    if (this.actor.isMe && on) holdPlayer('stall');
    else if (this.actor.isMe) releasePlayer('stall');
    if (on) this.needStall().show(true);
    else this.stall?.show(false);
  }

  stallsname(text: string) {
    this.needStall().text = text;
  }

  get stallText() {
    return this.stall?.isShown ? this.stall.text : '';
  }

  get lastStallName() {
    return this.stall?.text ?? '';
  }

  isOnStallSign(screen: Point) {
    return this.stall?.contains(screen) ?? false;
  }

  private needStall() {
    if (this.stall) return this.stall;
    this.stall = new Stall(this.needOver());
    this.stall.place(this.top);
    return this.stall;
  }

  // ---- health

  get curBlood() {
    return this.Blood?.curBlood ?? 0;
  }

  updateObjectBlood(news: HealthNews) {
    const { actor, Blood } = this;
    if (!Blood) return;
    Blood.SetCurBloodNum(news);
    if (actor.id === Config.lockingID)
      EventMgr.raiseEvent('updateTargetHp', [news.hp, news.maxHp, actor.type === OBJECT_Type.PLAYER]);
    this.visibleObjectBlood();
  }

  visibleObjectBlood() {
    const { actor } = this;
    const isShown = !actor.is_die && Config.G_SHOW_ROLE_HP && Config.GlobalCfglist.showhp === true;
    this.Blood?.setBloodVisible(isShown && actor.type !== OBJECT_Type.NPC, actor.isWuJiang());
    this.txt_name.refresh();
  }

  AliveBlood() {
    this.Blood?.AliveBlood();
    this.visibleObjectBlood();
  }

  addJobAndLevel(level: number) {
    this.Blood?.writeText(level);
  }

  refresh() {
    this.Blood?.showBlueBar();
    this.Blood?.writeText();
    this.visibleObjectBlood();
    this.icons.refresh();
    this.updateTitle();
  }

  // ---- chat bubble and numbers

  showChatTxt(text: string) {
    const over = this.needOver();
    over.child(BUBBLE)?.destroy();
    const bubble = over.addChild(chatBox.make());
    bubble.setPosition(0, BUBBLE_Y + this.top);
    bubble.get(ChatBox)?.showMsg(text);
  }

  showvaule(kind: number, change?: number) {
    showvaule(this.actor, this.numbers, kind, change);
  }

  private needOver() {
    if (this.over) return this.over;
    this.over = new Node('obj_over');
    this.over.follow(this.actor.node);
    this.addToMap(this.over);
    return this.over;
  }

  showOver(on: boolean) {
    if (this.over) this.over.active = on;
  }

  private addToMap(over: Node) {
    over.active = true;
    const layer = mapLayer('roleTitelLayer');
    layer?.addChild(over);
    // The map layer deactivates this layer while it is empty.
    if (layer) layer.active = true;
  }
}
