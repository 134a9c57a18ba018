import { Config } from '../../defs/config';
import type { VirtualList } from '../../engine/controls/virtual-list';
import { Sprite } from '../../engine/pictures/sprite';
import type { Label } from '../../engine/text/label';
import { clock } from '../../engine/time/clock';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab, type RowOf } from '../../engine/tree/prefab';
import { getprefixname } from '../../res/rules/texts';
import { colours, emptyText, fontSizes, group, imageButton, picture, text } from '../../ui/kit/index';
import { findobject } from '../../world/registry/object-list';

declare module '../../engine/event-bus' {
  interface GameEvents {
    /** The player wants to see the buffs of the actor with this id. */
    SHOW_BUFFS: number;
  }
}

/** Buffs that end sooner are red. */
const EXPIRING_SECONDS = 60;
const EXPIRING_COLOUR = '#ff2a2a';
const LASTING_COLOUR = '#2aff2f';

interface BuffRow {
  readonly name: string;
  readonly description: string;
  readonly icon: string;
  readonly color: string;
  /** Time of `clock.now()` at which the buff ends, in milliseconds. */
  readonly endTime: number;
}

const anchorLeft = { anchor: [0, 0.5] } as const;

const buffRow = group(
  'row',
  [
    { name: 'icon', at: [-112, 2], size: [36, 36], image: { fixedSize: true }, bind: 'icon' },
    text('name', -86, 12, { size: fontSizes.normal, color: colours.highlight }, { ...anchorLeft, bind: 'name' }),
    text('time', 130, 12, {}, { anchor: [1, 0.5], bind: 'time' }),
    text(
      'describe',
      -86,
      -10,
      { overflow: 'shrink', align: 'left' },
      { ...anchorLeft, size: [216, 20], bind: 'describe' },
    ),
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
      imageButton('btn_closebuff', 'resources/public/btn_close (2)', 134, 104, { onClick: 'closeBuff' }),
    ],
  }),
]);

/** Shows the buffs of the player or his target and the time that is left. */
class BuffPanel extends Component {
  declare readonly bg_buff: Node;
  declare readonly list_buffinfo: VirtualList;
  declare readonly no_buff: Label;
  private rows: readonly BuffRow[] = [];

  /** Lists the buffs of one actor, which are temporary effects, with the time that is left. */
  protected override onLoad() {
    this.listen('SHOW_BUFFS', (id) => this.showBuffInfo(id));
    this.listen('UPDATEBUFFINFO', (id) => this.updateBuffInfo(id));
    this.listen('buffCountDown', () => this.bg_buff.active && this.list_buffinfo.updateAll());
  }

  /** Opens the panel with the buffs of an actor. The id is 0 if there is no such actor. */
  private showBuffInfo(id: number) {
    if (!id) return;
    this.bg_buff.active = true;
    if (id !== Config.g_buffOnwerId) this.changeOwner(id);
    this.updateBuffInfo(id);
  }

  /** Changes to another actor. The list is empty until his own buffs have been read. */
  private changeOwner(id: number) {
    const previousOwner = findobject(Config.g_buffOnwerId);
    // Has his buffs read again when the panel returns to him.
    if (previousOwner) previousOwner.isNewBuff = true;
    Config.g_buffOnwerId = id;
    this.showRows([]);
  }

  private showRows(rows: readonly BuffRow[]) {
    this.rows = rows;
    this.list_buffinfo.numItems = rows.length;
    this.no_buff.node.active = rows.length === 0;
  }

  /** Reads the buffs of an actor again if the server has changed them. */
  private updateBuffInfo(id: number) {
    const actor = findobject(id);
    if (!actor?.isNewBuff) return;
    const buffKinds = Config.g_customItemAttr?.GameBuff ?? [];
    const now = clock.now();
    const rows = actor.buff_list.flatMap(([value, seconds], kind) => {
      const buff = buffKinds[kind];
      const endTime = actor.buff_time + 1000 * seconds;
      const remainingSeconds = Math.floor((endTime - now) / 1000);
      if (!buff || remainingSeconds <= 0) return [];
      return {
        name: buff.Name,
        description: buff.Describe.replace('%s', () => `${value}`),
        icon: `data/${Config.g_pak_list[buff.FileIndex]}/${getprefixname(buff.StartIndex, 6)}.png`,
        color: remainingSeconds < EXPIRING_SECONDS ? EXPIRING_COLOUR : LASTING_COLOUR,
        endTime,
      };
    });
    actor.isNewBuff = false;
    this.showRows(rows);
  }

  /** Draws a row: a temporary effect with its remaining time. */
  buffListRender({ icon, name, time, describe }: RowOf<typeof buffRow>, index: number) {
    const buff = this.rows[index];
    if (!buff) return;
    const remainingSeconds = Math.max(0, Math.floor((buff.endTime - clock.now()) / 1000));
    name.text = buff.name;
    describe.text = buff.description;
    time.setup({ text: `${Math.floor(remainingSeconds / 60)}分${remainingSeconds % 60}秒`, color: buff.color });
    const picture = icon.ensureComponent(Sprite);
    if (picture.image !== buff.icon) picture.image = buff.icon;
  }

  /** Closes the panel. `isNewBuff` makes it read the buffs again when it opens for the same actor. */
  closeBuff() {
    const owner = findobject(Config.g_buffOnwerId);
    if (owner) owner.isNewBuff = true;
    this.bg_buff.active = false;
    Config.g_buffOnwerId = 0;
  }
}

export const buffPanel = prefab('prefab/hud/BuffPanel', buffPanelLayout, BuffPanel);
