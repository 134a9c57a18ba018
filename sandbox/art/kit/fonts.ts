import { createRequire } from 'node:module';
import { GlobalFonts } from '@napi-rs/canvas';

const { resolve } = createRequire(import.meta.url);

export const fontFiles = {
  serif: resolve('@expo-google-fonts/noto-serif-sc/700Bold/NotoSerifSC_700Bold.ttf'),
  sans: resolve('@expo-google-fonts/noto-sans-sc/400Regular/NotoSansSC_400Regular.ttf'),
};

const families = { serif: 'ArtSerif', sans: 'ArtSans' } as const;
const ready = new Set<string>();

/** The value for the context's `font`. Throws if the font's file can't be read: all letters would silently be boxes. */
export const font = (kind: keyof typeof families, size: number) => {
  const family = families[kind];
  if (!ready.has(family)) {
    if (!GlobalFonts.registerFromPath(fontFiles[kind], family)) throw new Error(`Cannot read ${fontFiles[kind]}`);
    ready.add(family);
  }
  return `${kind === 'serif' ? 700 : 400} ${size}px ${family}`;
};
