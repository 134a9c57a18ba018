import { asks } from '../engine/bind';

/** What items ask of the skills, whose table binds itself here at the start. */
export const skillNames = asks('skillNames', {
  /** Nothing for a skill that is not known. */
  of: (_id: number): string | undefined => undefined,
});
