import { bronzeGradient, drawGoldText, drawMedallion } from '../../kit/lacquer';
import { type Context, FULL_CIRCLE, paintAndRestore, traceRoundRect } from '../../kit/paint';
import { drawSymbol } from '../../kit/symbol';
import { pictureJobs } from '../picture-jobs';
import { playerPortrait } from '../portrait';
import {
  barFill,
  barTrack,
  button,
  card,
  createRecipe,
  divider,
  icon,
  iconButton,
  insetField,
  itemSlot,
  liquidOrb,
  listRow,
  type Recipe,
  roundButton,
  selectionFrame,
  tab,
  windowPanel,
  withFixedState,
} from '../recipes';
import { playerTown } from '../scenes';
import { skillPadRecipes } from './skill-pad';

/** The main screen of the game: its buttons, bars, map and joysticks. */

/** Covers the empty part of the health and mana balls. The client makes it taller from the top as the points fall. */
const emptyOrbCover = createRecipe(84, 80, (g) => {
  g.fillStyle = 'rgba(16,8,9,.9)';
  g.fillRect(0, 0, 84, 80);
  g.fillStyle = 'rgba(255,220,180,.5)';
  g.fillRect(0, 78.5, 84, 1.5);
});

/** The bronze frame in front of the health and mana balls, with a round hole for each. */
const orbFrame = createRecipe(190, 100, (g) => {
  traceRoundRect(g, 1, 4, 188, 92, 46);
  g.fillStyle = '#150906';
  g.fill();
  traceRoundRect(g, 2.5, 5.5, 185, 89, 44);
  g.fillStyle = bronzeGradient(g, 4, 96);
  g.fill();
  for (const x of [49, 141]) {
    g.beginPath();
    g.arc(x, 50, 41, 0, FULL_CIRCLE);
    g.fillStyle = '#150906';
    g.fill();
    paintAndRestore(g, () => {
      g.globalCompositeOperation = 'destination-out';
      g.beginPath();
      g.arc(x, 50, 38.5, 0, FULL_CIRCLE);
      g.fill();
    });
    g.beginPath();
    g.arc(x, 50, 37.5, 3.5, 5.6);
    g.lineWidth = 2;
    g.strokeStyle = 'rgba(255,255,255,.35)';
    g.stroke();
  }
  drawSymbol(g, 'gem', 84, 38, 22, { main: 'red' });
});

const potionSlot = itemSlot(46);
const attackModeButton = (word: string) => button(64, 28, word);

/** A triangle on a joystick's rim that shows where it steers; `direction` is 0 at the top, then clockwise up to 7. */
const directionMarker = (size: number, color: string, direction: number) =>
  createRecipe(size, size, (g) => {
    g.translate(size / 2, size / 2);
    g.rotate((direction * Math.PI) / 4);
    g.beginPath();
    g.moveTo(0, -size / 2 + 4);
    g.lineTo(size * 0.1, -size * 0.37);
    g.quadraticCurveTo(0, -size * 0.41, -size * 0.1, -size * 0.37);
    g.closePath();
    g.lineJoin = 'round';
    g.lineWidth = 4;
    g.strokeStyle = 'rgba(30,10,4,.8)';
    g.stroke();
    g.fillStyle = color;
    g.fill();
  });

/** The round pad under a joystick's knob, with a dot in each of the eight directions. */
const joystickPad = (size: number, tint: string) =>
  createRecipe(size, size, (g) => {
    const center = size / 2;
    g.beginPath();
    g.arc(center, center, center - 2, 0, FULL_CIRCLE);
    g.fillStyle = tint;
    g.fill();
    g.lineWidth = 4;
    g.strokeStyle = 'rgba(24,10,6,.7)';
    g.stroke();
    g.lineWidth = 2;
    g.strokeStyle = 'rgba(230,184,104,.85)';
    g.stroke();
    g.beginPath();
    g.arc(center, center, center * 0.5, 0, FULL_CIRCLE);
    g.lineWidth = 1;
    g.strokeStyle = 'rgba(230,184,104,.4)';
    g.stroke();
    for (let i = 0; i < 8; i++) {
      const angle = (i * Math.PI) / 4;
      g.beginPath();
      g.arc(
        center + Math.sin(angle) * center * 0.74,
        center - Math.cos(angle) * center * 0.74,
        i % 2 ? 1.5 : 2.6,
        0,
        FULL_CIRCLE,
      );
      g.fillStyle = 'rgba(255,220,150,.7)';
      g.fill();
    }
  });

