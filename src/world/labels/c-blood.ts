import { Config } from '../../defs/config';
import { GlyphText } from '../../engine/glyph-text';
import { Node } from '../../engine/node';
import { Sprite } from '../../engine/sprite';
import { addJobAndLevel, barLength, healthText } from '../actor-texts';
import type { HealthNews } from '../actors/actor-labels';
import type { ObjectRole } from '../actors/object-role';
import { Mapdata } from '../map-data';
import { mapLayer } from '../map-layers';
import { showDanger } from './danger-mask';

const WIDTH = 34;
const HEIGHT = 4;

function bar(name: string, image: string, y = 0, border = 0) {
  const node = new Node(name);
  node.setAnchor(0, 0.5);
  node.setSize(WIDTH + 2 * border, HEIGHT + 2 * border);
  node.setPosition(-border, y);
  node.add(Sprite).setup({ image });
  return node;
}

/** The health over an actor's head: a bar, a second one for the magic shield, and the numbers. */
export class CBlood {
  readonly node = new Node('obj_blood');
  readonly textBlood = new Node('textBlood');
  private readonly bloodLab = this.textBlood.add(GlyphText);
  private readonly bloodSpr = bar('bloodSpr', 'gameres/ui/000001.png');
  private mpSpr: Node | null = null;

  /** On some maps only a percentage is told of players. */
  people = false;
  maxBlood = 1;
  curBlood = 1;
  maxMp = 0;
  curMp = 0;

  constructor(private readonly actor: ObjectRole) {
    this.node.addChild(bar('bgSpr', 'gameres/ui/000000.png', 0, 1));
    this.node.addChild(this.bloodSpr);
  }

  /** The bar shows another actor from now on. Nothing is known of his health yet. */
  Init(isPlayer: boolean) {
    this.people = isPlayer;
    this.maxBlood = this.curBlood = 1;
    this.maxMp = this.curMp = 0;
    this.bloodSpr.scaleX = 1;
    this.bloodLab.setup({ size: 11, outline: Config.g_strokewidth || 1 });
    this.bloodLab.text = this.withLevel('');
    this.showBlueBar();
    mapLayer('roleBloodLayer')?.addChild(this.node);
    mapLayer('roleLabLayer')?.addChild(this.textBlood);
  }

  /** Without news only the text is written anew. */
  SetCurBloodNum({
    hp = this.curBlood,
    maxHp = this.maxBlood,
    mp = this.curMp,
    maxMp = this.maxMp,
  }: Partial<HealthNews>) {
    this.curBlood = hp;
    this.maxBlood = maxHp;
    this.curMp = mp;
    this.maxMp = maxMp;
    this.bloodSpr.scaleX = barLength(hp, maxHp);
    if (this.mpSpr) this.mpSpr.scaleX = barLength(mp, maxMp);
    this.writeText();
    if (this.actor.isMe) showDanger(maxHp > 0 && (100 * hp) / maxHp < 10);
  }

  /** Also when the level has changed, which stands behind the numbers. */
  writeText(level = this.actor.getLevel()) {
    const isPercent = this.people && Mapdata.cur_type === '1';
    this.bloodLab.text = this.withLevel(healthText(this.curBlood, this.maxBlood, isPercent), level);
  }

  private withLevel(text: string, level = this.actor.getLevel()) {
    return addJobAndLevel(text, this.actor.getJob() ?? undefined, level ?? undefined);
  }

  AliveBlood() {
    this.SetCurBloodNum({ hp: this.maxBlood, mp: this.maxMp });
  }

  /** The magic shield has a bar of its own for those who want to see it. */
  showBlueBar() {
    const { actor } = this;
    const isShown = Config.GlobalCfglist.showBlue === true && actor.boMagicShield && !actor.isWuJiang();
    if (isShown && !this.mpSpr) {
      this.mpSpr = this.node.addChild(bar('mpSpr', 'gameres/ui/000004.png', -HEIGHT));
      this.mpSpr.scaleX = barLength(this.curMp, this.maxMp);
    }
    if (this.mpSpr) this.mpSpr.active = isShown;
  }

  setBloodVisible(visible: boolean, hidesText: boolean) {
    this.node.active = visible;
    this.textBlood.active = visible && !hidesText;
  }

  place(x: number, y: number) {
    this.node.setPosition(x - 16, y + 73);
    this.textBlood.setPosition(x, y + 87);
  }

  leave() {
    this.node.removeFromParent();
    this.textBlood.removeFromParent();
  }

  destroy() {
    this.node.destroy();
    this.textBlood.destroy();
  }
}
