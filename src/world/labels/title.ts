import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import { rgbCode } from '../../defs/palette';
import type { THumFeature } from '../../defs/records/actor';
import { Sprite } from '../../engine/pictures/sprite';
import { GlyphText } from '../../engine/text/glyph-text';
import { Node } from '../../engine/tree/node';
import { loadImg } from '../../res/animation/pack-pictures';
import type { ObjectRole } from '../actors/object-role';

const DEFAULT_COLOUR = '#bea80a';
/** Half the height of the title's text, on which the picture stands. */
const HALF_LINE_HEIGHT = 8;

/** Title of a player: a picture and a text. */
export class Title {
  readonly node = new Node('title_gp');
  private readonly title_img = this.node.addChild(new Node('title_img')).addComponent(Sprite);
  private readonly title_name = this.node.addChild(new Node('title_name')).addComponent(GlyphText);
  /** Key of the last requested title. */
  private requestedTitle = '';

  constructor(private readonly actor: ObjectRole) {
    this.title_name.setup({ size: 13, outline: 1 });
  }

  /** Whether this player has a title, and the player at the screen wants to see titles. */
  static isShown(actor: ObjectRole) {
    // Despite its name, this setting hides titles when it is on.
    if (Config.GlobalCfglist.ShowTitle) return false;
    const look = actor.playerLook;
    return actor.type === OBJECT_Type.PLAYER && look !== null && look.nIcon >= 0 && titlePackName() !== '';
  }

  /** Shows the title in the player's current look. */
  updateTitle() {
    const look = this.actor.playerLook;
    this.node.active = Title.isShown(this.actor);
    if (!this.node.active || !look) return;
    const { nIcon, sIconName, btIconColor } = look;
    const titleKey = [nIcon, btIconColor, sIconName].join();
    if (titleKey === this.requestedTitle) return;
    this.requestedTitle = titleKey;
    loadImg(nIcon, titlePackName(), (image) => {
      if (!image || titleKey !== this.requestedTitle || !this.node.isValid) return;
      this.title_img.frame = image.imgUrl;
      this.updateText(look);
      this.title_img.node.y = this.title_img.node.height / 2 + (look.sIconName ? HALF_LINE_HEIGHT : -HALF_LINE_HEIGHT);
    });
  }

  /** Writes the player's title. The colour is an index of the palette. */
  private updateText({ sIconName: titleText, btIconColor: colourIndex }: THumFeature) {
    this.title_name.text = titleText;
    this.title_name.color = colourIndex > 0 ? rgbCode.Get2RGB(colourIndex) : DEFAULT_COLOUR;
  }

  setHeight(extraHeight: number) {
    this.node.y = extraHeight + 105;
  }

  /** Clears the title for the next actor on the node. */
  clear() {
    this.requestedTitle = '';
    this.node.active = false;
    this.title_img.frame = null;
    this.title_name.text = '';
  }
}

/** Name of the pack with the pictures of titles; empty if the server names none. */
function titlePackName() {
  const { nShowUserIcon = -1 } = Config.g_ClientConfig;
  return Config.g_pak_list[nShowUserIcon] ?? '';
}
