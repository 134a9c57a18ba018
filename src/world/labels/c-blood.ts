import { Config } from '../../defs/config';
import { BarTag, TextTag } from '../../engine/text/tag';
import type { HealthValues } from '../actors/actor-labels';
import type { ObjectRole } from '../actors/object-role';
import { Mapdata, PERCENTAGE_MAP_TYPE } from '../map/map-data';
import { tagLayer } from '../map/map-layers';
import { addJobAndLevel, filledShare, healthText } from './actor-texts';
import { showDangerMask } from './danger-mask';

const BAR_WIDTH = 34;
const BAR_HEIGHT = 4;
/** Where the bars begin and the text stands above an actor, in pixels from his cell. */
const BARS_OFFSET = { x: -16, y: 73 };
const TEXT_OFFSET_Y = 87;
/** Below this percentage of the own health, the screen warns the player. */
const DANGER_PERCENT = 10;

/** Health bar of an actor with its text and the bar of the magic shield. */
export class CBlood {
  private readonly bars = new BarTag('obj_blood');
  private readonly textBlood = new TextTag('textBlood');
  /** Index of the health bar in `bars`. */
  private readonly bloodSpr: number;
  /** Index of the bar of the magic shield in `bars`. */
  private readonly mpSpr: number;

  /** The actor is a player. */
  people = false;
  maxBlood = 1;
  curBlood = 1;
  maxMp = 0;
  curMp = 0;
  /** The server has told the actor's health. Until then, the text contains only job and level. */
  private isHealthKnown = false;

  /** Creates a frame, the health bar in it, and the bar of the magic shield below. */
  constructor(private readonly actor: ObjectRole) {
    const { bars } = this;
    const bar = { x: 0, width: BAR_WIDTH, height: BAR_HEIGHT };
    bars.addBar({ image: 'gameres/ui/000000.png', x: -1, y: 0, width: BAR_WIDTH + 2, height: BAR_HEIGHT + 2 });
    this.bloodSpr = bars.addBar({ ...bar, image: 'gameres/ui/000001.png', y: 0 });
    this.mpSpr = bars.addBar({ ...bar, image: 'gameres/ui/000004.png', y: -BAR_HEIGHT });
  }

  /** Resets the bar for another actor, whose health is not known yet. */
  Init(isPlayer: boolean) {
    this.people = isPlayer;
    this.isHealthKnown = false;
    this.maxBlood = 1;
    this.curBlood = 1;
    this.maxMp = 0;
    this.curMp = 0;
    this.bars.setProgress(this.bloodSpr, 1);
    this.textBlood.setup({ size: 11, outline: Config.g_strokewidth || 1 });
    this.textBlood.text = this.appendJobAndLevel('');
    this.showBlueBar();
    this.bars.attachTo(tagLayer('roleBloodLayer'), this.actor.node);
    this.textBlood.attachTo(tagLayer('roleLabLayer'), this.actor.node);
  }

  /** Updates bars and text; without values only the text. */
  SetCurBloodNum({
    hp = this.curBlood,
    maxHp = this.maxBlood,
    mp = this.curMp,
    maxMp = this.maxMp,
  }: Partial<HealthValues>) {
    this.isHealthKnown = true;
    this.curBlood = hp;
    this.maxBlood = maxHp;
    this.curMp = mp;
    this.maxMp = maxMp;
    this.bars.setProgress(this.bloodSpr, filledShare(hp, maxHp));
    this.writeText();
    this.showBlueBar();
    const isInDanger = maxHp > 0 && (100 * hp) / maxHp < DANGER_PERCENT;
    if (this.actor.isMe) showDangerMask(isInDanger);
  }

  /** Writes health, job and level. */
  writeText(level = this.actor.getLevel()) {
    const isPercent = this.people && Mapdata.cur_type === PERCENTAGE_MAP_TYPE;
    const health = this.isHealthKnown ? healthText(this.curBlood, this.maxBlood, isPercent) : '';
    this.textBlood.text = this.appendJobAndLevel(health, level);
  }

  private appendJobAndLevel(text: string, level = this.actor.getLevel()) {
    return addJobAndLevel(text, this.actor.getJob() ?? undefined, level ?? undefined);
  }

  /** Refills the bars of a revived actor. */
  AliveBlood() {
    if (this.isHealthKnown) this.SetCurBloodNum({ hp: this.maxBlood, mp: this.maxMp });
  }

  /** Shows a player's magic points as a blue bar while a magic shield protects him and the settings want it. */
  showBlueBar() {
    const { actor } = this;
    // Generals, the members of an army, show only their health.
    const isGeneral = actor.isWuJiang();
    const isShown = Config.GlobalCfglist.showBlue === true && actor.boMagicShield && !isGeneral;
    // The maximum magic points of other players are unknown, so their bar is always full.
    const mpShare = this.maxMp > 0 ? filledShare(this.curMp, this.maxMp) : 1;
    this.bars.setProgress(this.mpSpr, isShown ? mpShare : 0);
  }

  /** Shows or hides the health bar and the text above it. */
  setBloodVisible(visible: boolean, hidesText: boolean) {
    this.bars.visible = visible;
    this.textBlood.visible = visible && !hidesText;
  }

  /** Moves bars and text up over a figure that is `extraHeight` pixels taller than a person. */
  setHeight(extraHeight: number) {
    this.bars.setPosition(BARS_OFFSET.x, extraHeight + BARS_OFFSET.y);
    this.textBlood.setPosition(0, extraHeight + TEXT_OFFSET_Y);
  }

  removeFromMap() {
    this.bars.detach();
    this.textBlood.detach();
  }
}
