import { type GeneralName, generals } from '../../data/generals';
import { type ArtJob, picture } from '../kit/job';
import { bust, type Sitter } from './bust';

/** Colours that tell a general from others of his job. His hair is that of the doll in the window of his equipment. */
const likenesses: Record<GeneralName, Pick<Sitter, 'main' | 'second' | 'ground'>> = {
  铁山: { main: '#5c6474', second: '#5a2420', ground: '#7a5a40' },
  红缨: { main: '#a8b4c4', second: '#b02a24', ground: '#a04a34' },
  霜叟: { main: '#3a6aa0', second: '#a8d0e4', ground: '#4a7ca8' },
  流萤: { main: '#b06a1c', second: '#ffd070', ground: '#b08030' },
  青松子: { main: '#d8d4c4', second: '#2c6c4c', ground: '#4c8058' },
  素问: { main: '#e8d8d8', second: '#b05a7c', ground: '#a86a80' },
  金甲虎: { main: '#c8922c', second: '#3c2a5a', ground: '#a87c28' },
  墨鸢: { main: '#34343e', second: '#54306c', ground: '#54486c' },
  炎君: { main: '#7c1c1c', second: '#ff9a3c', ground: '#b0482c' },
  冰绡: { main: '#7ca8d4', second: '#e8f0fc', ground: '#6c98c0' },
  白鹤: { main: '#ece8e0', second: '#34405c', ground: '#6c7c94' },
  碧萝: { main: '#bcd4b0', second: '#2c7c5c', ground: '#4c946c' },
};

export const generalPortraits: readonly ArtJob[] = generals.map(({ name, job, sex }, i) =>
  picture(`data/heroui/${i}.png`, () => bust({ job, sex, ...likenesses[name] }), 700),
);
