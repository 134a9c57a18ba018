import { afterAll, expect, test, vi } from 'vitest';
import { allJobs } from '../../../sandbox/art/jobs';
import { Config } from '../../../src/defs/config';
import { bind } from '../../../src/engine/bind';
import { Button } from '../../../src/engine/controls/button';
import { VirtualList } from '../../../src/engine/controls/virtual-list';
import { images } from '../../../src/engine/pictures/images';
import { activeVariants, type Variant } from '../../../src/engine/tree/layout';
import { features } from '../../../src/features';
import { checkRes } from '../../../src/res/loading/resource-path';
import { prefabsOf } from '../../../src/ui/windows';

const made = new Set(allJobs().flatMap((job) => job.paths));
const isMissing = (path: string) => !made.has(checkRes(path));

afterAll(() => {
  vi.restoreAllMocks();
  activeVariants.clear();
});

test.each<[string, Variant[]]>([
  ['on a phone', []],
  ['on a desktop', ['desktop']],
  ['with the alternate set', ['alternate']],
  ['with the alternate set on a desktop', ['alternate', 'desktop']],
])('the artwork contains every picture of every window %s', (_where, kinds) => {
  activeVariants.clear();
  for (const kind of kinds) activeVariants.add(kind);
  const asked = new Set<string>();
  bind(images, { load: (path) => asked.add(path) });
  vi.spyOn(Button.prototype, 'setPictures').mockImplementation((spec) => {
    for (const path of Object.values(spec)) if (path) asked.add(path);
  });
  vi.spyOn(VirtualList.prototype, 'setTemplateItem').mockImplementation((make) => void make());

  for (const { prefabs = [], windows = [] } of features)
    for (const prefab of [...prefabs, ...windows.flatMap(prefabsOf)]) prefab.instantiate();

  expect(asked.size).toBeGreaterThan(100);
  expect([...asked].filter(isMissing)).toEqual([]);
});

test("every picture, sheet and sound that is named in the client's code exists", () => {
  const sources = import.meta.glob<string>('../../../src/**/*.ts', { query: '?raw', import: 'default', eager: true });
  const code = Object.values(sources)
    .join('\n')
    .replace(/^\s*(\/\/|\/?\*).*$/gm, '')
    .replace(/\$\{Config\.defaultPath\}/g, Config.defaultPath);
  const named = [...code.matchAll(/(['`])([\w$][^'`\n]*\.(?:png|plist|mp3))\1/g)].map(([, , path = '']) => path);
  const files = [...made].join('\n');
  const lacking = named.filter((path) => {
    if (!path.includes('${')) return isMissing(path);
    const parts = checkRes(path)
      .split(/\$\{[^}]*\}/)
      .map((part) => part.replace(/[.()+$]/g, '\\$&'));
    return !new RegExp(`^${parts.join('.*')}$`, 'm').test(files);
  });
  expect(named.length).toBeGreaterThan(50);
  expect(lacking).toEqual([]);
});
