import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import type { TActorIcon } from '../../defs/records/actor';
import { Node } from '../../engine/tree/node';
import { Animationmodule } from '../../res/animation/animation-module';
import type { ComAnim } from '../../res/animation/com-anim';
import { removeOnly } from '../actors/body-effect';
import type { ObjectRole } from '../actors/object-role';

/** Slot of the first static icon; the slots before it are for animated ones. */
const FIRST_STILL = 4;
const ICON_PACK = 2000;
const BADGE = 65534;
const BADGE_FRAME = 295;

const dataName = ({ nFileIndex, nX, nY, nIconIndex, nIconCount, nPlayTimeTick }: TActorIcon) =>
  [nFileIndex, nX, nY, nIconIndex, nIconCount, nPlayTimeTick].join('_');

function packOf(fileIndex: number) {
  if (fileIndex === ICON_PACK) return 'icon';
  if (fileIndex === BADGE) return 'prguse3';
  return Config.g_pak_list[fileIndex];
}

/** Icon animations beside an actor's head, one per slot. */
export class ActorIcons {
  private readonly aniList = new Map<number, ComAnim>();
  private holder: Node | null = null;

  constructor(private readonly actor: ObjectRole) {}

  SetIconGif(icons: readonly TActorIcon[]) {
    for (const [slot, icon] of icons.entries()) {
      if (icon.nSeeMode === 1 && !this.actor.isMe) continue;
      const name = `icongif-${slot}-${this.actor.id}`;
      this.put(slot, name, icon, Config.g_pak_list[icon.nFileIndex], { x: icon.nX - 70, y: 100 - icon.nY });
    }
  }

  SetIcon(icons: readonly TActorIcon[]) {
    for (const [index, icon] of icons.entries()) {
      const isBadge = icon.nFileIndex === BADGE;
      const shown = isBadge ? { ...icon, nIconIndex: BADGE_FRAME, nIconCount: 1 } : icon;
      const place = { x: icon.nX + 10, y: 100 - icon.nY };
      this.put(index + FIRST_STILL, `humicon-${index}-${this.actor.id}`, shown, packOf(icon.nFileIndex), place);
    }
  }

  private put(
    slot: number,
    name: string,
    icon: TActorIcon,
    pack: string | undefined,
    position: { x: number; y: number },
  ) {
    const old = this.aniList.get(slot);
    if (old?.isValid && old.dataName === dataName(icon)) return;
    if (old) removeOnly(old);
    this.aniList.delete(slot);
    if (icon.nFileIndex === -1 || !pack) return;
    const ani = Animationmodule.playframe({
      root: this.needHolder(),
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

  private needHolder() {
    if (this.holder) return this.holder;
    this.holder = this.actor.node.addChild(new Node('obj_title'));
    this.refresh();
    return this.holder;
  }

  refresh() {
    // Despite its name, this setting hides titles when it is on.
    const { ShowTitle: hidesPlayers } = Config.GlobalCfglist;
    if (this.holder) this.holder.active = this.actor.type !== OBJECT_Type.PLAYER || !hidesPlayers;
  }

  deleteTitleAnim() {
    for (const ani of this.aniList.values()) if (ani.isValid) removeOnly(ani);
    this.aniList.clear();
  }
}
