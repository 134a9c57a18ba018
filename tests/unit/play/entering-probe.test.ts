import { writeFileSync } from 'node:fs';
import { test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { object_list } from '../../../src/world/registry/object-list';
import { SandboxServer } from './sandbox-server';
import * as travel from './travel';
travel.useSandboxGame();
test('probe', () => {
  const log: unknown[] = [];
  const real = SandboxServer.prototype.advance;
  let t = 0, last = '';
  SandboxServer.prototype.advance = function (s: number) {
    real.call(this, s); t += s;
    const now = `${object_list.length} lock ${Config.Actionlock} rocker ${Config.rockerlock}`;
    if (now !== last) { log.push(`${t.toFixed(2)}: ${now}`); last = now; }
  };
  travel.enterSandbox('probe');
  SandboxServer.prototype.advance = real;
  writeFileSync('/tmp/read/probe-out.txt', log.join('\n'));
});
