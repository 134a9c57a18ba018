import { createRequire } from 'node:module';
import { GlobalFonts } from '@napi-rs/canvas';

const { resolve } = createRequire(import.meta.url);

export const fontFiles = {
  serif: resolve('@expo-google-fonts/noto-serif-sc/700Bold/NotoSerifSC_700Bold.ttf'),
  sans: resolve('@expo-google-fonts/noto-sans-sc/400Regular/NotoSansSC_400Regular.ttf'),
};

const fontFamilies = { serif: 'ArtSerif', sans: 'ArtSans' } as const;
const registeredFamilies = new Set<string>();

/**
 * Makes a font available and returns the value for a context's `font`. Throws if the font's file can't be read:
 * otherwise all letters would silently be boxes.
 */
export const loadFont = (kind: keyof typeof fontFamilies, sizePx: number) => {
  const family = fontFamilies[kind];
  if (!registeredFamilies.has(family)) {
    if (!GlobalFonts.registerFromPath(fontFiles[kind], family)) throw new Error(`Cannot read ${fontFiles[kind]}`);
    registeredFamilies.add(family);
  }
  return `${kind === 'serif' ? 700 : 400} ${sizePx}px ${family}`;
};
