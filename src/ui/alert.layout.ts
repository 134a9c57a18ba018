import { layout } from '../engine/layout';

const button = 'alertpic/alert_btn_rigjt.png';

/** The anchor lies above the middle: messages are placed from there. */
export const alertLayout = layout({
  name: 'alert',
  size: [536, 250],
  anchor: [0.5, 0.8],
  at: [0, 75],
  image: 'alertpic/fenghao_res.png',
  children: [
    // Nothing else on the screen is touched while a question stands open.
    { name: 'shield', size: [8000, 8000], blocks: true },
    {
      name: 'textBg',
      at: [0, -58],
      size: [446, 126],
      image: 'alertpic/fenghao_res.pngnr.png',
    },
    {
      name: 'content',
      at: [0, -58],
      size: [430, 0],
      hidden: true,
      label: { size: 18, lineHeight: 25, color: '#f2dcae', overflow: 'wrap' },
      bind: 'content',
    },
    {
      name: 'type',
      at: [0, -58],
      hidden: true,
      bind: 'typeNode',
      children: [
        {
          name: 'title',
          at: [0, 28],
          size: [430, 30],
          label: { size: 18, color: '#f2dcae', overflow: 'shrink' },
          bind: 'typeTitle',
        },
        {
          name: 'edit',
          at: [0, -16],
          size: [320, 36],
          image: { image: 'alertpic/fenghao_res.pngnr.png', mode: 'sliced' },
          editBox: { placeholder: '请输入', size: 18, align: 'center' },
          bind: 'edittyp',
        },
      ],
    },
    {
      name: 'cancel',
      at: [90, -164],
      size: [120, 40],
      image: button,
      hidden: true,
      onClick: 'btn',
      bind: 'cancelBtn',
      children: [{ name: 'word', label: { text: '取 消', size: 18, color: '#ffe6a8' } }],
    },
    {
      name: 'sure',
      at: [0, -164],
      size: [120, 40],
      image: button,
      hidden: true,
      onClick: 'btn',
      bind: 'surnBtn',
      children: [{ name: 'word', label: { text: '确 定', size: 18, color: '#ffe6a8' } }],
    },
  ],
});
