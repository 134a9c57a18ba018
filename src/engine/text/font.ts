import { download } from '../device/download';

/** The game's own font comes first. The others are used until it has loaded. */
export const UI_FONT = 'UiSans, "Noto Sans SC", "Microsoft YaHei", "PingFang SC", sans-serif';
/** The heavier font of titles and buttons. */
export const TITLE_FONT = `UiTitle, ${UI_FONT}`;

/** Loads a font. Texts that were measured before have the wrong size: load it before the first label. */
export async function loadFont(family: string, url: string) {
  const response = await download(url);
  document.fonts.add(await new FontFace(family, await response.arrayBuffer()).load());
}
