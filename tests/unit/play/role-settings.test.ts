import { beforeEach, expect, test, vi } from 'vitest';
import { Config } from '../../../src/defs/config';
import { initRoleSet, saveGlobalCfglist } from '../../../src/play/settings/role-settings';
import { audioManager } from '../../../src/res/sound/audio-manager';

const storedData = new Map<string, string>();
let testCount = 0;

/** Each test has an account of its own: the settings in memory outlive a test. */
function enterAs(character: string, stored?: object | string) {
  Config.g_playerName = character;
  const key = `${Config.g_relogname}${character}role_set_cfglist`;
  if (stored !== undefined) storedData.set(key, typeof stored === 'string' ? stored : JSON.stringify(stored));
  initRoleSet();
  return { record: Config.GlobalCfglist, kept: () => JSON.parse(storedData.get(key) ?? 'null') };
}

const useWebDefaults = (gameConfig: Record<string, number>) => {
  Config.g_serverconfigtxt['gamelist'] = 'list';
  Config.g_GameConfigWEB = { funActivity: { gameConfig, maxPackSize: 80 } };
};

beforeEach(() => {
  storedData.clear();
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => storedData.get(key) ?? null,
    setItem: (key: string, value: string) => storedData.set(key, value),
  });
  Config.g_relogname = `account${++testCount}`;
  delete Config.g_serverconfigtxt['gamelist'];
  Config.g_GameConfigWEB = null;
  Config.g_GameConfig = null;
});

test('a new character gets the default settings, and they are saved', () => {
  const { record, kept } = enterAs('Kira');
  expect(record).toMatchObject({ hppercentagetext: 75, tptimetext: 20, group_skill_num: 2, manualIceRoar: true });
  expect(record.autohp).toBeUndefined();
  expect(record.d_autoskill_1).toBeUndefined();
  expect(kept()).toEqual(record);
});

test.each([
  ['without a number of monsters get the number 1', {}, { group_skill_num: 1, group_skill_slider: 10 }],
  ['without thresholds get the default thresholds', { autohp: true }, { autohp: true, hppercentagetext: 75 }],
  ['keep their own threshold', { hppercentagetext: 10 }, { hppercentagetext: 10 }],
  [
    'with one joystick chosen show one joystick',
    { doubleRocker: true, doubleRockerLoaction: false },
    { doubleRocker: false },
  ],
  [
    'without a chosen number of joysticks keep two joysticks',
    { doubleRocker: true, doubleRockerLoaction: '' },
    { doubleRocker: true },
  ],
  ['that are damaged are replaced by the defaults', '{"autohp":tr', { hppercentagetext: 75, group_skill_num: 2 }],
])('stored settings %s', (_case, stored, expected) => {
  expect(enterAs('Kira', stored).record).toMatchObject(expected);
});

test.each([
  ['does not replace stored settings', 0, { showhp: false, autohp: true }],
  ['replaces stored settings if its update flag is set', 1, { showhp: true, autohp: false, hppercentagetext: 75 }],
])('the web configuration %s', (_case, update, expected) => {
  useWebDefaults({ xueTiao: 1, autoHP: 0, update, youXiYinLiang: 59 });
  expect(enterAs('Kira', { showhp: false, autohp: true }).record).toMatchObject(expected);
  // Settings that neither of them names have their defaults.
  expect(Config.GlobalCfglist).toMatchObject({ ds_cure_list: '治愈术', pickUpCheckss: new Array(7).fill(true) });
  expect(Config.maxPackSizeBackup).toBe(80);
});

test('a new character gets the defaults of the web configuration, except for skills aimed by hand', () => {
  useWebDefaults({ xueTiao: 1, shouDongBPXiao: 0, youXiYinLiang: 59 });
  expect(enterAs('Kira').record).toMatchObject({ showhp: true, autohp: false, gameVoice: 60, manualIceRoar: true });
  // The first music is as loud as the slider says.
  expect(audioManager.soundScale).toBe(0.6);
});

test('a character that enters again keeps its unsaved settings, another one gets its own', () => {
  enterAs('Kira').record.hpN_img = '小红药';
  expect(enterAs('Kira').record.hpN_img).toBe('小红药');
  expect(enterAs('Ira').record.hpN_img).toBeUndefined();
  Config.GlobalCfglist.mpN_img = '魔法药';
  // The player has left the world. His name is gone, but the settings are still in memory.
  Config.g_playerName = '';
  saveGlobalCfglist();
  expect(enterAs('Kira').record).toMatchObject({ hpN_img: '小红药' });
  expect(enterAs('Ira').record).toMatchObject({ mpN_img: '魔法药' });
});

/** Opens another page on this device, for the same character. */
async function openPage() {
  vi.resetModules();
  const { Config } = await import('../../../src/defs/config');
  const settings = await import('../../../src/play/settings/role-settings');
  return {
    enter() {
      Object.assign(Config, { g_relogname: `account${testCount}`, g_playerName: 'Kira' });
      settings.initRoleSet();
      return Config.GlobalCfglist.hpN_img;
    },
    choose: (potion: string) => Object.assign(Config.GlobalCfglist, { hpN_img: potion }),
    /** Saves the settings, as when the player closes the assistant's window and leaves. */
    leave() {
      settings.saveRoleSettings();
      settings.saveGlobalCfglist();
    },
  };
}
type Page = Awaited<ReturnType<typeof openPage>>;

test.each<[string, (first: Page, second: Page) => void]>([
  [
    'the player leaves the first one first',
    (first, second) => {
      first.leave();
      second.choose('新');
      second.leave();
    },
  ],
  [
    'the player leaves the first one last',
    (first, second) => {
      second.choose('新');
      second.leave();
      first.leave();
    },
  ],
  [
    'the player returns to the first one',
    (first, second) => {
      second.choose('旧');
      second.leave();
      expect(first.enter()).toBe('旧');
      second.choose('更旧');
      second.leave();
      first.choose('新');
      first.leave();
    },
  ],
])('of two open pages, the one last used to enter the world saves the settings: %s', async (_case, play) => {
  const [first, second] = [await openPage(), await openPage()];
  first.enter();
  first.choose('最旧');
  second.enter();
  play(first, second);
  expect((await openPage()).enter()).toBe('新');
});
