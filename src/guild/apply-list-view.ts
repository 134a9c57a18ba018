import { type GuildApplyData, guildApplyData } from '../defs/records/guild';
import type { VirtualList } from '../engine/controls/virtual-list';
import type { Label } from '../engine/text/label';
import { Component } from '../engine/tree/component';
import { layout } from '../engine/tree/layout';
import { prefab, type RowOf } from '../engine/tree/prefab';
import { send } from '../net/send';
import { GetJob } from '../res/rules/names';
import { infoTimeStr } from '../res/rules/times';
import { colours, row, wordButton } from '../ui/kit/index';
import { ONLINE } from './members';
import { refresh } from './net/refresh';
import { APPLICANTS, guildRefuseAll, SendManagerAdd, TAB } from './net/requests';
import { statusColour } from './parts';
import { cells, table } from './table';

const columns = [
  ['applyName', '名 称', -380, colours.bright],
  ['job', '职 业', -220],
  ['level', '等 级', -120],
  ['time', '申 请 时 间', -30],
  ['purpose', '目 的', 130],
  ['online', '状 态', 280],
] as const;

const applicantRow = row('applicant', [796, 38], cells(columns));

const applyLayout = layout({
  name: 'applyView',
  size: [820, 440],
  children: [
    ...table(columns, applicantRow, 'onItemClicked'),
    wordButton('cleanListBtn', '清空列表', [-350, -196], 'onClickClean'),
    wordButton('aggreBtn', '同意', [232, -196], 'onClickAgree'),
    wordButton('refuseBtn', '拒绝', [350, -196], 'onClickRefuse'),
  ],
});

/** Pieces of the server's text before the first applicant. */
const HEADER = 3;
const OFFLINE = 'FALSE';

function readApplicant(entry: string): GuildApplyData {
  const [name = '', , job = '', level = '', online, time = ''] = entry.split(',');
  return {
    ...guildApplyData(),
    name,
    level,
    time: infoTimeStr(time) ?? '',
    job: GetJob(Number.parseInt(job, 10) || 0),
    online: online === OFFLINE ? '离线' : ONLINE,
  };
}

/** Players who want to join. */
export class GuildApplyListView extends Component {
  declare readonly list: VirtualList;
  declare readonly empty: Label;
  private applyData: GuildApplyData[] = [];
  private index = -1;

  updateApplyList(text: string) {
    if (!text) return;
    const entries = text.split(';').slice(HEADER);
    this.applyData = entries.filter((entry) => entry.includes(',')).map(readApplicant);
    this.index = -1;
    this.list.numItems = this.applyData.length;
    this.empty.text = this.applyData.length ? '' : '暂无入会申请';
  }

  RenderItemHandler(row: RowOf<typeof applicantRow>, index: number) {
    const applicant = this.applyData[index];
    if (!applicant) return;
    row.applyName.text = applicant.name;
    row.job.text = applicant.job;
    row.level.text = applicant.level;
    row.time.text = applicant.time;
    row.purpose.text = applicant.purpose;
    row.online.text = applicant.online;
    row.online.color = statusColour(applicant.online === ONLINE);
    row.chosen.active = index === this.index;
  }

  onItemClicked(_row: unknown, index: number) {
    this.index = index;
    this.list.updateAll();
  }

  private decide(kind: APPLICANTS) {
    const chosen = this.applyData[this.index];
    if (!chosen) return;
    send(SendManagerAdd(kind, `${chosen.name};`));
    for (const tab of [TAB.MEMBERS, TAB.INFO, TAB.APPLICANTS]) refresh(tab);
  }

  onClickAgree() {
    this.decide(APPLICANTS.ACCEPT);
  }
  onClickRefuse() {
    this.decide(APPLICANTS.REFUSE);
  }
  onClickClean() {
    send(guildRefuseAll());
    refresh(TAB.APPLICANTS);
  }
}

export const guildApplyListView = prefab('prefab/GuildWin/applyView', applyLayout, GuildApplyListView);
