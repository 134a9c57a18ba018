import { bronze, goldText, medallion } from '../../kit/lacquer';
import { type Context, FULL_CIRCLE, paintAndRestore, roundRect } from '../../kit/paint';
import { symbol } from '../../kit/symbol';
import { picturesOf } from '../pictures-of';
import { portrait } from '../portrait';
import {
  always,
  button,
  card,
  divider,
  field,
  fill,
  globe,
  icon,
  iconButton,
  marker,
  painted,
  panel,
  type Recipe,
  roundButton,
  row,
  slot,
  tab,
  trough,
} from '../recipes';
import { cityMap } from '../scenes';
import { skillPad } from './skill-pad';

/** The main screen of the game: its buttons, bars, map and joysticks. */

/** Covers the empty part of the health and mana balls. The client makes it taller from the top as the points fall. */
const emptied = painted(84, 80, (g) => {
  g.fillStyle = 'rgba(16,8,9,.9)';
  g.fillRect(0, 0, 84, 80);
  g.fillStyle = 'rgba(255,220,180,.5)';
  g.fillRect(0, 78.5, 84, 1.5);
});

/** The bronze frame in front of the health and mana balls, with a round hole for each. */
const globeFrame = painted(190, 100, (g) => {
  roundRect(g, 1, 4, 188, 92, 46);
  g.fillStyle = '#150906';
  g.fill();
  roundRect(g, 2.5, 5.5, 185, 89, 44);
  g.fillStyle = bronze(g, 4, 96);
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
  symbol(g, 'gem', 84, 38, 22, { main: 'red' });
});

const drugSlot = slot(46);
const attackMode = (word: string) => button(64, 28, word);

