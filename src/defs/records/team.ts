import { type BodyCodecs, textFields, textTable } from '../wire/body';

export const teamBodies = {
  /** `captain` is "1" for the leader. */
  GROUPMEMBERS: textTable(['name', 'level', 'sex', 'job', 'guild', 'captain', 'map', 'members'], {
    fields: ';',
    rows: '/',
  }),
  /** Teams nearby. */
  GROUPLIST: textTable(['name', 'members', 'captain'], { fields: ';', rows: '/' }),
  /** A player who wants to join the team. In the answer to an own request, `name` is the team that was joined. */
  GROUPAPPLY: textFields(['name', 'level', 'job', 'guild'], ';'),
} satisfies BodyCodecs;
