import { font } from '../../kit/fonts';
import { bronze, goldColumn, goldText, hollow, lacquer, medallion, plate } from '../../kit/lacquer';
import { type Context, FULL_CIRCLE, linearGradient, paintAndRestore, radialGradient } from '../../kit/paint';
import { symbol } from '../../kit/symbol';
import type { SymbolName } from '../../kit/symbols.data';
import type { Sex } from '../../world/hero/hero';
import { picturesOf } from '../pictures-of';
import { drawPlayerBust } from '../portrait';
import {
  always,
  button,
  card,
  closeButton,
  field,
  fill,
  icon,
  iconButton,
  marker,
  painted,
  panel,
  type Recipe,
  row,
  trough,
  words,
} from '../recipes';
import { hallOfHeroes, mountainGate, valley } from '../scenes';
import { serverDots } from './shared';

/** Login, server list, and the views in which a character is chosen or created. */

const skin = 'LoginScene/velmorian';

/** Pairs named "_1" at rest and "_2" when pressed or chosen. */
const twins = (path: string, recipe: Recipe) => ({
  [`${path}_1`]: always('up', recipe),
  [`${path}_2`]: always('down', recipe),
});

const gameName = '岚石旧录';

const logo = painted(460, 170, (g) => {
  paintAndRestore(g, () => {
    g.globalAlpha = 0.9;
    symbol(g, 'sword', 300, 4, 150);
    g.translate(160, 0);
    g.scale(-1, 1);
    symbol(g, 'sword', 0, 4, 150);
  });
  goldText(g, gameName, 230, 84, 80);
});

/** The sign of a job on a shining disc with a ring of knots. */
const emblem = (g: Context, x: number, y: number, name: SymbolName) => {
  g.fillStyle = radialGradient(g, x, y, 104, [0.5, 'rgba(255,170,70,.5)'], [1, 'rgba(255,120,40,0)']);
  g.fillRect(x - 98, y - 106, 196, 212);
  medallion(g, x, y, 84);
  for (let i = 0; i < 24; i++) {
    const angle = (i * Math.PI) / 12;
    const isLarge = i % 6 === 0;
    g.beginPath();
    g.arc(x + Math.cos(angle) * 78.5, y + Math.sin(angle) * 78.5, isLarge ? 3.6 : 1.8, 0, FULL_CIRCLE);
    g.fillStyle = isLarge ? '#c0392b' : '#3b210c';
    g.fill();
  }
  symbol(g, name, x - 56, y - 56, 112);
};

/** A hanging scroll that describes a job. */
const jobScroll = (word: string, name: SymbolName, ...lines: string[]) =>
  painted(260, 430, (g) => {
    plate(g, 14, 12, 232, 406, 4, 6);
    hollow(g, 30, 30, 200, 220, 4, 'rgba(120,40,20,.28)');
    emblem(g, 130, 140, name);
    goldText(g, word, 130, 290, 38);
    lines.forEach((line, i) => {
      goldText(g, line, 130, 338 + i * 28, 16, { maxWidth: 200 });
    });
    for (const y of [2, 410]) {
      g.beginPath();
      g.roundRect(2, y, 256, 18, 9);
      g.fillStyle = linearGradient(g, 0, y, 0, y + 18, [0, '#e5b563'], [0.5, '#7b4f1d'], [1, '#2e1a0a']);
      g.fill();
      g.lineWidth = 1.5;
      g.strokeStyle = '#150906';
      g.stroke();
    }
  });

const jobBadge = (name: SymbolName) =>
  painted(48, 48, (g) => {
    medallion(g, 24, 24, 23);
    symbol(g, name, 10, 10, 28);
  });

/** A round option with a symbol and its word below; it glows when chosen. */
const choice = (paintSign: (g: Context) => void, word: string) =>
  painted(84, 100, (g, state) => {
    const isChosen = state === 'down';
    if (isChosen) {
      const light = g.createRadialGradient(42, 42, 20, 42, 42, 42);
      light.addColorStop(0, 'rgba(255,200,90,.9)');
      light.addColorStop(1, 'rgba(255,150,40,0)');
      g.fillStyle = light;
      g.fillRect(0, 0, 84, 84);
    }
    medallion(g, 42, 42, 35, isChosen ? 'up' : 'down');
    paintAndRestore(g, () => {
      if (!isChosen) g.globalAlpha = 0.6;
      paintSign(g);
    });
    goldText(g, word, 42, 88, 18, { dim: !isChosen });
  });

const jobChoice = (name: SymbolName, word: string) => choice((g) => symbol(g, name, 20, 20, 44), word);

const sexChoice = (sex: Sex, word: string) =>
  choice((g) => {
    g.beginPath();
    g.arc(42, 42, 29, 0, FULL_CIRCLE);
    g.clip();
    g.translate(12, 12);
    g.scale(0.6, 0.6);
    drawPlayerBust(g, sex, 0);
  }, word);

