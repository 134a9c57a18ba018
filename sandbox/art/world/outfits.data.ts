import type { dresses } from '../../data/cast';

/** A dress: its cut and its colours, in the world and on the paper doll. */
export interface Outfit {
  cut: 'tunic' | 'armour' | 'robe' | 'gown';
  /** Main cloth or plates, second cloth, trim and small bright parts. */
  main: string;
  second: string;
  trim: string;
  boots: string;
  /** Colour of the cape. */
  cape?: string;
  /** Large shoulder plates with spikes or rolled cloth: a dress of high rank. */
  ornate?: boolean;
}

/** Beginners' clothes have the colours of the role view: red and steel, blue and crimson, white and teal. */
export const outfits: Record<keyof typeof dresses, Outfit> = {
  布衣: { cut: 'tunic', main: '#b02c24', second: '#5e6878', trim: '#e0b04a', boots: '#3c281c' },
  学徒法衣: { cut: 'robe', main: '#3a4cb0', second: '#a02c30', trim: '#e0b04a', boots: '#3a2a22' },
  青布道衣: { cut: 'gown', main: '#ece6d6', second: '#2a8a7c', trim: '#d9a441', boots: '#3a2a22' },
  皮甲: { cut: 'armour', main: '#a06a38', second: '#8c2420', trim: '#e2b858', boots: '#3c281c' },
  重锁铠: { cut: 'armour', main: '#97a2b2', second: '#a02420', trim: '#d9a441', boots: '#4a3020', cape: '#a02420' },
  星纹法袍: { cut: 'robe', main: '#3448b4', second: '#a02c30', trim: '#f0c458', boots: '#3a2a22', ornate: true },
  清风道袍: { cut: 'gown', main: '#f2ecdc', second: '#1f7f72', trim: '#e0b04a', boots: '#3a2a22', ornate: true },
  龙鳞甲: {
    cut: 'armour',
    main: '#d8a02e',
    second: '#3c3a48',
    trim: '#f4ead0',
    boots: '#4a3020',
    cape: '#283a7a',
    ornate: true,
  },
  紫霞袍: { cut: 'robe', main: '#7c2a86', second: '#2c1a3c', trim: '#ff9a3c', boots: '#2a1a22', ornate: true },
  碧波道袍: { cut: 'gown', main: '#3c8a5c', second: '#f0e6c4', trim: '#e8b440', boots: '#2c2a22', ornate: true },
};
