import { createGuildApplyData, type GuildApplyData } from '../defs/records/guild';
import type { VirtualList } from '../engine/controls/virtual-list';
import type { Label } from '../engine/text/label';
import { Component } from '../engine/tree/component';
import { layout } from '../engine/tree/layout';
import { prefab, type RowOf } from '../engine/tree/prefab';
import { send } from '../net/send';
import { GetJob } from '../res/rules/names';
import { infoTimeStr } from '../res/rules/times';
import { colours, listRow, textButton } from '../ui/kit/index';
import { ONLINE_TEXT } from './members';
import { refreshTab } from './net/refresh';
import { APPLICANT_DECISION, GUILD_TAB, guildRefuseAll, SendManagerAdd } from './net/requests';
import { statusColour } from './parts';
import { rowCells, table } from './table';

const columns = [
  ['applyName', '名 称', -380, colours.highlight],
  ['job', '职 业', -220],
  ['level', '等 级', -120],
  ['time', '申 请 时 间', -30],
  ['purpose', '目 的', 130],
  ['online', '状 态', 280],
] as const;

const applicantRow = listRow('applicant', [796, 38], rowCells(columns));

const applyLayout = layout({
  name: 'applyView',
  size: [820, 440],
  children: [
    ...table(columns, applicantRow, 'onItemClicked'),
    textButton('cleanListBtn', '清空列表', [-350, -196], 'onClickClean'),
    textButton('aggreBtn', '同意', [232, -196], 'onClickAgree'),
    textButton('refuseBtn', '拒绝', [350, -196], 'onClickRefuse'),
  ],
});

/** Entries of the server's text before the first applicant. */
const HEADER_ENTRY_COUNT = 3;
const OFFLINE_FLAG = 'FALSE';

/** Reads a player who wants to join the guild from his entry in the server's text. */
function readApplicant(entry: string): GuildApplyData {
  const [name = '', , job = '', level = '', online, time = ''] = entry.split(',');
  return {
    ...createGuildApplyData(),
    name,
    level,
    time: infoTimeStr(time) ?? '',
    job: GetJob(Number.parseInt(job, 10) || 0),
    online: online === OFFLINE_FLAG ? '离线' : ONLINE_TEXT,
  };
}

/** Players who want to join. */
export class GuildApplyListView extends Component {
  declare readonly list: VirtualList;
  declare readonly empty: Label;
  private applyData: GuildApplyData[] = [];
  /** Index of the selected row, or -1. */
  private index = -1;

  /** Lists the players who want to join, from the server's text. */
  updateApplyList(text: string) {
    if (!text) return;
    const entries = text.split(';').slice(HEADER_ENTRY_COUNT);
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
    row.online.color = statusColour(applicant.online === ONLINE_TEXT);
    row.chosen.active = index === this.index;
  }

  /** Selects the applicant whom the buttons accept or refuse. */
  onItemClicked(_row: unknown, index: number) {
    this.index = index;
    this.list.updateAll();
  }

  /** Accepts or refuses the selected applicant. */
  private sendDecision(decision: APPLICANT_DECISION) {
    const applicant = this.applyData[this.index];
    if (!applicant) return;
    send(SendManagerAdd(decision, `${applicant.name};`));
    for (const tab of [GUILD_TAB.MEMBERS, GUILD_TAB.INFO, GUILD_TAB.APPLICANTS]) refreshTab(tab);
  }

  onClickAgree() {
    this.sendDecision(APPLICANT_DECISION.ACCEPT);
  }
  onClickRefuse() {
    this.sendDecision(APPLICANT_DECISION.REFUSE);
  }
  /** Refuses all applicants. */
  onClickClean() {
    send(guildRefuseAll());
    refreshTab(GUILD_TAB.APPLICANTS);
  }
}

export const guildApplyListView = prefab('prefab/GuildWin/applyView', applyLayout, GuildApplyListView);
