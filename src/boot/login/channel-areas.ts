/** A server area in which the host's user has an account. */
export interface ChannelArea {
  /** Name of the area. */
  arer: string;
  id: number;
  /** The account, and its password. */
  punching: string;
  password: string;
  /** Last login; larger is later. */
  time: number;
}

/**
 * Reads the login gate's answer: the server areas in which the host's user has accounts. Entries without exactly five
 * fields are ignored.
 */
export const readAreas = (text: string): ChannelArea[] =>
  text.split('|').flatMap((entry) => {
    const fields = entry.split('/');
    if (fields.length !== 5) return [];
    const [areaName = '', id, account = '', password = '', lastLogin] = fields;
    return [{ arer: areaName, id: Number(id), punching: account, password, time: Number(lastLogin) }];
  });

/** The two areas that were played last, the latest first. A list of only two areas keeps its order. */
export const recentAreas = (areas: readonly ChannelArea[]) =>
  (areas.length > 2 ? areas.toSorted((a, b) => b.time - a.time) : areas).slice(0, 2);
