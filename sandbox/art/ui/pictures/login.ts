import { loadFont } from '../../kit/fonts';
import {
  bronzeGradient,
  drawGoldText,
  drawInsetField,
  drawLacquer,
  drawMedallion,
  drawPanel,
  drawVerticalGoldText,
} from '../../kit/lacquer';
import { type Context, FULL_CIRCLE, linearGradient, paintAndRestore, radialGradient } from '../../kit/paint';
import { drawSymbol } from '../../kit/symbol';
import type { SymbolName } from '../../kit/symbols.data';
import { JOB, type Sex } from '../../world/hero/hero';
import { pictureJobs } from '../picture-jobs';
import { drawPlayerBust } from '../portrait';
import {
  barFill,
  barTrack,
  button,
  card,
  closeButton,
  createRecipe,
  icon,
  iconButton,
  insetField,
  listRow,
  type Recipe,
  selectionFrame,
  textLabel,
  windowPanel,
  withFixedState,
} from '../recipes';
import { heroHall, mountainGate, valleyAtDawn } from '../scenes';
import { serverDots } from './shared';

/** Login, server list, and the views in which a character is chosen or created. */

const LOGIN_SKIN_FOLDER = 'LoginScene/velmorian';

/** Pairs named "_1" at rest and "_2" when pressed or chosen. */
const numberedStateFiles = (path: string, recipe: Recipe) => ({
  [`${path}_1`]: withFixedState('up', recipe),
  [`${path}_2`]: withFixedState('down', recipe),
});

const GAME_NAME = '岚石旧录';

const gameLogo = createRecipe(460, 170, (g) => {
  paintAndRestore(g, () => {
    g.globalAlpha = 0.9;
    drawSymbol(g, 'sword', 300, 4, 150);
    g.translate(160, 0);
    g.scale(-1, 1);
    drawSymbol(g, 'sword', 0, 4, 150);
  });
  drawGoldText(g, GAME_NAME, 230, 84, 80);
});

/** The sign of a job on a shining disc with a ring of knots. */
const drawJobEmblem = (g: Context, x: number, y: number, symbolName: SymbolName) => {
  g.fillStyle = radialGradient(g, x, y, 104, [0.5, 'rgba(255,170,70,.5)'], [1, 'rgba(255,120,40,0)']);
  g.fillRect(x - 98, y - 106, 196, 212);
  drawMedallion(g, x, y, 84);
  for (let i = 0; i < 24; i++) {
    const angle = (i * Math.PI) / 12;
    const isLarge = i % 6 === 0;
    g.beginPath();
    g.arc(x + Math.cos(angle) * 78.5, y + Math.sin(angle) * 78.5, isLarge ? 3.6 : 1.8, 0, FULL_CIRCLE);
    g.fillStyle = isLarge ? '#c0392b' : '#3b210c';
    g.fill();
  }
  drawSymbol(g, symbolName, x - 56, y - 56, 112);
};

