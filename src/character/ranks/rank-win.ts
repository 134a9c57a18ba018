import { Config } from '../../defs/config';
import type { RankData } from '../../defs/records/ui';
import type { TSimpleRankingData, TUserStateInfo } from '../../defs/records/user-state';
import type { Toggle, ToggleGroup } from '../../engine/controls/toggle';
import type { VirtualList } from '../../engine/controls/virtual-list';
import type { Mask } from '../../engine/pictures/mask';
import { Sprite } from '../../engine/pictures/sprite';
import type { Label } from '../../engine/text/label';
import { prefab, type RowOf } from '../../engine/tree/prefab';
import type { Doll } from '../../items/doll/doll';
import { send } from '../../net/send';
import { getSaveData, setSaveData } from '../../res/loading/save-data';
import { getPureGuildName } from '../../res/rules/texts';
import { colours, GameWindow } from '../../ui/kit/index';
import type { WindowRow } from '../../ui/windows';
import { ObjectRole } from '../../world/actors/object-role';
import { ownName } from '../../world/registry/targets';
import { showLookHum } from '../look/look-hum';
import { requestRankDataByType, requestRankNameState } from '../net/requests';
import { type rankItem, rankLayout } from './rank-win.layout';

const MEDAL_COLOURS = [colours.bad, colours.bright, colours.gold];
const FASHION = 'rankFashionShow';
const FRAME = 'rankFrameShow';

/** The best players of the server, with the figure of the chosen one. */
export class RankWin extends GameWindow {
  declare readonly tabBarButton: ToggleGroup;
  declare readonly list: VirtualList;
  declare readonly myRank: Label;
  declare readonly myGuild: Label;
  declare readonly equip: Doll;
  declare readonly fashion: Doll;
  declare readonly maskNode: Mask;
  declare readonly fashionShowCheck: Toggle;
  declare readonly rangeShowCheck: Toggle;
  /** Folder of the medals. */
  protected readonly folder: string = 'RankWin';
  private rankData: readonly RankData[] = [];
  private index = 0;
  private selectRoleData: TUserStateInfo | null = null;

  protected override onLoad() {
    this.listen('UPDATERANKDATA', ([rows]) => this.updateRankData(rows));
    this.listen('UPDATERANKROLE', (state) => this.updateRankRole(state));
    this.fashionShowCheck.setIsCheckedWithoutNotify(getSaveData(FASHION) === 'true');
    this.rangeShowCheck.setIsCheckedWithoutNotify(getSaveData(FRAME) === 'true');
    this.maskNode.enabled = this.rangeShowCheck.isChecked;
    if (Config.g_serverconfig.nJobmode !== 1)
      for (const { node } of this.tabBarButton.toggles.slice(1)) node.active = false;
    for (const doll of this.dolls) doll.node.active = false;
  }

  private get dolls() {
    return [this.equip, this.fashion];
  }

  /** Number of the ranking that a tab shows. */
  protected typeOf(tab: number) {
    return tab;
  }

  tabbarButtonClick() {
    send(this.ranking());
  }

  /** Asks for the ranking of the chosen tab. */
  ranking() {
    return requestRankDataByType(this.typeOf(this.tabBarButton.selectedIndex));
  }

  // ---- the list

  private updateRankData(rows: readonly TSimpleRankingData[]) {
    this.rankData = rows.map(({ name, level, guildName }, i) => ({ rankNum: i + 1, name, level, guild: guildName }));
    this.index = 0;
    this.list.numItems = rows.length;
    this.list.scrollToTop();
    const [first] = rows;
    if (first) send(requestRankNameState(first.name));
    const { own } = ObjectRole;
    const myName = ownName();
    const myRow = myName ? this.rankData.find(({ name }) => name === myName) : undefined;
    this.myRank.text = myRow ? `${myRow.rankNum}` : '未上榜';
    this.myGuild.text = getPureGuildName(own?.grildname) || '无';
  }

  RenderItemHandler(item: RowOf<typeof rankItem>, index: number) {
    const data = this.rankData[index];
    if (!data) return;
    const { rankNum, name, level, guild } = data;
    const color = MEDAL_COLOURS[index] ?? colours.white;
    const hasMedal = index < MEDAL_COLOURS.length;
    item.rankSp.active = hasMedal;
    if (hasMedal) item.rankSp.need(Sprite).image = `${this.folder}/rankIcon_${index}.png`;
    item.rankNum.text = hasMedal ? '' : `${rankNum}`;
    item.rankName.text = name;
    item.rankLevel.text = `${level}级`;
    item.rankGuild.text = guild;
    for (const label of [item.rankName, item.rankLevel, item.rankGuild]) label.setup({ color });
    item.chosen.active = index === this.index;
  }

  selectRow(_row: unknown, index: number) {
    const data = this.rankData[index];
    if (index === this.index || !data) return;
    this.index = index;
    this.list.updateAll();
    send(requestRankNameState(data.name));
  }

  // ---- the chosen player

  private updateRankRole(state: TUserStateInfo) {
    this.selectRoleData = state;
    const isFashion = this.fashionShowCheck.isChecked;
    const shown = isFashion ? this.fashion : this.equip;
    for (const doll of this.dolls) {
      if (doll !== shown) doll.removeAni();
      doll.node.active = doll === shown;
    }
    const { btGender, btHair } = state.Feature.look;
    shown.setBodySprite(btGender, btHair, isFashion);
    shown.initEquipData(state.UseItems);
  }

  onClickFashionToggle(isOn: boolean) {
    setSaveData(FASHION, isOn);
    if (this.selectRoleData) this.updateRankRole(this.selectRoleData);
  }

  onClickInsideToggle(isOn: boolean) {
    this.maskNode.enabled = isOn;
    setSaveData(FRAME, isOn);
  }

  onClickLook() {
    const state = this.selectRoleData;
    if (!state || state === Config.nowShowRoleData) return;
    Config.nowShowRoleData = state;
    showLookHum(state);
  }
}

/** The rankings in the alternate set, with more tabs. */
class NewRankWin extends RankWin {
  protected override readonly folder = 'NewRankWin';

  protected override typeOf(tab: number) {
    return tab === 0 ? 0 : tab + 4;
  }
}

const JOBS = ['等级榜', '战士榜', '法师榜', '道士榜'];

export const rankWin: WindowRow = {
  prefab: prefab(
    'prefab/RankWin/RankWin',
    rankLayout('RankWin', JOBS, { frame: '框内显示', guild: '所属行会:', look: '查看' }),
    RankWin,
  ),
  alternate: prefab(
    'prefab/RankWin/NewRankWin',
    rankLayout('NewRankWin', [...JOBS, '男侠榜', '女侠榜'], {
      frame: '界面内显示特效',
      guild: '所属行会：',
      look: '查看',
    }),
    NewRankWin,
  ),
  ask: (open) => [open?.get(RankWin)?.ranking() ?? requestRankDataByType(0)],
  buttons: ['RankButton', 'pc_rank_list'],
  key: 'KeyR',
};