/** The single joystick at rest: a knob on a pad of glass, with arrows in four directions. */
const joystick = createRecipe(108, 108, (g, state) => {
  g.drawImage(joystickPad(108, 'rgba(28,12,9,.42)')(state), 0, 0);
  for (const direction of [0, 2, 4, 6]) g.drawImage(directionMarker(100, '#ffd982', direction)(state), 4, 4);
  drawMedallion(g, 54, 54, 27);
});

/** The knob of a joystick, with boots for walking or wind for running. */
const joystickKnob = (size: number, symbolName: 'boots' | 'wind') =>
  createRecipe(size, size, (g) => {
    drawMedallion(g, size / 2, size / 2, size / 2 - 1);
    drawSymbol(g, symbolName, size * 0.26, size * 0.26, size * 0.48);
  });

/** Pictures of the small man for two strides. */
const STEPS_PER_CYCLE = 6;

/** A small man in step 1 to 6 of his walk or run. */
const gaitFigure = (step: number, gait: 'walk' | 'run') =>
  createRecipe(40, 48, (g) => {
    const phase = ((step - 1) / STEPS_PER_CYCLE) * FULL_CIRCLE;
    const isRunning = gait === 'run';
    const strideFactor = isRunning ? 1 : 0.55;
    const lean = isRunning ? 5 : 1;
    const swing = Math.sin(phase) * strideFactor;
    const traceLimb = (fromX: number, fromY: number, angle: number, bend: number, length: number) => {
      const kneeX = fromX + Math.sin(angle) * length;
      const kneeY = fromY + Math.cos(angle) * length;
      g.moveTo(fromX, fromY);
      g.lineTo(kneeX, kneeY);
      g.lineTo(kneeX + Math.sin(angle - bend) * length, kneeY + Math.cos(angle - bend) * length);
    };
    const drawFigure = (width: number, color: string) => {
      g.beginPath();
      traceLimb(19, 28, swing, 0.3 + Math.max(0, Math.cos(phase)) * strideFactor, 8.5);
      traceLimb(19, 28, -swing, 0.3 + Math.max(0, -Math.cos(phase)) * strideFactor, 8.5);
      traceLimb(19 + lean, 17, -swing, -0.9 * strideFactor, 6);
      traceLimb(19 + lean, 17, swing, -0.9 * strideFactor, 6);
      g.moveTo(19, 28);
      g.lineTo(19 + lean, 16);
      g.lineWidth = width;
      g.strokeStyle = color;
      g.stroke();
      g.beginPath();
      g.arc(20 + lean * 1.2, 9, 2.6 + width / 2, 0, FULL_CIRCLE);
      g.fillStyle = color;
      g.fill();
    };
    g.lineCap = 'round';
    g.lineJoin = 'round';
    drawFigure(7.5, 'rgba(25,9,5,.85)');
    drawFigure(4, isRunning ? '#ffcf6e' : '#fff0cc');
  });

const walkingFigure = (step: number) => gaitFigure(step, 'walk');
const runningFigure = (step: number) => gaitFigure(step, 'run');

/** Recipes for files that are numbered from `first` to `last`. */
const createNumberedRecipes = (prefix: string, first: number, last: number, getRecipe: (index: number) => Recipe) =>
  Object.fromEntries(
    Array.from({ length: last - first + 1 }, (_, i) => [`${prefix}${first + i}`, getRecipe(first + i)]),
  );

const mapDot = (color: string) =>
  createRecipe(10, 10, (g) => {
    g.beginPath();
    g.arc(5, 5, 4.2, 0, FULL_CIRCLE);
    g.fillStyle = '#120806';
    g.fill();
    g.beginPath();
    g.arc(5, 5, 3, 0, FULL_CIRCLE);
    g.fillStyle = color;
    g.fill();
  });

const healthBarFill = (color: string) =>
  createRecipe(50, 5, (g) => {
    g.fillStyle = color;
    g.fillRect(0, 0, 50, 5);
    g.fillStyle = 'rgba(255,255,255,.35)';
    g.fillRect(0, 1, 50, 1);
  });

const characterShadow = createRecipe(64, 32, (g: Context) => {
  g.scale(1, 0.5);
  const gradient = g.createRadialGradient(32, 32, 4, 32, 32, 31);
  gradient.addColorStop(0, 'rgba(0,0,0,.6)');
  gradient.addColorStop(1, 'rgba(0,0,0,0)');
  g.fillStyle = gradient;
  g.fillRect(0, 0, 64, 64);
});

