import { Config } from '../../defs/config';
import type { VirtualList } from '../../engine/controls/virtual-list';
import { Sprite } from '../../engine/pictures/sprite';
import type { Label } from '../../engine/text/label';
import { clock } from '../../engine/time/clock';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab, type RowOf } from '../../engine/tree/prefab';
import { getprefixname } from '../../res/rules/texts';
import { button, colours, emptyText, fontSizes, group, picture, text } from '../../ui/kit/index';
import { findobject } from '../../world/registry/object-list';

declare module '../../engine/event-bus' {
  interface GameEvents {
    /** The player wants to see the buffs of the actor with this id. */
    SHOW_BUFFS: number;
  }
}

const LAST_MINUTE = 60;

interface BuffRow {
  readonly name: string;
  readonly words: string;
  readonly icon: string;
  readonly color: string;
  /** Time of `clock.now()` at which the buff ends, in milliseconds. */
  readonly end: number;
}

const left = { anchor: [0, 0.5] } as const;

const buffRow = group(
  'row',
  [
    { name: 'icon', at: [-112, 2], size: [36, 36], image: { fixed: true }, bind: 'icon' },
    text('name', -86, 12, { size: fontSizes.text, color: colours.bright }, { ...left, bind: 'name' }),
    text('time', 130, 12, {}, { anchor: [1, 0.5], bind: 'time' }),
    text('describe', -86, -10, { overflow: 'shrink', align: 'left' }, { ...left, size: [216, 20], bind: 'describe' }),
    picture('line', 'GameScene/auction_line', 0, -24),
  ],
  { size: [268, 50] },
);

const buffPanelLayout = group('buffs', [
  picture('bg_buff', 'GameScene/auctionTip_bg', 0, 0, {
    size: [300, 240],
    blocks: true,
    hidden: true,
    bind: 'bg_buff',
    children: [
      {
        name: 'list_buffinfo',
        at: [0, -8],
        size: [268, 200],
        list: {},
        bind: 'list_buffinfo',
        onRender: 'buffListRender',
        children: [buffRow],
      },
      emptyText('no_buff', '暂无状态'),
      button('btn_closebuff', 'resources/public/btn_close (2)', 134, 104, { onClick: 'closeBuff' }),
    ],
  }),
]);

/** Shows the buffs of the player or his target and the time that is left. */
class BuffPanel extends Component {
  declare readonly bg_buff: Node;
  declare readonly list_buffinfo: VirtualList;
  declare readonly no_buff: Label;
  private rows: readonly BuffRow[] = [];

  protected override onLoad() {
    this.listen('SHOW_BUFFS', (id) => this.showBuffInfo(id));
    this.listen('UPDATEBUFFINFO', (id) => this.updateBuffInfo(id));
    this.listen('buffCountDown', () => this.bg_buff.active && this.list_buffinfo.updateAll());
  }

  private showBuffInfo(id: number) {
    if (!id) return;
    this.bg_buff.active = true;
    if (id !== Config.g_buffOnwerId) this.changeOwner(id);
    this.updateBuffInfo(id);
  }

  /** Changes to another actor. The list is empty until his own buffs have been read. */
  private changeOwner(id: number) {
    const former = findobject(Config.g_buffOnwerId);
    if (former) former.isNewBuff = true;
    Config.g_buffOnwerId = id;
    this.show([]);
  }

  private show(rows: readonly BuffRow[]) {
    this.rows = rows;
    this.list_buffinfo.numItems = rows.length;
    this.no_buff.node.active = rows.length === 0;
  }

  private updateBuffInfo(id: number) {
    const actor = findobject(id);
    if (!actor?.isNewBuff) return;
    const kinds = Config.g_customItemAttr?.GameBuff ?? [];
    const now = clock.now();
    const rows = actor.buff_list.flatMap(([value, seconds], kind) => {
      const buff = kinds[kind];
      const end = actor.buff_time + 1000 * seconds;
      const secondsLeft = Math.floor((end - now) / 1000);
      if (!buff || secondsLeft <= 0) return [];
      return {
        name: buff.Name,
        words: buff.Describe.replace('%s', () => `${value}`),
        icon: `data/${Config.g_pak_list[buff.FileIndex]}/${getprefixname(buff.StartIndex, 6)}.png`,
        color: secondsLeft < LAST_MINUTE ? '#ff2a2a' : '#2aff2f',
        end,
      };
    });
    actor.isNewBuff = false;
    this.show(rows);
  }

  buffListRender({ icon, name, time, describe }: RowOf<typeof buffRow>, index: number) {
    const buff = this.rows[index];
    if (!buff) return;
    const secondsLeft = Math.max(0, Math.floor((buff.end - clock.now()) / 1000));
    name.text = buff.name;
    describe.text = buff.words;
    time.setup({ text: `${Math.floor(secondsLeft / 60)}分${secondsLeft % 60}秒`, color: buff.color });
    const picture = icon.need(Sprite);
    if (picture.image !== buff.icon) picture.image = buff.icon;
  }

  closeBuff() {
    const owner = findobject(Config.g_buffOnwerId);
    if (owner) owner.isNewBuff = true;
    this.bg_buff.active = false;
    Config.g_buffOnwerId = 0;
  }
}

export const buffPanel = prefab('prefab/hud/BuffPanel', buffPanelLayout, BuffPanel);
