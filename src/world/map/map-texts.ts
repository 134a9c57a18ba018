/** An NPC on any map, as the server lists it for navigation; all fields are texts. */
export interface MapNpc {
  mapid: string;
  mapx: string;
  mapy: string;
  npcname: string;
  maplvl: string;
  maptype: string;
  mapcolor: string;
  mapnps: string;
}

/** Which map to show: a type character, the file name and, after a "/", the map's id when it differs. */
export function parseMapName(body: string) {
  const [file = '', id = file] = body.slice(1).split('/');
  return { type: body.slice(0, 1), file, id };
}

/** Characters with higher codes are Chinese. */
const LAST_LATIN_CODE = 0xfe;

/** Splits a map's Chinese name from the Latin file name of its music, which follows without a mark between them. */
export function parseMapDescription(body: string) {
  const text = body.replace(/[\r\n]/g, '');
  let end = text.length;
  while (end > 0 && text.charCodeAt(end - 1) <= LAST_LATIN_CODE) end--;
  // Without a Chinese character the two can't be told apart. Then the whole text is the name, since a map without a
  // name would be worse than one without music.
  return end === 0 ? { name: text, music: '' } : { name: text.slice(0, end), music: text.slice(end) };
}

/** The lines of a list without its comments. */
const contentLines = (body: string) => body.split('\r\n').filter((line) => !line.includes(';'));

/** The safe zones of all maps: map id, centre x, centre y, an unused token, half size. */
export const parseSafeZones = (body: string) =>
  contentLines(body)
    .map((line) => line.split(/[\t ]/).filter((token) => token !== ''))
    .filter((tokens) => tokens.length > 0);

/** Reads the NPCs for navigation. Lines with fewer than three fields contain the names of their groups. */
export function parseNavigation(body: string) {
  const npcs: MapNpc[] = [];
  const npcTypes: string[] = [];
  for (const line of contentLines(body)) {
    const fields = line.split('\t');
    if (fields.length < 3) {
      const type = line.slice(line.indexOf('/') + 1);
      if (type) npcTypes.push(type);
      continue;
    }
    const [mapid = '', mapx = '', mapy = '', npcname = '', maplvl = '', maptype = '', mapcolor = '', mapnps = ''] =
      fields;
    npcs.push({ mapid, mapx, mapy, npcname, maplvl, maptype, mapcolor, mapnps });
  }
  return { npcs, types: npcTypes };
}
