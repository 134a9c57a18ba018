const notices = [
  [
    '新手指南',
    [
      '欢迎来到岚石旧录。',
      '点击地面行走，或按住左下方拖动摇杆。',
      '双击怪物发起攻击，单击只会锁定它。',
      '右下方的大按钮也能攻击，按“挂机”则自动打怪。',
      '走到物品上就能拾取。',
      '镇门外有鸡和鹿，适合练手；离镇子越远，野兽越凶猛。',
      '出门前先到药铺备好药品。',
    ].join('\n'),
  ],
  ['游戏公告', '新区火热开启，欢迎新老玩家。'],
  ['防骗提示', '官方人员不会索要您的密码。请保管好您的帐号。'],
] as const;

/** The titles and texts of the notices that a player reads before he logs in. */
const noticeFile = {
  titleDirectoryArray: notices.map(([titleContent]) => ({ titleContent })),
  noticeContentArray: notices.map(([title, content]) => ({ title, content })),
};

const jobFile = [
  { job: 0, name: '战士' },
  { job: 1, name: '法师' },
  { job: 2, name: '道士' },
];

const monsterClassFile = {
  monsterList: ['骷髅队长', '石甲统领', '赤角统领'].map((name) => ({ name, type: 1 })),
};

/** JSON files that the client reads at its start, by path. */
export const jsonFiles: [path: string, value: unknown][] = [
  ['data/json/test.json', noticeFile],
  ['json/role.json', jobFile],
  ['data/json/temp.json', monsterClassFile],
  ['resources/resPathList.json', { resPathList: [] }],
  ['hotupdate/resPathList.json', { resPathList: [] }],
];
