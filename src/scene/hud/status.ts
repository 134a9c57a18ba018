import type { TAbility } from '../../defs/records/ability';
import { Component } from '../../engine/component';
import { Label } from '../../engine/label';
import { makeBigNum } from '../../res/numbers';

/** Widths of the full bars of experience. */
const TOUCH_EXP = 370;
const DESKTOP_EXP = 72;
const BALL = 80;

/** A share of a whole; whoever has more than all of it has all. */
const share = (part: number, whole: number) => (part === 0 ? 0 : Math.min(1, part / whole));

/** Level, experience, life and mana of the player, on the touch screen and on the desktop. It lies on the HUD. */
export class Status extends Component {
  protected override onLoad() {
    this.listen('UPDATE_ROLE_INFO', (ability) => this.UpdateHeadInfo(ability));
  }

  private UpdateHeadInfo({ Level, Exp, MaxExp, HP, MaxHP, MP, MaxMP }: TAbility) {
    const exp = share(Exp, MaxExp);
    const [hp, mp] = [makeBigNum(HP), makeBigNum(MP)];
    const touch = 'typeH5/chat_node';
    this.write(`${touch}/img_charlevel/lbl_level`, `${Level}`);
    this.write(`${touch}/Sprite-002/lbl_exp`, `${Exp}/${MaxExp}`);
    this.write(`${touch}/lbl_hp`, hp);
    this.write(`${touch}/lbl_mp`, mp);
    this.size(`${touch}/Sprite-002/img_exp`, 'width', TOUCH_EXP * exp);

    const desktop = 'typePC/pcBottom';
    this.write(`${desktop}/img_charlevel/pc_lbl_level`, `${Level}`);
    this.write(`${desktop}/pc_lbl_exp`, `${MaxExp ? Math.floor((100 * Exp) / MaxExp) : 0}%`);
    this.write(`${desktop}/balls/pc_hp_info`, `HP(${hp})`);
    this.write(`${desktop}/balls/pc_mp_info`, `MP(${mp})`);
    this.size(`${desktop}/pc_img_exp`, 'width', DESKTOP_EXP * exp);

    this.cover('gamemain_hp_red', 'img_hp', share(HP, MaxHP));
    this.cover('gamemain_mp_blue', 'img_mp', share(MP, MaxMP));
  }

  /** Covers the empty part of a ball. */
  private cover(ball: string, name: string, full: number) {
    const height = BALL * (1 - full);
    this.size(`typeH5/chat_node/${ball}/${name}`, 'height', height);
    this.size(`typePC/pcBottom/balls/${ball}/pc_${name}`, 'height', height);
  }

  private write(path: string, text: string) {
    const label = this.node.find(path)?.get(Label);
    if (label && label.text !== text) label.text = text;
  }

  private size(path: string, side: 'width' | 'height', length: number) {
    const node = this.node.find(path);
    if (node) node[side] = length;
  }
}
