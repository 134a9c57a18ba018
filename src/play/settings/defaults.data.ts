import type { GlobalCfglist } from '../../defs/state/assistant-settings';

/** Switches of a character and the fields of the server's configuration that give their defaults. */
export const serverSwitches = {
  backmusic: 'yingYue', // music
  clear: 'shiTi', // hides corpses
  nameshow1: 'monName', // names of monsters
  nameshow2: 'npcName', // names of NPCs
  nameshow3: 'showName', // names of players
  nameshow4: 'bbName', // names of pets
  showhp: 'xueTiao', // health bars
  showExp: 'showExp',
  ShowName: 'onlyName', // names of players without their guilds
  ShowTitle: 'chenghao', // hides titles
  banCkilcMove: 'jingZhiMov', // taps on the ground start no walk
  unpack: 'autoPack', // opens packs
  notLock: 'jingZhiLock', // doesn't lock an attacker as target
  hidePlayer: 'pingBiHum',
  hideMonster: 'pingBiMon',
  heroeqsecure: 'heroDun', // the hero keeps his shield
  z_autoskill_1: 'daoDaoCiSha', // every blow is a thrust
  z_autoskill_2: 'autoLieHuo', // blow with fire
  z_autoskill_3: 'banYue', // wide blow
  z_autoskill_4: 'autoKaiTian', // sky blow
  zs_gwcs: 'geWeiCiSsha', // thrust from two cells away
  zs_lyjf: 'autoLongYing', // dragon blow
  zs_zrjf: 'autoZhuRi', // sun blow
  d_autoskill_2: 'chiXuYingShen', // stays invisible
  d_autoskill_3: 'autoFu', // puts on poison and amulets
  d_autoskill_4: 'myZiYu', // heals only himself
  f_autoskill_1: 'chiXuDun', // keeps the magic shield
  f_keepskill_1: 'chixuShifa', // repeats the last spell
  autohp: 'autoHP',
  automp: 'autoMP',
  autohp_mp: 'shunAutoHP', // instant potions for life
  autohp_mp2: 'shunAutoMP', // instant potions for mana
  autotp: 'chuanSongHP', // escapes when life is low
  autotp1: 'chuanSongMP', // escapes when mana is low
  exercise: 'autoLianGong', // practises a skill
  autohpH: 'heroAutoHP',
  autompH: 'heroAutoMP',
  autohp_mpH: 'heroShunAutoHP',
  autohp_mp2H: 'heroShunAutoMP',
  autotpH: 'heroZhaoHui', // sends the hero away when his life is low
  single_fs: 'faShiDanTi',
  group_fs: 'faShiQunTi',
  single_ds: 'daoShiDanTi',
  ds_summon: 'daoShiBB',
  ds_cure: 'daoShiZhiLiao',
  poison_ds: 'daoShiShiDu',
  group_ds: 'daoShiQunTi',
  smooth: 'smooth',
  showBlue: 'humShowBlue', // mana bar while the magic shield is up
  d_autoskill_5: 'autoMagicMo', // ward against magic
  d_autoskill_6: 'autoMagicMFang', // ward against blows
} as const satisfies { [K in keyof GlobalCfglist]?: string };

/** Switches that only the web configuration knows; the record of the game server has fixed values for some. */
export const webSwitches = {
  auto_dodge: 'guaJiZiDongDuoBi',
  delayShow: 'yanChiXianShi',
  humsimple: 'renWuJianZhuang',
  monsimple: 'guaiWuJianZhuang',
  weaponsimple: 'wuQiJianZhuang',
  pickItemsFirst: 'youXianShiQuWuPin',
} as const satisfies { [K in keyof GlobalCfglist]?: string };

/** Values that are taken from the web configuration as they stand there. */
export const webValues = {
  viewScale: 'shiTuSuoFang',
  manualHurricaneSkill: 'shouDongXFengPo',
  manualIceRoar: 'shouDongBPXiao',
  manualBombFire: 'shouDongBLHYan',
  manualIncendiaryShower: 'shouDongLXHYu',
  manualFastLight: 'shouDongJGDYing',
  doubleRocker: 'shuangYaoGan',
  autoWear: 'autoWear',
  boUpdate: 'update',
} as const satisfies { [K in keyof GlobalCfglist]?: string };

/** Defaults that always apply when the game server's own record is used, whatever it contains. */
export const fixedDefaults = {
  auto_dodge: true,
  delayShow: true,
  humsimple: false,
  monsimple: false,
  weaponsimple: false,
  gameVoice: 50,
} as const satisfies GlobalCfglist;

const createCheckedList = () => Array.from({ length: 7 }, () => true);

/** The first settings of a character that has none yet. */
export const createInitialSettings = () =>
  ({
    exercise_list: '',
    exercise_slider: 1,
    ds_cure_list: '治愈术',
    ds_limit_slider: 50,
    ds_cure_limit: 50,
    ds_time_slider: 3,
    ds_summon_list: '召唤骷髅',
    group_skill_num: 2,
    group_skill_slider: 20,
    manualIceRoar: true,
    manualBombFire: true,
    manualIncendiaryShower: true,
    manualFastLight: true,
    manualHurricaneSkill: true,
    d_autoskill_7: 30,
    d_autoskill_8: 30,

    hppercentagetext: 75,
    hp_vs: 75,
    mppercentagetext: 30,
    mp_vs: 30,
    hppercentagetext1: 30,
    Hp_mp_vs: 30,
    hppercentagetext2: 50,
    Hp_mp_vs2: 50,
    tppercentagetext: 15,
    tp_vs: 15,
    tppercentagetext1: 15,
    tp_vs1: 15,
    hptimetext: 5,
    mptimetext: 5,
    hptimetext1: 1,
    tptimetext: 20,
    tptimetext1: 20,

    hppercentagetextH: 75,
    mppercentagetextH: 30,
    hppercentagetext1H: 30,
    hppercentagetext2H: 50,
    tppercentagetextH: 15,
    hptimetextH: 5,
    mptimetextH: 5,
    hptimetext1H: 1,
    tptimetextH: 30,

    dropShowChecks: createCheckedList(),
    pickUpCheckss: createCheckedList(),
    pickPlan: 1,
    itemtype: 0,

    // Stored, read by nothing.
    hp_time: 5,
    mp_time: 5,
    hp_mp_time: 1,
    hp_mp_time2: 1,
    mptimetext1: 1,
    tp_time_vs: 20,
    tp_time_vs2: 20,
    hp_vsH: 75,
    mp_vsH: 30,
    Hp_mp_vsH: 30,
    Hp_mp_vs2H: 50,
    tp_vsH: 15,
    hp_timeH: 5,
    mp_timeH: 5,
    hp_mp_timeH: 1,
    hp_mp_time2H: 1,
    mptimetext1H: 1,
    tp_time_vsH: 30,
    ds_cure_time: 3,
    exercise_time: 1,
    exercise_ds_list: '召唤神兽',
  }) satisfies GlobalCfglist;
