import { type GuildApplyData, guildApplyData } from '../defs/records/guild';
import { Component } from '../engine/component';
import { layout } from '../engine/layout';
import { prefab, type RowOf } from '../engine/prefab';
import type { VirtualList } from '../engine/virtual-list';
import { send } from '../net/send';
import { GetJob } from '../res/names';
import { infoTimeStr } from '../res/times';
import { colours, letters, list, panel, row, text, wordButton } from '../ui/kit/index';
import { ONLINE } from './members';
import { APPLICANTS, guildRefuseAll, SendManagerAdd, sendGuildMemberList, TAB } from './net/requests';
import { head, statusColour } from './parts';

const size = letters.text;
const left = [0, 0.5] as const;
const columns = { applyName: -380, job: -220, level: -120, time: -30, purpose: 130, online: 280 } as const;
const cell = <const N extends keyof typeof columns>(name: N, color: string = colours.text) =>
  text(name, columns[name], 0, { size, color }, { anchor: left, bind: name });

const applicantRow = row(
  'applicant',
  [796, 38],
  [cell('applyName', colours.bright), cell('job'), cell('level'), cell('time'), cell('purpose'), cell('online')],
);

const applyLayout = layout({
  name: 'applyView',
  size: [820, 440],
  children: [
    head('名 称', columns.applyName, 192),
    head('职 业', columns.job, 192),
    head('等 级', columns.level, 192),
    head('申 请 时 间', columns.time, 192),
    head('目 的', columns.purpose, 192),
    head('状 态', columns.online, 192),
    panel('ground', [0, 2], [812, 346], []),
    list('list', [0, 2], [796, 330], applicantRow, 'RenderItemHandler', { onSelect: 'onItemClicked' }),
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
    ...{ name, level: Number(level), time: infoTimeStr(time) ?? '' },
    ...{ job: GetJob(Number.parseInt(job, 10) || 0), online: online === OFFLINE ? '离线' : ONLINE },
  };
}

/** Players who want to join. */
export class GuildApplyListView extends Component {
  declare readonly list: VirtualList;
  private applyData: GuildApplyData[] = [];
  private index = -1;

  updateApplyList(text: string) {
    if (!text) return;
    const entries = text.split(';').slice(HEADER);
    this.applyData = entries.filter((entry) => entry.includes(',')).map(readApplicant);
    this.index = -1;
    this.list.numItems = this.applyData.length;
  }

  RenderItemHandler(row: RowOf<typeof applicantRow>, index: number) {
    const applicant = this.applyData[index];
    if (!applicant) return;
    row.applyName.text = applicant.name;
    row.job.text = applicant.job;
    row.level.text = `${applicant.level}`;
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
    for (const request of SendManagerAdd(kind, `${chosen.name};`)) send(request);
    send(sendGuildMemberList(TAB.APPLICANTS));
  }

  onClickAgree() {
    this.decide(APPLICANTS.ACCEPT);
  }
  onClickRefuse() {
    this.decide(APPLICANTS.REFUSE);
  }
  onClickClean() {
    send(guildRefuseAll());
    send(sendGuildMemberList(TAB.APPLICANTS));
  }
}

export const guildApplyListView = prefab('prefab/GuildWin/applyView', applyLayout, GuildApplyListView);
