import { Label } from '../engine/label';
import type { Node } from '../engine/node';

/** Gives a label a thin dark outline. */
export const setCanAddTxtStroke = (node: Node) => node.get(Label)?.setup({ outline: { width: 2, color: '#030303' } });
