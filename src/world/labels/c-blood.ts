import { Config } from '../../defs/config';
import { BarTag, TextTag } from '../../engine/text/tag';
import type { HealthNews } from '../actors/actor-labels';
import type { ObjectRole } from '../actors/object-role';
import { Mapdata } from '../map/map-data';
import { tagLayer } from '../map/map-layers';
import { addJobAndLevel, barLength, healthText } from './actor-texts';
import { showDanger } from './danger-mask';

const WIDTH = 34;
const HEIGHT = 4;

/** Health bar of an actor with its text and the bar of the magic shield. */
export class CBlood {
  private readonly bars = new BarTag('obj_blood');
  private readonly textBlood = new TextTag('textBlood');
  private readonly bloodSpr: number;
  private readonly mpSpr: number;

  /** The actor is a player, whose health is a percentage on maps of type 1. */
  people = false;
  maxBlood = 1;
  curBlood = 1;
  maxMp = 0;
  curMp = 0;
  /** The server has told the actor's health. Until then, the text contains only job and level. */
  private isKnown = false;

  constructor(private readonly actor: ObjectRole) {
    const { bars } = this;
    const bar = { x: 0, width: WIDTH, height: HEIGHT };
    bars.add({ image: 'gameres/ui/000000.png', x: -1, y: 0, width: WIDTH + 2, height: HEIGHT + 2 });
    this.bloodSpr = bars.add({ ...bar, image: 'gameres/ui/000001.png', y: 0 });
    this.mpSpr = bars.add({ ...bar, image: 'gameres/ui/000004.png', y: -HEIGHT });
  }

  /** Resets the bar for another actor, whose health is not known yet. */
  Init(isPlayer: boolean) {
    this.people = isPlayer;
    this.isKnown = false;
    this.maxBlood = 1;
    this.curBlood = 1;
    this.maxMp = 0;
    this.curMp = 0;
    this.bars.setShare(this.bloodSpr, 1);
    this.textBlood.setup({ size: 11, outline: Config.g_strokewidth || 1 });
    this.textBlood.text = this.withLevel('');
    this.showBlueBar();
    this.bars.enter(tagLayer('roleBloodLayer'), this.actor.node);
    this.textBlood.enter(tagLayer('roleLabLayer'), this.actor.node);
  }

  /** Updates bars and text; without values only the text. */
  SetCurBloodNum({
    hp = this.curBlood,
    maxHp = this.maxBlood,
    mp = this.curMp,
    maxMp = this.maxMp,
  }: Partial<HealthNews>) {
    this.isKnown = true;
    this.curBlood = hp;
    this.maxBlood = maxHp;
    this.curMp = mp;
    this.maxMp = maxMp;
    this.bars.setShare(this.bloodSpr, barLength(hp, maxHp));
    this.writeText();
    this.showBlueBar();
    if (this.actor.isMe) showDanger(maxHp > 0 && (100 * hp) / maxHp < 10);
  }

  /** Writes health, job and level. */
  writeText(level = this.actor.getLevel()) {
    const isPercent = this.people && Mapdata.cur_type === '1';
    const health = this.isKnown ? healthText(this.curBlood, this.maxBlood, isPercent) : '';
    this.textBlood.text = this.withLevel(health, level);
  }

  private withLevel(text: string, level = this.actor.getLevel()) {
    return addJobAndLevel(text, this.actor.getJob() ?? undefined, level ?? undefined);
  }

  AliveBlood() {
    if (this.isKnown) this.SetCurBloodNum({ hp: this.maxBlood, mp: this.maxMp });
  }

  /** Shows the bar of the magic shield while it is up and the settings want it. */
  showBlueBar() {
    const { actor } = this;
    const isShown = Config.GlobalCfglist.showBlue === true && actor.boMagicShield && !actor.isWuJiang();
    // The maximum magic points of other players are unknown, so their bar is always full.
    const share = this.maxMp > 0 ? barLength(this.curMp, this.maxMp) : 1;
    this.bars.setShare(this.mpSpr, isShown ? share : 0);
  }

  setBloodVisible(visible: boolean, hidesText: boolean) {
    this.bars.visible = visible;
    this.textBlood.visible = visible && !hidesText;
  }

  place(lift: number) {
    this.bars.setPosition(-16, lift + 73);
    this.textBlood.setPosition(0, lift + 87);
  }

  leave() {
    this.bars.leave();
    this.textBlood.leave();
  }
}