const ageRating = painted(64, 82, (g) => {
  plate(g, 0, 0, 64, 82, 3, 5);
  goldText(g, '16+', 32, 30, 24);
  goldText(g, '适龄提示', 32, 62, 13);
});

const USER_RULES = [
  '账号由您自行注册和保管，请勿转借他人，也不要把密码告诉任何人。',
  '请文明游戏：不使用外挂，不欺骗、辱骂或骚扰其他玩家。',
  '买卖物品请走游戏里的途径，私下交易容易受骗。',
  '违反以上约定的账号，可能被暂停或停止使用。',
];
const PRIVACY_RULES = [
  '服务器只保存您注册时填写的内容，以及角色在游戏中的记录。',
  '生日和密保问题只用来确认账号属于您本人。',
  '本机只记住上次登录的账号和您的设置，不保存密码。',
];

/** A page of numbered rules, one heading after the other. */
const agreement = (title: string, chapters: Readonly<Record<string, readonly string[]>>) =>
  painted(760, 500, (g, state) => {
    g.drawImage(panel(760, 500, { title, fields: [[28, 56, 704, 410]] })(state), 0, 0);
    let y = 88;
    for (const [heading, rules] of Object.entries(chapters)) {
      goldText(g, heading, 380, y, 20);
      y += 40;
      g.font = font('sans', 18);
      g.textAlign = 'left';
      g.fillStyle = '#e9d6b4';
      rules.forEach((rule, index) => {
        g.fillText(`${index + 1}. ${rule}`, 60, y);
        y += 38;
      });
      y += 16;
    }
  });
const bothAgreements = agreement('用户协议', { 用户协议: USER_RULES, 隐私政策: PRIVACY_RULES });

/** The slot of an existing character in the role view, with room for three lines of text. */
const roleSlot = painted(250, 110, (g) => {
  plate(g, 0, 0, 250, 110, 3, 6);
  hollow(g, 74, 14, 162, 82);
});

/** A bronze basin on three legs; its fire is drawn by the client. */
const fireBasin = painted(84, 96, (g) => {
  for (const [x, foot] of [
    [20, 10],
    [64, 74],
    [42, 42],
  ] as const) {
    g.beginPath();
    g.moveTo(x - 5, 44);
    g.lineTo(x + 5, 44);
    g.lineTo(foot + 3, 92);
    g.lineTo(foot - 3, 92);
    g.closePath();
    g.fillStyle = bronze(g, 40, 96);
    g.fill();
  }
  g.beginPath();
  g.moveTo(4, 16);
  g.bezierCurveTo(8, 62, 76, 62, 80, 16);
  g.closePath();
  g.fillStyle = linearGradient(g, 0, 0, 84, 0, [0, '#3a2110'], [0.35, '#c98e3e'], [0.6, '#7b4f1d'], [1, '#2e1a0a']);
  g.fill();
  g.lineWidth = 1.5;
  g.strokeStyle = '#150906';
  g.stroke();
  g.beginPath();
  g.ellipse(42, 16, 39, 9, 0, 0, FULL_CIRCLE);
  g.fillStyle = '#ff9a3c';
  g.fill();
  g.lineWidth = 4;
  g.strokeStyle = bronze(g, 6, 26);
  g.stroke();
});

