import {
  backdrop,
  caption,
  closeButton,
  colours,
  fontSizes,
  group,
  imageButton,
  list,
  tabs,
  text,
  textButton,
  titleBar,
  titleStyle,
  windowFrame,
} from '../../ui/kit/index';
import { backgrounds, pictures } from '../../ui/kit/pictures';
import { abilities } from './abilities';
import { equipDetails } from './equip-details';
import { equipmentView } from './equipment-view';
import { generalFigure } from './general-figure';
import { heroDetails } from './hero-details';
import { heroUpgrade } from './hero-upgrade';
import { tip } from './tip';

const FIGURE_X = 78;

export const heroRow = {
  name: 'hero',
  size: [150, 76],
  image: backgrounds.row,
  children: [
    { name: 'frame', at: [-38, 0], size: [66, 66], image: { image: pictures.slot, fixedSize: true } },
    { name: 'sp_heroImg', at: [-38, 0], size: [58, 58], image: { fixedSize: true }, bind: 'sp_heroImg' },
    text('lab_level', 34, 16, { size: fontSizes.large, color: colours.highlight }, { bind: 'lab_level' }),
    text('sp_onStage', 34, -14, { text: '上阵中', color: colours.good }, { bind: 'sp_onStage' }),
    text('lab_canOnStage', 34, -14, { text: '可上阵', color: colours.muted }, { bind: 'lab_canOnStage' }),
    text('lab_noWujiang', -38, 0, { text: '无', color: colours.disabled }, { bind: 'lab_noWujiang' }),
    { name: 'sp_selected', size: [150, 76], image: backgrounds.selectedRow, bind: 'sp_selected' },
  ],
} as const;

export const replaceRow = {
  name: 'replace',
  size: [112, 158],
  image: backgrounds.row,
  children: [
    { name: 'sp_portrait', at: [0, 32], size: [76, 76], image: { fixedSize: true }, bind: 'sp_portrait' },
    text('lab_grade', 0, -20, {}, { bind: 'lab_grade' }),
    textButton('btn_replace', '替换', [0, -54], 'onClickReplace', 84),
  ],
} as const;

const REPLACE_SIZE = [640, 440] as const;
const replacePopup = group(
  'replace',
  [
    { ...backdrop, onClick: 'onCloseReplace' },
    {
      name: 'popup',
      size: REPLACE_SIZE,
      image: backgrounds.frame,
      blocks: true,
      children: [
        ...titleBar('上阵武将已满, 请选择替换', REPLACE_SIZE),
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
const detailsPanel = {
  name: 'details',
  at: [472, 0],
  size: [380, 540],
  image: backgrounds.frame,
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

export const newHeroLayout = windowFrame(
  'NewHero',
  { title: '武将', size: [560, 540], onClose: 'onCloseView' },
  [
    caption('上阵', -222, 206),
    text(
      'onStageNum',
      -196,
      206,
      { size: fontSizes.normal, color: colours.highlight },
      { anchor: [0, 0.5], bind: 'onStageNum' },
    ),
    list('heroList', [-182, -28], [150, 440], heroRow, 'drawHero', { onSelect: 'onSelectHero' }),
    { name: 'heroTitle', at: [FIGURE_X, 196], label: { ...titleStyle, size: fontSizes.large }, bind: 'heroTitle' },
    text('quality', FIGURE_X, 172, { size: fontSizes.normal }, { bind: 'quality' }),
    { name: 'figure', prefab: generalFigure, at: [FIGURE_X, -8], bind: 'figure' },
    text(
      'lab_noHero',
      FIGURE_X,
      0,
      { text: '无武将信息', size: fontSizes.large },
      { hidden: true, bind: 'lab_noHero' },
    ),
    textButton('btn_onStage', '上阵', [FIGURE_X - 138, -222], 'onClickStage', 76, { bind: 'btn_onStage' }),
    textButton('btn_upgrade', '升级', [FIGURE_X - 56, -222], 'onClickUpgrade', 76),
    textButton('btn_auto_wear', '一件穿戴', [FIGURE_X + 41, -222], 'onClickAutoWear', 106),
    imageButton('btn_details', 'kit/arrow', FIGURE_X + 138, -222, {
      size: [76, 38],
      image: backgrounds.button,
      onClick: 'onClickDetails',
      children: [
        { name: 'show', label: { ...titleStyle, text: '详情' }, bind: 'showWord' },
        { name: 'hide', label: { ...titleStyle, text: '收起' }, bind: 'hideWord' },
      ],
    }),
    detailsPanel,
    replacePopup,
    { ...backdrop, name: 'sp_mask', hidden: true, onClick: 'closePopups', bind: 'sp_mask' },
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
