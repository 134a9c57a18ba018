/** Gives an object, whose functions do nothing by themselves, those of somebody whom its own file may not know. */
export function bind<T extends object>(asked: T, answers: Partial<T>) {
  Object.assign(asked, answers);
}
