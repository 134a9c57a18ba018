import { Config } from '../../defs/config';
import { Component } from '../../engine/tree/component';
import type { LayoutGroup } from '../../engine/tree/layout-group';
import type { Node } from '../../engine/tree/node';
import { prefab, prefabs } from '../../engine/tree/prefab';
import { drawerLayout } from './drawer.layout';
import { adaptMenuToServer } from './server-buttons';

const SLIDE_SECONDS = 0.5;
/** Position of the skill pad in `markMainSKill`. */
const SKILL_PAD_X = -180;

/** In the lower right corner: the skill pad, or in its place the buttons of windows. */
class Drawer extends Component {
  declare readonly mark1: Node;
  declare readonly mark2: Node;
  declare readonly mark3: Node;
  declare readonly mark4: Node;
  declare readonly markMainSKill: Node;
  declare readonly markBtnList: Node;
  declare readonly btn_btnList: LayoutGroup;
  private isShowSkill = true;
  private isMoving = false;

  /** The lower right corner of the screen holds the skill pad, as at first, or the buttons of windows. */
  protected override onLoad() {
    this.listen('LOAD_MAINSKILL_PREF', () => this.loadSkillPad());
    adaptMenuToServer(this.btn_btnList.node);
    this.changeView();
  }

  /** Moves the skill pad and the buttons to their new places. Delayed, because these are only known after this call. */
  protected override onResized() {
    this.scheduleOnce(() => this.changeView());
  }

  /** After a reconnection the new pad takes the place of the old one. */
  private loadSkillPad() {
    const padPrefab = prefabs.get(`prefab/SetSkill/${Config.isAlt ? 'AltMainSkill' : 'MainSkill'}`);
    if (!padPrefab) return;
    this.markMainSKill.removeAllChildren();
    this.markMainSKill.addChild(padPrefab.instantiate()).setPosition(SKILL_PAD_X, 0);
  }

  /** Where the skill pad and the buttons belong now. Marks 1 and 4 are on the screen, 2 and 3 beyond its edge. */
  private get currentPlaces() {
    const { isShowSkill, mark1, mark2, mark3, mark4 } = this;
    return isShowSkill ? { padPlace: mark1, buttonsPlace: mark3 } : { padPlace: mark2, buttonsPlace: mark4 };
  }

  /** Moves the skill pad and the buttons of windows to their places at once, without an animation. */
  private changeView() {
    if (this.isMoving) return;
    const { padPlace, buttonsPlace } = this.currentPlaces;
    this.markMainSKill.setPosition(padPlace.x, padPlace.y);
    this.markBtnList.setPosition(buttonsPlace.x, buttonsPlace.y);
  }

  /** Slides the skill pad out of the screen and the buttons of windows in, or the other way round. */
  onTouchFunctionHandler() {
    if (this.isMoving) return;
    this.isMoving = true;
    this.isShowSkill = !this.isShowSkill;
    const { padPlace, buttonsPlace } = this.currentPlaces;
    const slide = (node: Node, { x, y }: Node) => this.tween(node).to(SLIDE_SECONDS, { x, y }, { easing: 'quartOut' });
    slide(this.markMainSKill, padPlace).start();
    slide(this.markBtnList, buttonsPlace)
      .call(() => {
        this.isMoving = false;
        // The screen may have changed on the way.
        this.changeView();
      })
      .start();
  }
}

export const drawer = prefab('prefab/hud/Drawer', drawerLayout, Drawer);
