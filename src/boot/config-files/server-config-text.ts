import { Config } from '../../defs/config';
import { splitLines } from './text-readers';

/** Keys whose values are addresses. */
const URL_KEYS = new Set(['gamelist', 'gamelist1']);
/** Keys that an empty value clears. Other keys keep their former value. */
const CLEARABLE_KEYS = new Set([
  'ip',
  'port',
  'admin',
  'quickcode',
  'quickkey',
  'gamelist',
  'gamelist1',
  'currencyShowList',
  'sLimitFormat',
  'readProgressTime',
]);

/** Applies lines of the form "key=value". Keys that a later file lacks keep their value. */
export function applyServerConfigText(text: string) {
  for (const line of splitLines(text)) {
    const [key = '', valueStart] = line.split('=');
    if (valueStart === undefined) continue;
    // An address may contain "=" itself.
    const value = URL_KEYS.has(key) ? line.slice(key.length + 1) : valueStart;
    if (key && (value || CLEARABLE_KEYS.has(key))) Config.g_serverconfigtxt[key] = value;
    // The format of the sounds, and whether the maps have the current format.
    if (key === 'sLimitFormat') Config.S_LIMIT_FORMAT = value;
    if (key === 'useOldMap') Config.mapType = value === '0';
  }
  // How the player logs in.
  const loginMode = Number.parseInt(Config.g_serverconfigtxt['login_mode'] ?? '', 10);
  if (!Number.isNaN(loginMode)) Config.cur_game_type = loginMode;
}
