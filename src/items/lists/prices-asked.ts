import { Asked } from '../../net/asked';

/** Things whose price was asked for: the answers don't name them. */
export const pricesAsked = new Asked<number>();
