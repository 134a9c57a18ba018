import { expect, test, vi } from 'vitest';
import { Config } from '../../src/defs/config';
import { unanswered } from '../../src/engine/bind';
import { Button } from '../../src/engine/button';
import { director } from '../../src/engine/director';
import { variants } from '../../src/engine/layout';
import { install } from '../../src/features';
import { windowRows } from '../../src/ui/windows';
import { useFakeFiles } from './res/fake-files';
import { stage, useStage } from './stage';

useStage();
useFakeFiles();

/** Those who will answer are still to come. */
const STILL_OPEN = ['itemHost.askStallPrice', 'itemHost.playPicture', 'targetRules.team'];

test('the program starts: no message, prefab or window has two owners, and whatever a folder asks for is answered', () => {
  install();
  expect(unanswered().sort()).toEqual(STILL_OPEN);
});

test.each(['touch', 'desktop'] as const)('on the real screen, every window answers each of its buttons: %s', (set) => {
  if (set === 'desktop') variants.add('desktop');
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
      screen?.descendant(name)?.get(Button)?.clicked?.();
      expect([name, toggled]).toEqual([name, [prefab.name]]);
    }
  expect(error).not.toHaveBeenCalled();
  variants.clear();
});