/** A hanging scroll that describes a job. */
const jobScroll = (jobName: string, symbolName: SymbolName, ...lines: string[]) =>
  createRecipe(260, 430, (g) => {
    drawPanel(g, 14, 12, 232, 406, 4, 6);
    drawInsetField(g, 30, 30, 200, 220, 4, 'rgba(120,40,20,.28)');
    drawJobEmblem(g, 130, 140, symbolName);
    drawGoldText(g, jobName, 130, 290, 38);
    lines.forEach((line, i) => {
      drawGoldText(g, line, 130, 338 + i * 28, 16, { maxWidth: 200 });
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

const jobBadge = (symbolName: SymbolName) =>
  createRecipe(48, 48, (g) => {
    drawMedallion(g, 24, 24, 23);
    drawSymbol(g, symbolName, 10, 10, 28);
  });

/** A round option with a symbol and its word below; it glows when chosen. */
const roundOption = (drawOption: (g: Context) => void, word: string) =>
  createRecipe(84, 100, (g, state) => {
    const isChosen = state === 'down';
    if (isChosen) {
      const glow = g.createRadialGradient(42, 42, 20, 42, 42, 42);
      glow.addColorStop(0, 'rgba(255,200,90,.9)');
      glow.addColorStop(1, 'rgba(255,150,40,0)');
      g.fillStyle = glow;
      g.fillRect(0, 0, 84, 84);
    }
    drawMedallion(g, 42, 42, 35, isChosen ? 'up' : 'down');
    paintAndRestore(g, () => {
      if (!isChosen) g.globalAlpha = 0.6;
      drawOption(g);
    });
    drawGoldText(g, word, 42, 88, 18, { dim: !isChosen });
  });

const jobOption = (symbolName: SymbolName, word: string) =>
  roundOption((g) => drawSymbol(g, symbolName, 20, 20, 44), word);

const sexOption = (sex: Sex, word: string) =>
  roundOption((g) => {
    g.beginPath();
    g.arc(42, 42, 29, 0, FULL_CIRCLE);
    g.clip();
    g.translate(12, 12);
    g.scale(0.6, 0.6);
    drawPlayerBust(g, sex, JOB.warrior);
  }, word);

const ageRatingBadge = createRecipe(64, 82, (g) => {
  drawPanel(g, 0, 0, 64, 82, 3, 5);
  drawGoldText(g, '16+', 32, 30, 24);
  drawGoldText(g, '适龄提示', 32, 62, 13);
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
const agreementPage = (title: string, chapters: Readonly<Record<string, readonly string[]>>) =>
  createRecipe(760, 500, (g, state) => {
    g.drawImage(windowPanel(760, 500, { title, fields: [[28, 56, 704, 410]] })(state), 0, 0);
    let y = 88;
    for (const [heading, rules] of Object.entries(chapters)) {
      drawGoldText(g, heading, 380, y, 20);
      y += 40;
      g.font = loadFont('sans', 18);
      g.textAlign = 'left';
      g.fillStyle = '#e9d6b4';
      rules.forEach((rule, index) => {
        g.fillText(`${index + 1}. ${rule}`, 60, y);
        y += 38;
      });
      y += 16;
    }
  });
const bothAgreements = agreementPage('用户协议', { 用户协议: USER_RULES, 隐私政策: PRIVACY_RULES });

/** The slot of an existing character in the role view, with room for three lines of text. */
const characterSlot = createRecipe(250, 110, (g) => {
  drawPanel(g, 0, 0, 250, 110, 3, 6);
  drawInsetField(g, 74, 14, 162, 82);
});

/** A bronze basin on three legs; its fire is drawn by the client. */
const fireBasin = createRecipe(84, 96, (g) => {
  for (const [x, footX] of [
    [20, 10],
    [64, 74],
    [42, 42],
  ] as const) {
    g.beginPath();
    g.moveTo(x - 5, 44);
    g.lineTo(x + 5, 44);
    g.lineTo(footX + 3, 92);
    g.lineTo(footX - 3, 92);
    g.closePath();
    g.fillStyle = bronzeGradient(g, 40, 96);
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
  g.strokeStyle = bronzeGradient(g, 6, 26);
  g.stroke();
});

const recipes: Record<string, Recipe> = {
  'LoginScene/login0': mountainGate('night'),
  'LoginScene/login2': valleyAtDawn,
  'LoginScene/bj_zs': heroHall(0),
  'LoginScene/bj_fs': heroHall(1),
  'LoginScene/bj_ds': heroHall(2),
  'LoginScene/main_load_bg': barTrack(640, 22),
  'LoginScene/main_load$bar': barFill(630, 12, 'gold'),
  'GameSceneProgressBar/00950$bar': barFill(194, 12, 'gold'),
  'Auxiliary/seting_proRed$bar': barFill(236, 8, 'red'),
  'Auxiliary/seting_proBlue$bar': barFill(236, 8, 'blue'),
  'LoginScene/img_regbg': windowPanel(520, 500, { title: '注册账号' }),
  'LoginScene/btn_reg_submit': button(140, 42, '提交'),
  'LoginScene/btn_reg_cancel': button(140, 42, '返回', 'dark'),
  'LoginScene/2serverView_bg': windowPanel(760, 480, {
    title: '选择服务器',
    fields: [
      [24, 58, 180, 392],
      [216, 58, 520, 392],
    ],
  }),
  'LoginScene/userAgreement_bg': bothAgreements,

  [`${LOGIN_SKIN_FOLDER}/login_bg`]: mountainGate('moon'),
  [`${LOGIN_SKIN_FOLDER}/logo`]: gameLogo,
  [`${LOGIN_SKIN_FOLDER}/icon_age`]: ageRatingBadge,
  [`${LOGIN_SKIN_FOLDER}/tm`]: createRecipe(1136, 90, (g) => {
    g.fillStyle = linearGradient(g, 0, 0, 0, 90, [0, 'rgba(6,3,6,0)'], [1, 'rgba(6,3,6,.8)']);
    g.fillRect(0, 0, 1136, 90);
  }),
  [`${LOGIN_SKIN_FOLDER}/notic_btn`]: iconTab('scroll', '公告'),
  [`${LOGIN_SKIN_FOLDER}/notic_btn (3)`]: iconTab('scroll', '公告'),
  ...numberedStateFiles(`${LOGIN_SKIN_FOLDER}/btn_xy`, iconTab('book', '协议')),
  [`${LOGIN_SKIN_FOLDER}/icon_z2`]: icon(30, 'lock'),
  [`${LOGIN_SKIN_FOLDER}/icon_z`]: icon(30, 'figure'),
  [`${LOGIN_SKIN_FOLDER}/public_bg1`]: windowPanel(460, 320, { title: '账号登录' }),
  [`${LOGIN_SKIN_FOLDER}/public_bg4`]: windowPanel(460, 320, { title: '注册成功' }),
  [`${LOGIN_SKIN_FOLDER}/btn_close`]: closeButton(40),
  ...numberedStateFiles(`${LOGIN_SKIN_FOLDER}/btn_close`, closeButton(40)),
  [`${LOGIN_SKIN_FOLDER}/change_pwd`]: textLabel('修改密码', 17),
  [`${LOGIN_SKIN_FOLDER}/regist_new_use`]: textLabel('注册账号', 17),
  [`${LOGIN_SKIN_FOLDER}/forgetPsw`]: textLabel('忘记密码', 17),
  [`${LOGIN_SKIN_FOLDER}/public_band`]: createRecipe(380, 54, (g) => {
    drawPanel(g, 0, 4, 380, 46, 3, 6);
    drawGoldText(g, '点击换区', 324, 27, 17);
  }),
  [`${LOGIN_SKIN_FOLDER}/green`]: serverDots.area_green,
  [`${LOGIN_SKIN_FOLDER}/strat_last`]: button(230, 66, '进入游戏'),
  [`${LOGIN_SKIN_FOLDER}/userAgreement_bg`]: bothAgreements,
  [`${LOGIN_SKIN_FOLDER}/privatePolicy_bg`]: agreementPage('隐私政策', { 隐私政策: PRIVACY_RULES }),
  [`${LOGIN_SKIN_FOLDER}/select_area_2`]: windowPanel(760, 480, {
    title: '选择服务器',
    fields: [
      [24, 58, 180, 360],
      [216, 58, 520, 360],
    ],
  }),
  ...Object.fromEntries(
    Object.entries(serverDots).map(([symbolName, recipe]) => [`${LOGIN_SKIN_FOLDER}/${symbolName}`, recipe]),
  ),
  ...numberedStateFiles(`${LOGIN_SKIN_FOLDER}/btn_notice`, button(140, 44)),
  ...numberedStateFiles(`${LOGIN_SKIN_FOLDER}/btn_login`, button(140, 44)),
  [`${LOGIN_SKIN_FOLDER}/tog_btn_2`]: createRecipe(26, 26, (g) => drawInsetField(g, 2, 2, 22, 22, 3, '#1b0d0b')),
  [`${LOGIN_SKIN_FOLDER}/tog_btn_1`]: createRecipe(26, 26, (g) => {
    drawInsetField(g, 2, 2, 22, 22, 3, '#1b0d0b');
    drawSymbol(g, 'tick', 3, 2, 21);
  }),
  [`${LOGIN_SKIN_FOLDER}/an1`]: listRow(166, 42),
  [`${LOGIN_SKIN_FOLDER}/na`]: listRow(240, 46),
  [`${LOGIN_SKIN_FOLDER}/btn_serverItem1`]: selectionFrame(166, 42),
  [`${LOGIN_SKIN_FOLDER}/notice_list_bg`]: windowPanel(800, 500, {
    title: '游戏公告',
    fields: [
      [24, 58, 180, 412],
      [216, 58, 560, 412],
    ],
  }),

  [`${LOGIN_SKIN_FOLDER}/rolescene_bg`]: heroHall(),
  [`${LOGIN_SKIN_FOLDER}/icon_cj_1`]: characterSlot,
  [`${LOGIN_SKIN_FOLDER}/icon_cj_2`]: card(250, 110),
  [`${LOGIN_SKIN_FOLDER}/icon_add`]: icon(48, 'plus'),
  [`${LOGIN_SKIN_FOLDER}/bg_kx`]: insetField(230, 42),
  [`${LOGIN_SKIN_FOLDER}/randomName`]: iconButton(40, 40, 'turn'),
  [`${LOGIN_SKIN_FOLDER}/00732`]: windowPanel(460, 400, { title: '角色恢复', fields: [[28, 56, 404, 260]] }),
  [`${LOGIN_SKIN_FOLDER}/ts`]: windowPanel(440, 250, { title: '提示' }),
  [`${LOGIN_SKIN_FOLDER}/bg_rritem`]: listRow(390, 42),
  'RoleScene/pen': fireBasin,
  'RoleScene/z': jobBadge('sword'),
  'RoleScene/f': jobBadge('flame'),
  'RoleScene/d': jobBadge('talisman'),
  ...numberedStateFiles(`${LOGIN_SKIN_FOLDER}/btn_djks`, button(200, 60)),
  ...numberedStateFiles(`${LOGIN_SKIN_FOLDER}/btn_fh`, button(110, 42, '返回', 'dark')),
  [`${LOGIN_SKIN_FOLDER}/bg_zs_js`]: jobScroll('战士', 'sword', '近身搏斗，皮甲厚重', '冲锋在前，无坚不摧'),
  [`${LOGIN_SKIN_FOLDER}/bg_fs_js`]: jobScroll('法师', 'flame', '驾驭烈火、寒冰与雷电', '远处一击，群敌尽灭'),
  [`${LOGIN_SKIN_FOLDER}/bg_ds_js`]: jobScroll('道士', 'talisman', '治愈同伴，毒符制敌', '召唤神兽，攻守兼备'),
  ...numberedStateFiles(`${LOGIN_SKIN_FOLDER}/tog_zs`, jobOption('sword', '战士')),
  ...numberedStateFiles(`${LOGIN_SKIN_FOLDER}/tog_fs`, jobOption('flame', '法师')),
  ...numberedStateFiles(`${LOGIN_SKIN_FOLDER}/tog_ds`, jobOption('talisman', '道士')),
  ...numberedStateFiles(`${LOGIN_SKIN_FOLDER}/icon_nan`, sexOption(0, '男')),
  ...numberedStateFiles(`${LOGIN_SKIN_FOLDER}/icon_nv`, sexOption(1, '女')),
};

/** An upright tab at the screen's edge. */
function iconTab(symbolName: SymbolName, word: string): Recipe {
  return createRecipe(56, 92, (g, state) => {
    drawLacquer(g, 0, 0, 56, 92, 6);
    g.drawImage(card(56, 92)(state), 0, 0);
    drawSymbol(g, symbolName, 13, 8, 30);
    drawVerticalGoldText(g, word, 28, 64, 16);
  });
}

export const jobs = pictureJobs(recipes);
