/** Whether something that can end, such as a node or a component, has done so. */
export const isGone = (thing: unknown) =>
  typeof thing === 'object' && thing !== null && 'isValid' in thing && thing.isValid === false;
