import {
  button,
  caption,
  closeButton,
  colours,
  fontSizes,
  golden,
  group,
  heading,
  list,
  shield,
  tabs,
  text,
  window,
  wordButton,
} from '../../ui/kit/index';
import { ground, pictures } from '../../ui/kit/pictures';
import { abilities } from './abilities';
import { equipDetails } from './equip-details';
import { equipmentView } from './equipment-view';
import { generalFigure } from './general-figure';
import { heroDetails } from './hero-details';
import { heroUpgrade } from './hero-upgrade';
import { tip } from './tip';

const MIDDLE = 78;

export const heroRow = {
  name: 'hero',
  size: [150, 76],
  image: ground.row,
  children: [
    { name: 'frame', at: [-38, 0], size: [66, 66], image: { image: pictures.slot, fixed: true } },
    { name: 'sp_heroImg', at: [-38, 0], size: [58, 58], image: { fixed: true }, bind: 'sp_heroImg' },
    text('lab_level', 34, 16, { size: fontSizes.word, color: colours.bright }, { bind: 'lab_level' }),
    text('sp_onStage', 34, -14, { text: '上阵中', color: colours.good }, { bind: 'sp_onStage' }),
    text('lab_canOnStage', 34, -14, { text: '可上阵', color: colours.dim }, { bind: 'lab_canOnStage' }),
    text('lab_noWujiang', -38, 0, { text: '无', color: colours.off }, { bind: 'lab_noWujiang' }),
    { name: 'sp_selected', size: [150, 76], image: ground.rowOn, bind: 'sp_selected' },
  ],
} as const;

export const replaceRow = {
  name: 'replace',
  size: [112, 158],
  image: ground.row,
  children: [
    { name: 'sp_portrait', at: [0, 32], size: [76, 76], image: { fixed: true }, bind: 'sp_portrait' },
    text('lab_grade', 0, -20, {}, { bind: 'lab_grade' }),
    wordButton('btn_replace', '替换', [0, -54], 'onClickReplace', 84),
  ],
} as const;

const REPLACE = [640, 440] as const;
const replacePopup = group(
  'replace',
  [
    { ...shield, onClick: 'onCloseReplace' },
    {
      name: 'popup',
      size: REPLACE,
      image: ground.frame,
      blocks: true,
      children: [
        ...heading('上阵武将已满, 请选择替换', REPLACE),
        list('replaceList', [0, -18], [584, 326], replaceRow, 'drawReplace', {
          list: { gap: 6, across: 5 },
          onSelect: 'onSelectReplace',
        }),
        closeButton('btn_closeReplace', [294, 194], 'onCloseReplace'),
      ],
    },
  ],
  { at: [100, 0], hidden: true, bind: 'replacePopup' },
);

/** Beside the window: what the general can do, and what he wears. */
const details = {
  name: 'details',
  at: [472, 0],
  size: [380, 540],
  image: ground.frame,
  blocks: true,
  hidden: true,
  bind: 'details',
  children: [
    tabs('tog_details', ['属性', '装备'], [-112, 232], 'showDetailTab', { width: 110 }),
    closeButton('btn_closeDetails', [164, 244], 'onCloseDetails'),
    { name: 'abilities', prefab: abilities, at: [0, -10], bind: 'abilities' },
    { name: 'equipmentView', prefab: equipmentView, at: [0, -10], hidden: true, bind: 'equipmentView' },
  ],
} as const;

export const newHeroLayout = window(
  'NewHero',
  { title: '武将', size: [560, 540], onClose: 'onCloseView' },
  [
    caption('上阵', -222, 206),
    text(
      'onStageNum',
      -196,
      206,
      { size: fontSizes.text, color: colours.bright },
      { anchor: [0, 0.5], bind: 'onStageNum' },
    ),
    list('heroList', [-182, -28], [150, 440], heroRow, 'drawHero', { onSelect: 'onSelectHero' }),
    { name: 'heroTitle', at: [MIDDLE, 196], label: { ...golden, size: fontSizes.word }, bind: 'heroTitle' },
    text('quality', MIDDLE, 172, { size: fontSizes.text }, { bind: 'quality' }),
    { name: 'figure', prefab: generalFigure, at: [MIDDLE, -8], bind: 'figure' },
    text('lab_noHero', MIDDLE, 0, { text: '无武将信息', size: fontSizes.word }, { hidden: true, bind: 'lab_noHero' }),
    wordButton('btn_onStage', '上阵', [MIDDLE - 138, -222], 'onClickStage', 76, { bind: 'btn_onStage' }),
    wordButton('btn_upgrade', '升级', [MIDDLE - 56, -222], 'onClickUpgrade', 76),
    wordButton('btn_auto_wear', '一件穿戴', [MIDDLE + 41, -222], 'onClickAutoWear', 106),
    button('btn_details', 'kit/arrow', MIDDLE + 138, -222, {
      size: [76, 38],
      image: ground.button,
      onClick: 'onClickDetails',
      children: [
        { name: 'show', label: { ...golden, text: '详情' }, bind: 'showWord' },
        { name: 'hide', label: { ...golden, text: '收起' }, bind: 'hideWord' },
      ],
    }),
    details,
    replacePopup,
    { ...shield, name: 'sp_mask', hidden: true, onClick: 'closePopups', bind: 'sp_mask' },
    group('pref_upgrade', [{ name: 'upgrade', prefab: heroUpgrade, bind: 'upgrade' }], {
      at: [100, 0],
      hidden: true,
      bind: 'pref_upgrade',
    }),
    { name: 'tip', prefab: tip, at: [100, 0], hidden: true, bind: 'tip' },
    { name: 'heroDetails', prefab: heroDetails, at: [100, 0], hidden: true, bind: 'heroDetails' },
    { name: 'equipDetails', prefab: equipDetails, at: [100, 0], hidden: true, bind: 'equipDetails' },
  ],
  { at: [-100, 0] },
);
