import { type GeneralName, generals } from '../../data/generals';
import { type ArtJob, pictureJob } from '../kit/job';
import { type PortraitSubject, renderBust } from './bust';

/** Colours that tell a general from others of his job. His hair is that of the doll in the window of his equipment. */
const portraitColors: Record<GeneralName, Pick<PortraitSubject, 'mainColor' | 'secondColor' | 'backgroundColor'>> = {
  铁山: { mainColor: '#5c6474', secondColor: '#5a2420', backgroundColor: '#7a5a40' },
  红缨: { mainColor: '#a8b4c4', secondColor: '#b02a24', backgroundColor: '#a04a34' },
  霜叟: { mainColor: '#3a6aa0', secondColor: '#a8d0e4', backgroundColor: '#4a7ca8' },
  流萤: { mainColor: '#b06a1c', secondColor: '#ffd070', backgroundColor: '#b08030' },
  青松子: { mainColor: '#d8d4c4', secondColor: '#2c6c4c', backgroundColor: '#4c8058' },
  素问: { mainColor: '#e8d8d8', secondColor: '#b05a7c', backgroundColor: '#a86a80' },
  金甲虎: { mainColor: '#c8922c', secondColor: '#3c2a5a', backgroundColor: '#a87c28' },
  墨鸢: { mainColor: '#34343e', secondColor: '#54306c', backgroundColor: '#54486c' },
  炎君: { mainColor: '#7c1c1c', secondColor: '#ff9a3c', backgroundColor: '#b0482c' },
  冰绡: { mainColor: '#7ca8d4', secondColor: '#e8f0fc', backgroundColor: '#6c98c0' },
  白鹤: { mainColor: '#ece8e0', secondColor: '#34405c', backgroundColor: '#6c7c94' },
  碧萝: { mainColor: '#bcd4b0', secondColor: '#2c7c5c', backgroundColor: '#4c946c' },
};

const PORTRAIT_COST_MS = 700;

export const generalPortraitJobs: readonly ArtJob[] = generals.map(({ name, job, sex }, i) =>
  pictureJob(`data/heroui/${i}.png`, () => renderBust({ job, sex, ...portraitColors[name] }), PORTRAIT_COST_MS),
);
