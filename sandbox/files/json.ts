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

const role = [
  { job: 0, name: '战士' },
  { job: 1, name: '法师' },
  { job: 2, name: '道士' },
];

const monsterClass = {
  monsterList: ['骷髅队长', '石甲统领', '赤角统领'].map((name) => ({ name, type: 1 })),
};

/** JSON files of the start, by their path. */
export const jsonFiles: [path: string, value: unknown][] = [
  ['data/json/test.json', notice],
  ['json/role.json', role],
  ['data/json/temp.json', monsterClass],
  ['resources/resPathList.json', { resPathList: [] }],
  ['hotupdate/resPathList.json', { resPathList: [] }],
];
