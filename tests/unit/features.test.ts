import { readdirSync, readFileSync } from 'node:fs';
import { beforeAll, expect, test, vi } from 'vitest';
import { Config } from '../../src/defs/config';
import { SM } from '../../src/defs/ids';
import { unanswered } from '../../src/engine/bind';
import { Button } from '../../src/engine/controls/button';
import { director } from '../../src/engine/tree/director';
import { variants } from '../../src/engine/tree/layout';
import { install } from '../../src/features';
import { GameMessage } from '../../src/net/dispatcher';
import { windowRows } from '../../src/ui/windows';
import { useFakeFiles } from './res/fake-files';
import { stage, useStage } from './stage';

useStage();
useFakeFiles();

beforeAll(() => install());

test('the program starts: no message, prefab or window has two owners, and whatever a folder asks for is answered', () => {
  expect(unanswered()).toEqual([]);
});

test.each(['touch', 'desktop', 'alternate'] as const)(
  'on the real screen, every window answers each of its buttons: %s',
  (set) => {
    if (set !== 'touch') variants.add(set);
    Config.isAlt = set === 'alternate';
    const error = vi.spyOn(console, 'error').mockImplementation(() => {});
    director.loadScene('GameScene');
    stage.run(0.1);
    const windows = Config.MainScene;
    const toggled: string[] = [];
    Object.assign(windows ?? {}, { toggle: (name: string) => toggled.push(name) });
    const screen = director.find('Canvas/UIMain');
    for (const { prefab, buttons = [] } of windowRows.all())
      for (const name of buttons) {
        toggled.length = 0;
        const found = screen?.all(Button).filter(({ node }) => node.name === name) ?? [];
        for (const button of found) button.clicked?.();
        expect([name, new Set(toggled), toggled.length]).toEqual([name, new Set([prefab.name]), found.length]);
      }
    expect(error).not.toHaveBeenCalled();
    variants.clear();
    Config.isAlt = false;
  },
);

test('somebody hears each message that the world of the sandbox sends', () => {
  const sources = readdirSync('sandbox', { recursive: true, encoding: 'utf8' }).filter((file) => file.endsWith('.ts'));
  // The gates before the world speak to screens of their own.
  const inWorld = sources.filter((file) => !/gates.(login|role)\.ts$/.test(file));
  const text = inWorld.map((file) => readFileSync(`sandbox/${file}`, 'utf8')).join('\n');
  const names = new Set([...text.matchAll(/\bSM\.(\w+)|'(\w+)'/g)].map(([, one, other]) => one ?? other ?? ''));
  const unheard = Object.entries(SM).flatMap(([name, id]) => (names.has(name) && !GameMessage.has(id) ? name : []));
  expect(unheard).toEqual([]);
});
