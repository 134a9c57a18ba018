import { Config } from '../../defs/config';
import { lines } from './lines';

/** Keys whose values are addresses, which may contain "=" themselves. */
const WHOLE_VALUE = new Set(['gamelist', 'gamelist1']);
/** Keys that an empty value clears. Other keys keep their former value. */
const MAY_BE_EMPTY = new Set([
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
  for (const line of lines(text)) {
    const [key = '', part] = line.split('=');
    if (part === undefined) continue;
    const value = WHOLE_VALUE.has(key) ? line.slice(key.length + 1) : part;
    if (key && (value || MAY_BE_EMPTY.has(key))) Config.g_serverconfigtxt[key] = value;
    if (key === 'sLimitFormat') Config.S_LIMIT_FORMAT = value;
    if (key === 'useOldMap') Config.mapType = value === '0';
  }
  const loginMode = Number.parseInt(Config.g_serverconfigtxt['login_mode'] ?? '', 10);
  if (!Number.isNaN(loginMode)) Config.cur_game_type = loginMode;
}
