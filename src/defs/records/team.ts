import { type Bodies, fields, table } from '../wire/body';

export const teamBodies = {
  /** `captain` is "1" for him who leads. */
  GROUPMEMBERS: table(['name', 'level', 'sex', 'job', 'guild', 'captain', 'map', 'members'], ';', '/'),
  /** Teams nearby. */
  GROUPLIST: table(['name', 'members', 'captain'], ';', '/'),
  /** Someone who wants to join, or the team that one has joined as the `name`. */
  GROUPAPPLY: fields(['name', 'level', 'job', 'guild'], ';'),
} satisfies Bodies;
