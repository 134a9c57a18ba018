const open = new Map<object, { name: string; members: Set<string> }>();

/** What a folder asks of somebody whom it may not import. The functions do nothing until `bind` gives the real ones. */
export function asks<T extends object>(name: string, functions: T): T {
  open.set(functions, { name, members: new Set(Object.keys(functions)) });
  return functions;
}

/** Answers what another file asks. */
export function bind<T extends object>(asked: T, answers: Partial<T>) {
  Object.assign(asked, answers);
  for (const member of Object.keys(answers)) open.get(asked)?.members.delete(member);
}

/** What nobody has answered yet. */
export const unanswered = () =>
  [...open.values()].flatMap(({ name, members }) => [...members].map((one) => `${name}.${one}`));
