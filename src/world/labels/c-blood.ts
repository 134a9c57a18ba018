import { Config } from '../../defs/config';
import { Bar } from '../../engine/bar';
import { GlyphText } from '../../engine/glyph-text';
import { Node } from '../../engine/node';
import type { HealthNews } from '../actors/actor-labels';
import type { ObjectRole } from '../actors/object-role';
import { Mapdata } from '../map/map-data';
import { mapLayer } from '../map/map-layers';
import { addJobAndLevel, barLength, healthText } from './actor-texts';
import { showDanger } from './danger-mask';

const WIDTH = 34;
const HEIGHT = 4;

/** Health bar of an actor with its text and the bar of the magic shield. */
export class CBlood {
  readonly node = new Node('obj_blood');
  private readonly bloodLab = Node.leaf('textBlood', GlyphText);
  readonly textBlood = this.bloodLab.node;
  private readonly bgSpr = this.node.add(Bar);
  private readonly bloodSpr = this.node.add(Bar);
  private mpSpr: Bar | null = null;

  /** The actor is a player, whose health is a percentage on maps of type 1. */
  people = false;
  maxBlood = 1;
  curBlood = 1;
  maxMp = 0;
  curMp = 0;

  constructor(private readonly actor: ObjectRole) {
    this.bgSpr.setup({ image: 'gameres/ui/000000.png', x: -1, y: 0, width: WIDTH + 2, height: HEIGHT + 2 });
    this.bloodSpr.setup({ image: 'gameres/ui/000001.png', x: 0, y: 0, width: WIDTH, height: HEIGHT });
  }

  /** Resets the bar for another actor, whose health is not known yet. */
  Init(isPlayer: boolean) {
    this.people = isPlayer;
    this.maxBlood = this.curBlood = 1;
    this.maxMp = this.curMp = 0;
    this.bloodSpr.length = 1;
    this.bloodLab.setup({ size: 11, outline: Config.g_strokewidth || 1 });
    this.bloodLab.text = this.withLevel('');
    this.showBlueBar();
    for (const node of [this.node, this.textBlood]) node.follow(this.actor.node);
    mapLayer('roleBloodLayer')?.addChild(this.node);
    mapLayer('roleLabLayer')?.addChild(this.textBlood);
  }

  /** Updates bars and text; without values only the text. */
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
    this.bloodSpr.length = barLength(hp, maxHp);
    if (this.mpSpr) this.mpSpr.length = barLength(mp, maxMp);
    this.writeText();
    this.showBlueBar();
    if (this.actor.isMe) showDanger(maxHp > 0 && (100 * hp) / maxHp < 10);
  }

  /** Writes health, job and level. */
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

  /** Shows the bar of the magic shield while it is up and the settings want it. */
  showBlueBar() {
    const { actor } = this;
    const isShown = Config.GlobalCfglist.showBlue === true && actor.boMagicShield && !actor.isWuJiang();
    if (isShown && !this.mpSpr) {
      this.mpSpr = this.node.add(Bar);
      this.mpSpr.setup({ image: 'gameres/ui/000004.png', x: 0, y: -HEIGHT, width: WIDTH, height: HEIGHT });
      this.mpSpr.length = barLength(this.curMp, this.maxMp);
    }
    if (this.mpSpr) this.mpSpr.visible = isShown;
  }

  setBloodVisible(visible: boolean, hidesText: boolean) {
    this.node.active = visible;
    this.textBlood.active = visible && !hidesText;
  }

  place(lift: number) {
    this.node.setPosition(-16, lift + 73);
    this.textBlood.y = lift + 87;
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