const recipes: Record<string, Recipe> = {
  'LoginScene/login0': mountainGate('night'),
  'LoginScene/login2': valley,
  'LoginScene/bj_zs': hallOfHeroes(0),
  'LoginScene/bj_fs': hallOfHeroes(1),
  'LoginScene/bj_ds': hallOfHeroes(2),
  'LoginScene/main_load_bg': trough(640, 22),
  'LoginScene/main_load$bar': fill(630, 12, 'gold'),
  'GameSceneProgressBar/00950$bar': fill(194, 12, 'gold'),
  'Auxiliary/seting_proRed$bar': fill(236, 8, 'red'),
  'Auxiliary/seting_proBlue$bar': fill(236, 8, 'blue'),
  'LoginScene/img_regbg': panel(520, 500, { title: '注册账号' }),
  'LoginScene/btn_reg_submit': button(140, 42, '提交'),
  'LoginScene/btn_reg_cancel': button(140, 42, '返回', 'dark'),
  'LoginScene/2serverView_bg': panel(760, 480, {
    title: '选择服务器',
    fields: [
      [24, 58, 180, 392],
      [216, 58, 520, 392],
    ],
  }),
  'LoginScene/userAgreement_bg': bothAgreements,

  [`${skin}/login_bg`]: mountainGate('moon'),
  [`${skin}/logo`]: logo,
  [`${skin}/icon_age`]: ageRating,
  [`${skin}/tm`]: painted(1136, 90, (g) => {
    g.fillStyle = linearGradient(g, 0, 0, 0, 90, [0, 'rgba(6,3,6,0)'], [1, 'rgba(6,3,6,.8)']);
    g.fillRect(0, 0, 1136, 90);
  }),
  [`${skin}/notic_btn`]: iconTab('scroll', '公告'),
  [`${skin}/notic_btn (3)`]: iconTab('scroll', '公告'),
  ...twins(`${skin}/btn_xy`, iconTab('book', '协议')),
  [`${skin}/icon_z2`]: icon(30, 'lock'),
  [`${skin}/icon_z`]: icon(30, 'figure'),
  [`${skin}/public_bg1`]: panel(460, 320, { title: '账号登录' }),
  [`${skin}/public_bg4`]: panel(460, 320, { title: '注册成功' }),
  [`${skin}/btn_close`]: closeButton(40),
  ...twins(`${skin}/btn_close`, closeButton(40)),
  [`${skin}/change_pwd`]: words('修改密码', 17),
  [`${skin}/regist_new_use`]: words('注册账号', 17),
  [`${skin}/forgetPsw`]: words('忘记密码', 17),
  [`${skin}/public_band`]: painted(380, 54, (g) => {
    plate(g, 0, 4, 380, 46, 3, 6);
    goldText(g, '点击换区', 324, 27, 17);
  }),
  [`${skin}/green`]: serverDots.area_green,
  [`${skin}/strat_last`]: button(230, 66, '进入游戏'),
  [`${skin}/userAgreement_bg`]: bothAgreements,
  [`${skin}/privatePolicy_bg`]: agreement('隐私政策', { 隐私政策: PRIVACY_RULES }),
  [`${skin}/select_area_2`]: panel(760, 480, {
    title: '选择服务器',
    fields: [
      [24, 58, 180, 360],
      [216, 58, 520, 360],
    ],
  }),
  ...Object.fromEntries(Object.entries(serverDots).map(([name, recipe]) => [`${skin}/${name}`, recipe])),
  ...twins(`${skin}/btn_notice`, button(140, 44)),
  ...twins(`${skin}/btn_login`, button(140, 44)),
  [`${skin}/tog_btn_2`]: painted(26, 26, (g) => hollow(g, 2, 2, 22, 22, 3, '#1b0d0b')),
  [`${skin}/tog_btn_1`]: painted(26, 26, (g) => {
    hollow(g, 2, 2, 22, 22, 3, '#1b0d0b');
    symbol(g, 'tick', 3, 2, 21);
  }),
  [`${skin}/an1`]: row(166, 42),
  [`${skin}/na`]: row(240, 46),
  [`${skin}/btn_serverItem1`]: marker(166, 42),
  [`${skin}/notice_list_bg`]: panel(800, 500, {
    title: '游戏公告',
    fields: [
      [24, 58, 180, 412],
      [216, 58, 560, 412],
    ],
  }),

  [`${skin}/rolescene_bg`]: hallOfHeroes(),
  [`${skin}/icon_cj_1`]: roleSlot,
  [`${skin}/icon_cj_2`]: card(250, 110),
  [`${skin}/icon_add`]: icon(48, 'plus'),
  [`${skin}/bg_kx`]: field(230, 42),
  [`${skin}/randomName`]: iconButton(40, 40, 'turn'),
  [`${skin}/00732`]: panel(460, 400, { title: '角色恢复', fields: [[28, 56, 404, 260]] }),
  [`${skin}/ts`]: panel(440, 250, { title: '提示' }),
  [`${skin}/bg_rritem`]: row(390, 42),
  'RoleScene/pen': fireBasin,
  'RoleScene/z': jobBadge('sword'),
  'RoleScene/f': jobBadge('flame'),
  'RoleScene/d': jobBadge('talisman'),
  ...twins(`${skin}/btn_djks`, button(200, 60)),
  ...twins(`${skin}/btn_fh`, button(110, 42, '返回', 'dark')),
  [`${skin}/bg_zs_js`]: jobScroll('战士', 'sword', '近身搏斗，皮甲厚重', '冲锋在前，无坚不摧'),
  [`${skin}/bg_fs_js`]: jobScroll('法师', 'flame', '驾驭烈火、寒冰与雷电', '远处一击，群敌尽灭'),
  [`${skin}/bg_ds_js`]: jobScroll('道士', 'talisman', '治愈同伴，毒符制敌', '召唤神兽，攻守兼备'),
  ...twins(`${skin}/tog_zs`, jobChoice('sword', '战士')),
  ...twins(`${skin}/tog_fs`, jobChoice('flame', '法师')),
  ...twins(`${skin}/tog_ds`, jobChoice('talisman', '道士')),
  ...twins(`${skin}/icon_nan`, sexChoice(0, '男')),
  ...twins(`${skin}/icon_nv`, sexChoice(1, '女')),
};

/** An upright tab at the screen's edge. */
function iconTab(name: SymbolName, word: string): Recipe {
  return painted(56, 92, (g, state) => {
    lacquer(g, 0, 0, 56, 92, 6);
    g.drawImage(card(56, 92)(state), 0, 0);
    symbol(g, name, 13, 8, 30);
    goldColumn(g, word, 28, 64, 16);
  });
}

export const jobs = picturesOf(recipes);
