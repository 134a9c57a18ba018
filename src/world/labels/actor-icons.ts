import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import type { TActorIcon } from '../../defs/records/actor';
import { Node } from '../../engine/tree/node';
import { Animationmodule } from '../../res/animation/animation-module';
import type { ComAnim } from '../../res/animation/com-anim';
import { removeSingleAni } from '../actors/body-effect';
import type { ObjectRole } from '../actors/object-role';

/** Slot of the first static icon; the slots before it are for animated ones. */
const FIRST_STATIC_SLOT = 4;
// In place of an index of the server's packs, these stand for built-in ones.
const ICON_PACK_INDEX = 2000;
const BADGE_PACK_INDEX = 65534;
/** The only picture that a badge shows. */
const BADGE_FRAME = 295;
/** Points from which the server counts the places of icons, in pixels from the actor's cell; y points up. */
const ANIMATED_ICONS_ORIGIN = { x: -70, y: 100 };
const STATIC_ICONS_ORIGIN = { x: 10, y: 100 };
/** Value of `nSeeMode` for icons that only their owner sees. */
const SEEN_BY_OWNER = 1;

/** Key of an icon, to find out whether it has changed. */
const dataName = ({ nFileIndex, nX, nY, nIconIndex, nIconCount, nPlayTimeTick }: TActorIcon) =>
  [nFileIndex, nX, nY, nIconIndex, nIconCount, nPlayTimeTick].join('_');

/** Pack with the pictures of an icon. The server names it by a number. */
function packName(fileIndex: number) {
  if (fileIndex === ICON_PACK_INDEX) return 'icon';
  if (fileIndex === BADGE_PACK_INDEX) return 'prguse3';
  return Config.g_pak_list[fileIndex];
}

/** Icon animations beside an actor's head, one per slot. */
export class ActorIcons {
  /** Animations by slot. */
  private readonly aniList = new Map<number, ComAnim>();
  private iconParent: Node | null = null;

  constructor(private readonly actor: ObjectRole) {}

  /** Shows the animated icons of a message. */
  SetIconGif(icons: readonly TActorIcon[]) {
    for (const [slot, icon] of icons.entries()) {
      if (icon.nSeeMode === SEEN_BY_OWNER && !this.actor.isMe) continue;
      const name = `icongif-${slot}-${this.actor.id}`;
      const position = { x: ANIMATED_ICONS_ORIGIN.x + icon.nX, y: ANIMATED_ICONS_ORIGIN.y - icon.nY };
      this.setIcon(slot, name, icon, Config.g_pak_list[icon.nFileIndex], position);
    }
  }

  /** Shows the static icons of a message. */
  SetIcon(icons: readonly TActorIcon[]) {
    for (const [index, icon] of icons.entries()) {
      // A badge has one fixed picture, whatever the message says.
      const isBadge = icon.nFileIndex === BADGE_PACK_INDEX;
      const shownIcon = isBadge ? { ...icon, nIconIndex: BADGE_FRAME, nIconCount: 1 } : icon;
      const position = { x: STATIC_ICONS_ORIGIN.x + icon.nX, y: STATIC_ICONS_ORIGIN.y - icon.nY };
      this.setIcon(
        index + FIRST_STATIC_SLOT,
        `humicon-${index}-${this.actor.id}`,
        shownIcon,
        packName(icon.nFileIndex),
        position,
      );
    }
  }

  /** Puts an icon into a slot. An icon without a pack only removes the old one. */
  private setIcon(
    slot: number,
    name: string,
    icon: TActorIcon,
    pack: string | undefined,
    position: { x: number; y: number },
  ) {
    const currentAni = this.aniList.get(slot);
    if (currentAni?.isValid && currentAni.dataName === dataName(icon)) return;
    if (currentAni) removeSingleAni(currentAni);
    this.aniList.delete(slot);
    if (icon.nFileIndex === -1 || !pack) return;
    const ani = Animationmodule.playframe({
      root: this.ensureIconParent(),
      path: `data/${pack}/`,
      start: icon.nIconIndex,
      end: icon.nIconIndex + icon.nIconCount - 1,
      time: icon.nPlayTimeTick,
      position,
    });
    if (!ani) return;
    ani.name = name;
    ani.dataName = dataName(icon);
    this.aniList.set(slot, ani);
  }

  /** The node that holds all icons of the actor, which is created with the first one. */
  private ensureIconParent() {
    if (this.iconParent) return this.iconParent;
    this.iconParent = this.actor.node.addChild(new Node('obj_title'));
    this.applySettings();
    return this.iconParent;
  }

  applySettings() {
    // Despite its name, this setting hides the icons of players when it is on.
    const { ShowTitle: hidesPlayerIcons } = Config.GlobalCfglist;
    if (this.iconParent) this.iconParent.active = this.actor.type !== OBJECT_Type.PLAYER || !hidesPlayerIcons;
  }

  /** Removes all icons beside the actor's head. Despite its name, it has nothing to do with his title. */
  deleteTitleAnim() {
    for (const ani of this.aniList.values()) if (ani.isValid) removeSingleAni(ani);
    this.aniList.clear();
  }
}
