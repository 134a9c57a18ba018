import { frameTable } from './frame-table';

const notices = [
  [
    '新手指南',
    '欢迎来到岚石旧录。\n点击地面移动，点击怪物攻击，点击地上的物品拾取。\n先到药店备好药品，再去野外练级。',
  ],
  ['游戏公告', '新区火热开启，每晚八点安全区有奖励活动。'],
  ['防骗提示', '官方人员不会索要您的密码。请保管好您的帐号。'],
] as const;

const notice = {
  titleDirectoryArray: notices.map(([titleContent]) => ({ titleContent })),
  noticeContentArray: notices.map(([title, content]) => ({ title, content })),
};

const sound = [
  { id: 101, type: 'M1-1.wav' },
  { id: 111, type: 'M2-1.wav' },
  { id: 121, type: 'M8-1.wav' },
];

const role = [
  { job: 0, name: '战士' },
  { job: 1, name: '法师' },
  { job: 2, name: '道士' },
];

const skillRow = (
  type: number,
  id: number,
  name: string,
  mode: number,
  [self_start, self_frame]: [number, number],
  [fly_start, fly_frame]: [number, number] = [0, 0],
  [gethit_start, gethit_frame]: [number, number] = [0, 0],
) => ({
  ...{ type, id, name, fl_name: 'data/magic/', self_start, self_frame, self_empty: 0, self_dir: 1 },
  ...{ fly_start, fly_frame, fly_empty: 0, gethit_start, gethit_frame, mode },
});

const skill = [
  skillRow(1, 1, '火球术', 0, [0, 10], [10, 6], [106, 10]),
  skillRow(2, 2, '治愈术', 3, [200, 10], undefined, [210, 10]),
  skillRow(4, 6, '施毒术', 4, [220, 10], undefined, [230, 10]),
  skillRow(8, 8, '推山火环', 5, [240, 10]),
  skillRow(9, 11, '雷电术', 0, [250, 10], undefined, [260, 10]),
  skillRow(10, 13, '灵魂火符', 0, [270, 10], [280, 3], [328, 10]),
  skillRow(21, 31, '魔法盾', 5, [340, 10]),
];

const monsterClass = {
  monsterList: ['骷髅队长', '石甲统领', '赤角统领'].map((name) => ({ name, type: 1 })),
};

/** JSON files of the start, by their path. */
export const jsonFiles: [path: string, value: unknown][] = [
  ['data/json/test.json', notice],
  ['json/sound.json', sound],
  ['json/role.json', role],
  ['json/objectconfig.json', frameTable],
  ['json/skill.json', skill],
  ['data/json/temp.json', monsterClass],
  ['imageSetRule.json', {}],
  ['resources/resPathList.json', { resPathList: [] }],
  ['hotupdate/resPathList.json', { resPathList: [] }],
];
