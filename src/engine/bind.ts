const open = new Map<object, { name: string; members: Set<string> }>();

/**
 * Declares functions of another folder that this one may not import. They do nothing until `bind` gives the real ones.
 */
export function asks<T extends object>(name: string, functions: T): T {
  open.set(functions, { name, members: new Set(Object.keys(functions)) });
  return functions;
}

/** Gives the real functions for those that another folder declared with `asks`. */
export function bind<T extends object>(asked: T, answers: Partial<T>) {
  Object.assign(asked, answers);
  for (const member of Object.keys(answers)) open.get(asked)?.members.delete(member);
}

/** Names of the functions that `bind` hasn't given yet. */
export const unanswered = () =>
  [...open.values()].flatMap(({ name, members }) => [...members].map((one) => `${name}.${one}`));