const levelBadge = createRecipe(44, 44, (g) => drawMedallion(g, 22, 22, 21));

/** The word "power" in front of the number of combat power. */
const combatPowerLabel = (size: number) =>
  createRecipe(size * 3.2, size * 1.4, (g) => {
    drawSymbol(g, 'sword', 0, 0, size * 1.3);
    drawGoldText(g, '战力', size * 2.2, size * 0.7, size);
  });

const portraitRecipes: Record<string, Recipe> = {};
for (const sex of [0, 1] as const)
  for (const job of [0, 1, 2]) {
    portraitRecipes[`GameScene/head_img-${sex}${job}`] = playerPortrait(64, sex, job);
    portraitRecipes[`gameres/ui/redpack_img-${sex}${job}`] = playerPortrait(64, sex, job);
  }

const recipes: Record<string, Recipe> = {
  'gameres/ui/dir_0': icon(26, 'up'),
  'gameres/ui/000000': healthBarFill('#1a0d0b'),
  'gameres/ui/000001': healthBarFill('#e02a1c'),
  'gameres/ui/000004': healthBarFill('#2f7be6'),
  'gameres/ui/xunlu_point': mapDot('#ffe08a'),
  'gameres/ui/minimap_red': mapDot('#ff3b28'),
  'gameres/ui/minimap_green': mapDot('#4be25a'),
  'gameres/ui/minimap_yellow': mapDot('#ffdc4a'),
  'gameres/png/yingzi': characterShadow,

  'GameScene/minimapjian': iconButton(24, 40, 'up', { buttonColor: 'dark', rotationDegrees: -90 }),
  'GameScene/btn_vip': roundButton(54, 'crown', '贵宾'),
  'GameScene/btn_recherage': roundButton(54, 'ingot', '充值'),
  'GameScene/btn_shop': roundButton(54, 'shop', '商城'),
  'GameScene/btn_fuli': roundButton(54, 'gift', '福利'),
  'GameScene/btn_active': roundButton(54, 'flag', '活动'),
  'GameScene/btn_online': roundButton(54, 'clock', '在线'),
  'GameScene/btn_shagnc': roundButton(54, 'chest', '商铺'),
  'GameScene/btn_auction': roundButton(54, 'drum', '拍卖'),
  'GameScene/btn_new': roundButton(54, 'trophy', '排行'),
  'GameScene/btn_recharge_first': roundButton(54, 'coins', '首充'),
  'GameScene/btn_new_user': roundButton(54, 'herb', '新手'),
  'GameScene/btn_menu': roundButton(54, 'menu', '菜单'),
  'GameScene/btn_bag': roundButton(54, 'bag', '背包'),
  'GameScene/humma': roundButton(54, 'horse', '骑马'),
  'GameScene/btn_skill': roundButton(54, 'book', '技能'),
  'GameScene/btn_pick': roundButton(54, 'hand', '拾取'),
  'GameScene/btn_newhero': roundButton(54, 'helmet', '英雄'),
  'GameScene/btn_juese': roundButton(54, 'figure', '角色'),
  'GameScene/guaji': roundButton(54, 'sword', '挂机'),
  'GameScene/btn_lock': roundButton(54, 'lock', '锁定'),
  'GameScene/btn_petstate': roundButton(54, 'beast', '宠物'),
  'GameScene/herolock_btn': roundButton(54, 'eye', '目标'),
  'GameScene/btn_shejiao': roundButton(54, 'pair', '社交'),
  'GameScene/btn_jiaoyi': roundButton(54, 'scales', '交易'),
  'GameScene/btn_hanghui': roundButton(54, 'banner', '行会'),
  'GameScene/btn_set': roundButton(54, 'gear', '设置'),
  'GameScene/btn_baitan': roundButton(54, 'stall', '摆摊'),
  'GameScene/btn_mail': roundButton(54, 'letter', '邮件'),
  'public/gold1': icon(20, 'coins'),
  'public/gold2': icon(20, 'ingot'),
  'public/gold3': icon(20, 'coins', { main: 'copper' }),
  'GameScene/btn_buff': icon(26, 'star', { main: 'jade' }),
  'GameScene/xshd1': roundButton(54, 'clock', '限时', { main: 'red' }),
  'GameScene/zchb1': roundButton(54, 'gift', '红包'),
  'GameScene/cz1': roundButton(54, 'ingot', '充值'),
  'targetBox/zhl1': roundButton(54, 'soul', '召唤令'),
  'targetBox/mb1': roundButton(46, 'eye'),
  'HeroTreasureWin/icon': roundButton(54, 'chest', '寻宝'),
  'newHero/icon_herocall': roundButton(54, 'horn'),
  'GameScene/main_rank': roundButton(54, 'trophy', '排行'),
  'GameScene/head_hide': iconButton(32, 32, 'minus', { buttonColor: 'dark' }),
  'GameScene/head_show': iconButton(32, 32, 'plus', { buttonColor: 'dark' }),
  'GameScene/map_showbtn1': iconButton(24, 40, 'up', { buttonColor: 'dark', rotationDegrees: 90 }),
  'GameScene/00003': card(60, 60),
  'GameScene/00002': createRecipe(320, 30, (g) => {
    g.drawImage(divider(320, 4)('up'), 0, 13);
    drawSymbol(g, 'gem', 149, 4, 22, { main: 'red' });
  }),

  'GameScene/drug_kuang': potionSlot,
  'GameScene/pc/drug_kuang': potionSlot,
  'GameScene/img_main_goldbg': card(230, 74),
  'GameScene/img_bottombg': card(420, 56),
  'GameScene/gamemain_hp_red': liquidOrb(84, 'red'),
  'GameScene/gamemain_mp_blue': liquidOrb(84, 'blue'),
  'GameScene/000000': emptyOrbCover,
  'GameScene/gamemain_hum_blood_bg': orbFrame,
  'GameScene/img_heroattack': roundButton(50, 'slash'),
  'GameScene/btn_heroheji': roundButton(54, 'burst', '合击'),
  'GameScene/zl': combatPowerLabel(16),
  'GameScene/zlz': combatPowerLabel(14),
  'GameScene/img_charlevel': levelBadge,
  'GameScene/pro_base': barFill(370, 8, 'gold'),
  'GameScene/auctionTip_bg': windowPanel(280, 240),
  'GameScene/auction_line': divider(260, 4),
  'GameScene/target_blood': barFill(130, 12, 'red'),
  'GameScene/target_head': createRecipe(210, 64, (g, state) => {
    g.drawImage(card(186, 48)(state), 24, 8);
    g.drawImage(barTrack(136, 18)(state), 64, 32);
    drawMedallion(g, 32, 32, 31);
  }),
  'GameScene/target_menu': card(126, 250),
  'GameScene/target_mon': icon(40, 'beast'),
  'GameScene/target_zs': icon(40, 'sword'),
  'GameScene/target_fs': icon(40, 'staff'),
  'GameScene/target_ds': icon(40, 'talisman'),
  'GameScene/atttype_all': attackModeButton('全体'),
  'GameScene/atttype_couple': attackModeButton('夫妻'),
  'GameScene/atttype_guild': attackModeButton('行会'),
  'GameScene/atttype_mentor': attackModeButton('师徒'),
  'GameScene/atttype_peace': attackModeButton('和平'),
  'GameScene/atttype_red': attackModeButton('红名'),
  'GameScene/atttype_team': attackModeButton('组队'),
  'GameScene/btn_ss_task': tab(70, 32, '任务'),
  'GameScene/btn_ss_hum': tab(70, 32, '人物'),
  'GameScene/btn_ss_monster': tab(70, 32, '怪物'),
  'GameScene/btn_ss_item': tab(70, 32, '物品'),
  'GameScene/btn_ss_change': iconButton(32, 32, 'swap', { buttonColor: 'dark' }),
  'GameScene/btn_ss_hide': iconButton(24, 44, 'up', { buttonColor: 'dark', rotationDegrees: -90 }),
  'GameScene/btn_ss_show': iconButton(24, 44, 'up', { buttonColor: 'dark', rotationDegrees: 90 }),
  'GameScene/chat_chat': insetField(200, 150),
  'MinMapWin/minimapkuang': card(180, 150),
  'SplitResource/Btns/btn_newtask': listRow(190, 56),

  ...portraitRecipes,

  // The list of targets.
  'targetBox/bg_target': windowPanel(250, 392),
  'targetBox/wj1': tab(90, 34, '玩家'),
  'targetBox/wj2': withFixedState('down', tab(90, 34, '玩家')),
  'targetBox/gw1': tab(90, 34, '怪物'),
  'targetBox/gw2': withFixedState('down', tab(90, 34, '怪物')),
  'targetBox/gw-': icon(32, 'beast'),
  'targetBox/rw-': icon(32, 'figure'),
  'targetBox/h': barFill(130, 10, 'red'),
  'targetBox/kd': barTrack(134, 14),
  'targetBox/p': selectionFrame(222, 50),
  'targetBox/sz': listRow(222, 50),
  'targetBox/alt_bg_progress_01': barTrack(134, 14),
  'targetBox/alt_bg_progress_02': barFill(130, 10, 'red'),
  'targetBox/alt_bg_targetbox': windowPanel(250, 392),
  'targetBox/alt_btn_player_01': tab(90, 34),
  'targetBox/alt_btn_player_02': withFixedState('down', tab(90, 34)),
  'targetBox/alt_icon_job_01': icon(32, 'staff'),
  'targetBox/alt_icon_job_02': icon(32, 'talisman'),
  'targetBox/alt_icon_job_03': icon(32, 'sword'),
  'targetBox/alt_icon_monster_01': icon(32, 'beast'),
  'targetBox/alt_icon_monster_02': icon(32, 'beast', { main: 'blue' }),
  'targetBox/alt_icon_monster_03': icon(32, 'skull'),

  // The joysticks.
  'Rocker/rocke_bj': joystickPad(170, 'rgba(28,12,9,.42)'),
  'Rocker/rocke_qiu': joystick,
  ...createNumberedRecipes('Rocker/rocker_hu_', 0, 7, (index) => directionMarker(170, '#ffd982', index)),
  'Rocker/double_rocke_run_bj': joystickPad(160, 'rgba(70,22,8,.45)'),
  'Rocker/double_rocke_walk_bj': joystickPad(130, 'rgba(14,28,38,.45)'),
  'Rocker/double_rocker_run': joystickKnob(66, 'wind'),
  'Rocker/double_rocker_walk': joystickKnob(54, 'boots'),
  ...createNumberedRecipes('Rocker/double_rocker_hu_run_', 0, 7, (index) => directionMarker(160, '#ffb05a', index)),
  ...createNumberedRecipes('Rocker/double_rocker_hu_walk_', 0, 7, (index) => directionMarker(130, '#a6dcff', index)),
  ...createNumberedRecipes('Rocker/rockerman_', 1, 6, walkingFigure),
  ...createNumberedRecipes('Rocker/rockerman_1', 1, 6, runningFigure),
  ...createNumberedRecipes('Rocker/double_rockerman_walk_', 1, 6, walkingFigure),
  ...createNumberedRecipes('Rocker/double_rockerman_run_', 1, 6, runningFigure),

  ...skillPadRecipes,

  // The city.
  'mainCity/map_bg': playerTown,
  'mainCity/bg_mask': card(700, 54),
  'mainCity/icon_maincity': icon(40, 'castle'),
  'mainCity/icon_territory': icon(40, 'flag'),
  'mainCity/icon_iron': icon(36, 'ore', { second: 'iron' }),
  'mainCity/icon_crystal': icon(36, 'gem'),
  'mainCity/icon_wood': icon(36, 'wood'),
  'mainCity/icon_flour': icon(36, 'bag', { main: 'cloth' }),
  'mainCity/bg_resource': card(150, 34),
  'mainCity/icon_coppercoin': icon(32, 'coins', { main: 'copper' }),
  'mainCity/icon_add': iconButton(26, 26, 'plus', { buttonColor: 'green' }),
  'mainCity/icon_ingot': icon(32, 'ingot'),
  'mainCity/icon_boundingot': icon(32, 'ingot', { main: 'copper' }),
  'mainCity/icon_buildlist': roundButton(60, 'scroll', '队列'),
  'mainCity/icon_build': roundButton(60, 'anvil', '建造'),
  'mainCity/icon_bag': roundButton(60, 'bag', '背包'),
  'mainCity/icon_role': roundButton(60, 'figure', '角色'),
  'mainCity/icon_goouttown': roundButton(60, 'gate', '出城'),
  'mainCity/bg_tips': card(360, 40),
  'mainCity/btn_a': button(110, 38),
  'mainCity/btn_b': withFixedState('down', button(110, 38)),
  'mainCity/btn_c': tab(110, 38),
  'mainCity/btn_d': withFixedState('down', tab(110, 38)),
  'mainCity/btn_e': listRow(300, 52),
  'mainCity/bg_buildlist': windowPanel(340, 400, { title: '建造队列', fields: [[18, 50, 304, 330]] }),
};

export const jobs = pictureJobs(recipes);