/** A triangle on a joystick's rim that shows where it steers; `index` is 0 at the top, then clockwise up to 7. */
const steeringMark = (size: number, color: string, index: number) =>
  painted(size, size, (g) => {
    g.translate(size / 2, size / 2);
    g.rotate((index * Math.PI) / 4);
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
const pad = (size: number, tint: string) =>
  painted(size, size, (g) => {
    const middle = size / 2;
    g.beginPath();
    g.arc(middle, middle, middle - 2, 0, FULL_CIRCLE);
    g.fillStyle = tint;
    g.fill();
    g.lineWidth = 4;
    g.strokeStyle = 'rgba(24,10,6,.7)';
    g.stroke();
    g.lineWidth = 2;
    g.strokeStyle = 'rgba(230,184,104,.85)';
    g.stroke();
    g.beginPath();
    g.arc(middle, middle, middle * 0.5, 0, FULL_CIRCLE);
    g.lineWidth = 1;
    g.strokeStyle = 'rgba(230,184,104,.4)';
    g.stroke();
    for (let i = 0; i < 8; i++) {
      const angle = (i * Math.PI) / 4;
      g.beginPath();
      g.arc(
        middle + Math.sin(angle) * middle * 0.74,
        middle - Math.cos(angle) * middle * 0.74,
        i % 2 ? 1.5 : 2.6,
        0,
        FULL_CIRCLE,
      );
      g.fillStyle = 'rgba(255,220,150,.7)';
      g.fill();
    }
  });

/** The single joystick at rest: a knob on a pad of glass, with arrows in four directions. */
const joystick = painted(108, 108, (g, state) => {
  g.drawImage(pad(108, 'rgba(28,12,9,.42)')(state), 0, 0);
  for (const index of [0, 2, 4, 6]) g.drawImage(steeringMark(100, '#ffd982', index)(state), 4, 4);
  medallion(g, 54, 54, 27);
});

/** The knob of a joystick, with boots for walking or wind for running. */
const joystickKnob = (size: number, name: 'boots' | 'wind') =>
  painted(size, size, (g) => {
    medallion(g, size / 2, size / 2, size / 2 - 1);
    symbol(g, name, size * 0.26, size * 0.26, size * 0.48);
  });

/** A small man in one of the steps, 1 to 6, of his walk or run. */
const man = (step: number, gait: 'walk' | 'run') =>
  painted(40, 48, (g) => {
    const phase = ((step - 1) / 6) * Math.PI * 2;
    const isRunning = gait === 'run';
    const reach = isRunning ? 1 : 0.55;
    const lean = isRunning ? 5 : 1;
    const swing = Math.sin(phase) * reach;
    const limb = (fromX: number, fromY: number, angle: number, bend: number, length: number) => {
      const kneeX = fromX + Math.sin(angle) * length;
      const kneeY = fromY + Math.cos(angle) * length;
      g.moveTo(fromX, fromY);
      g.lineTo(kneeX, kneeY);
      g.lineTo(kneeX + Math.sin(angle - bend) * length, kneeY + Math.cos(angle - bend) * length);
    };
    const body = (width: number, color: string) => {
      g.beginPath();
      limb(19, 28, swing, 0.3 + Math.max(0, Math.cos(phase)) * reach, 8.5);
      limb(19, 28, -swing, 0.3 + Math.max(0, -Math.cos(phase)) * reach, 8.5);
      limb(19 + lean, 17, -swing, -0.9 * reach, 6);
      limb(19 + lean, 17, swing, -0.9 * reach, 6);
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
    body(7.5, 'rgba(25,9,5,.85)');
    body(4, isRunning ? '#ffcf6e' : '#fff0cc');
  });

const walker = (step: number) => man(step, 'walk');
const runner = (step: number) => man(step, 'run');

/** Recipes for files that are numbered from `first` to `last`. */
const numbered = (prefix: string, first: number, last: number, recipe: (index: number) => Recipe) =>
  Object.fromEntries(Array.from({ length: last - first + 1 }, (_, i) => [`${prefix}${first + i}`, recipe(first + i)]));

const mapDot = (color: string) =>
  painted(10, 10, (g) => {
    g.beginPath();
    g.arc(5, 5, 4.2, 0, FULL_CIRCLE);
    g.fillStyle = '#120806';
    g.fill();
    g.beginPath();
    g.arc(5, 5, 3, 0, FULL_CIRCLE);
    g.fillStyle = color;
    g.fill();
  });

const lifeBar = (color: string) =>
  painted(50, 5, (g) => {
    g.fillStyle = color;
    g.fillRect(0, 0, 50, 5);
    g.fillStyle = 'rgba(255,255,255,.35)';
    g.fillRect(0, 1, 50, 1);
  });

const shadow = painted(64, 32, (g: Context) => {
  g.scale(1, 0.5);
  const soft = g.createRadialGradient(32, 32, 4, 32, 32, 31);
  soft.addColorStop(0, 'rgba(0,0,0,.6)');
  soft.addColorStop(1, 'rgba(0,0,0,0)');
  g.fillStyle = soft;
  g.fillRect(0, 0, 64, 64);
});

const levelBadge = painted(44, 44, (g) => medallion(g, 22, 22, 21));

/** The word "power" in front of the number of combat power. */
const power = (size: number) =>
  painted(size * 3.2, size * 1.4, (g) => {
    symbol(g, 'sword', 0, 0, size * 1.3);
    goldText(g, '战力', size * 2.2, size * 0.7, size);
  });

const portraits: Record<string, Recipe> = {};
for (const sex of [0, 1] as const)
  for (const job of [0, 1, 2]) {
    portraits[`GameScene/head_img-${sex}${job}`] = portrait(64, sex, job);
    portraits[`gameres/ui/redpack_img-${sex}${job}`] = portrait(64, sex, job);
  }

const recipes: Record<string, Recipe> = {
  'gameres/ui/dir_0': icon(26, 'up'),
  'gameres/ui/000000': lifeBar('#1a0d0b'),
  'gameres/ui/000001': lifeBar('#e02a1c'),
  'gameres/ui/000004': lifeBar('#2f7be6'),
  'gameres/ui/xunlu_point': mapDot('#ffe08a'),
  'gameres/ui/minimap_red': mapDot('#ff3b28'),
  'gameres/ui/minimap_green': mapDot('#4be25a'),
  'gameres/ui/minimap_yellow': mapDot('#ffdc4a'),
  'gameres/png/yingzi': shadow,

  'GameScene/minimapjian': iconButton(24, 40, 'up', { face: 'dark', turn: -90 }),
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
  'GameScene/head_hide': iconButton(32, 32, 'minus', { face: 'dark' }),
  'GameScene/head_show': iconButton(32, 32, 'plus', { face: 'dark' }),
  'GameScene/map_showbtn1': iconButton(24, 40, 'up', { face: 'dark', turn: 90 }),
  'GameScene/00003': card(60, 60),
  'GameScene/00002': painted(320, 30, (g) => {
    g.drawImage(divider(320, 4)('up'), 0, 13);
    symbol(g, 'gem', 149, 4, 22, { main: 'red' });
  }),

  'GameScene/drug_kuang': drugSlot,
  'GameScene/pc/drug_kuang': drugSlot,
  'GameScene/img_main_goldbg': card(230, 74),
  'GameScene/img_bottombg': card(420, 56),
  'GameScene/gamemain_hp_red': globe(84, 'red'),
  'GameScene/gamemain_mp_blue': globe(84, 'blue'),
  'GameScene/000000': emptied,
  'GameScene/gamemain_hum_blood_bg': globeFrame,
  'GameScene/img_heroattack': roundButton(50, 'slash'),
  'GameScene/btn_heroheji': roundButton(54, 'burst', '合击'),
  'GameScene/zl': power(16),
  'GameScene/zlz': power(14),
  'GameScene/img_charlevel': levelBadge,
  'GameScene/pro_base': fill(370, 8, 'gold'),
  'GameScene/auctionTip_bg': panel(280, 240),
  'GameScene/auction_line': divider(260, 4),
  'GameScene/target_blood': fill(130, 12, 'red'),
  'GameScene/target_head': painted(210, 64, (g, state) => {
    g.drawImage(card(186, 48)(state), 24, 8);
    g.drawImage(trough(136, 18)(state), 64, 32);
    medallion(g, 32, 32, 31);
  }),
  'GameScene/target_menu': card(126, 250),
  'GameScene/target_mon': icon(40, 'beast'),
  'GameScene/target_zs': icon(40, 'sword'),
  'GameScene/target_fs': icon(40, 'staff'),
  'GameScene/target_ds': icon(40, 'talisman'),
  'GameScene/atttype_all': attackMode('全体'),
  'GameScene/atttype_couple': attackMode('夫妻'),
  'GameScene/atttype_guild': attackMode('行会'),
  'GameScene/atttype_mentor': attackMode('师徒'),
  'GameScene/atttype_peace': attackMode('和平'),
  'GameScene/atttype_red': attackMode('红名'),
  'GameScene/atttype_team': attackMode('组队'),
  'GameScene/btn_ss_task': tab(70, 32, '任务'),
  'GameScene/btn_ss_hum': tab(70, 32, '人物'),
  'GameScene/btn_ss_monster': tab(70, 32, '怪物'),
  'GameScene/btn_ss_item': tab(70, 32, '物品'),
  'GameScene/btn_ss_change': iconButton(32, 32, 'swap', { face: 'dark' }),
  'GameScene/btn_ss_hide': iconButton(24, 44, 'up', { face: 'dark', turn: -90 }),
  'GameScene/btn_ss_show': iconButton(24, 44, 'up', { face: 'dark', turn: 90 }),
  'GameScene/chat_chat': field(200, 150),
  'MinMapWin/minimapkuang': card(180, 150),
  'SplitResource/Btns/btn_newtask': row(190, 56),

  ...portraits,

  // The list of targets.
  'targetBox/bg_target': panel(250, 392),
  'targetBox/wj1': tab(90, 34, '玩家'),
  'targetBox/wj2': always('down', tab(90, 34, '玩家')),
  'targetBox/gw1': tab(90, 34, '怪物'),
  'targetBox/gw2': always('down', tab(90, 34, '怪物')),
  'targetBox/gw-': icon(32, 'beast'),
  'targetBox/rw-': icon(32, 'figure'),
  'targetBox/h': fill(130, 10, 'red'),
  'targetBox/kd': trough(134, 14),
  'targetBox/p': marker(222, 50),
  'targetBox/sz': row(222, 50),
  'targetBox/alt_bg_progress_01': trough(134, 14),
  'targetBox/alt_bg_progress_02': fill(130, 10, 'red'),
  'targetBox/alt_bg_targetbox': panel(250, 392),
  'targetBox/alt_btn_player_01': tab(90, 34),
  'targetBox/alt_btn_player_02': always('down', tab(90, 34)),
  'targetBox/alt_icon_job_01': icon(32, 'staff'),
  'targetBox/alt_icon_job_02': icon(32, 'talisman'),
  'targetBox/alt_icon_job_03': icon(32, 'sword'),
  'targetBox/alt_icon_monster_01': icon(32, 'beast'),
  'targetBox/alt_icon_monster_02': icon(32, 'beast', { main: 'blue' }),
  'targetBox/alt_icon_monster_03': icon(32, 'skull'),

  // The joysticks.
  'Rocker/rocke_bj': pad(170, 'rgba(28,12,9,.42)'),
  'Rocker/rocke_qiu': joystick,
  ...numbered('Rocker/rocker_hu_', 0, 7, (index) => steeringMark(170, '#ffd982', index)),
  'Rocker/double_rocke_run_bj': pad(160, 'rgba(70,22,8,.45)'),
  'Rocker/double_rocke_walk_bj': pad(130, 'rgba(14,28,38,.45)'),
  'Rocker/double_rocker_run': joystickKnob(66, 'wind'),
  'Rocker/double_rocker_walk': joystickKnob(54, 'boots'),
  ...numbered('Rocker/double_rocker_hu_run_', 0, 7, (index) => steeringMark(160, '#ffb05a', index)),
  ...numbered('Rocker/double_rocker_hu_walk_', 0, 7, (index) => steeringMark(130, '#a6dcff', index)),
  ...numbered('Rocker/rockerman_', 1, 6, walker),
  ...numbered('Rocker/rockerman_1', 1, 6, runner),
  ...numbered('Rocker/double_rockerman_walk_', 1, 6, walker),
  ...numbered('Rocker/double_rockerman_run_', 1, 6, runner),

  ...skillPad,

  // The city.
  'mainCity/map_bg': cityMap,
  'mainCity/bg_mask': card(700, 54),
  'mainCity/icon_maincity': icon(40, 'castle'),
  'mainCity/icon_territory': icon(40, 'flag'),
  'mainCity/icon_iron': icon(36, 'ore', { second: 'iron' }),
  'mainCity/icon_crystal': icon(36, 'gem'),
  'mainCity/icon_wood': icon(36, 'wood'),
  'mainCity/icon_flour': icon(36, 'bag', { main: 'cloth' }),
  'mainCity/bg_resource': card(150, 34),
  'mainCity/icon_coppercoin': icon(32, 'coins', { main: 'copper' }),
  'mainCity/icon_add': iconButton(26, 26, 'plus', { face: 'green' }),
  'mainCity/icon_ingot': icon(32, 'ingot'),
  'mainCity/icon_boundingot': icon(32, 'ingot', { main: 'copper' }),
  'mainCity/icon_buildlist': roundButton(60, 'scroll', '队列'),
  'mainCity/icon_build': roundButton(60, 'anvil', '建造'),
  'mainCity/icon_bag': roundButton(60, 'bag', '背包'),
  'mainCity/icon_role': roundButton(60, 'figure', '角色'),
  'mainCity/icon_goouttown': roundButton(60, 'gate', '出城'),
  'mainCity/bg_tips': card(360, 40),
  'mainCity/btn_a': button(110, 38),
  'mainCity/btn_b': always('down', button(110, 38)),
  'mainCity/btn_c': tab(110, 38),
  'mainCity/btn_d': always('down', tab(110, 38)),
  'mainCity/btn_e': row(300, 52),
  'mainCity/bg_buildlist': panel(340, 400, { title: '建造队列', fields: [[18, 50, 304, 330]] }),
};

export const jobs = picturesOf(recipes);
