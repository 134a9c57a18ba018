const { readdirSync } = require('node:fs');

// The folders that each layer may import, besides itself. All other folders of this repository are forbidden.
const base = ['engine', 'defs', 'net', 'res'];
const play = [...base, 'ui', 'world', 'items', 'play', 'scene'];
const layers = {
  engine: [],
  defs: ['engine'],
  net: ['engine', 'defs'],
  res: ['engine', 'defs', 'net'],
  ui: base,
  world: [...base, 'ui'],
  items: [...base, 'ui', 'world'],
  play: [...base, 'ui', 'world', 'items'],
  scene: [...base, 'ui', 'world', 'items', 'play'],
  // This layer is loaded first. It must not bring along the code that only the world needs.
  boot: [...base, 'ui'],
};
// Every other folder is a feature.
const folders = readdirSync('src', { withFileTypes: true }).filter((entry) => entry.isDirectory());
const mayImport = Object.fromEntries(folders.map(({ name }) => [name, layers[name] ?? play]));

module.exports = {
  forbidden: [
    { name: 'no-cycles', severity: 'error', from: {}, to: { circular: true } },
    {
      name: 'drawing-library-only-in-engine',
      severity: 'error',
      from: { path: '^src/', pathNot: '^src/engine/' },
      to: { path: '(^|node_modules/)(pixi\\.js|pixi-dragonbones-runtime)/' },
    },
    ...Object.entries(mayImport).map(([folder, allowed]) => ({
      name: `${folder}-imports`,
      severity: 'error',
      from: { path: `^src/${folder}/` },
      to: { path: '^(src|sandbox|tests)/', pathNot: `^src/(${[folder, ...allowed].join('|')})/` },
    })),
    {
      name: 'defs-know-only-types-of-the-engine',
      severity: 'error',
      from: { path: '^src/defs/' },
      to: { path: '^src/engine/', dependencyTypesNot: ['type-only'] },
    },
    {
      name: 'net-has-no-picture',
      severity: 'error',
      from: { path: '^src/net/' },
      to: {
        path: '^src/engine/',
        pathNot: '^src/engine/(bind|event-bus|json|time/(clock|scheduler)|device/(storage|app-events))\\.ts$',
        dependencyTypesNot: ['type-only'],
      },
    },
    {
      name: 'sandbox-shares-only-protocol-data-slots-and-pace',
      severity: 'error',
      from: { path: '^sandbox/' },
      to: {
        path: '^src/',
        pathNot: '^src/(defs|net)/|^src/(items/rules/slots|world/pace)\\.ts$|\\.data\\.ts$|\\.layout\\.ts$',
      },
    },
  ],
  options: {
    doNotFollow: { path: 'node_modules' },
    tsPreCompilationDeps: true,
    tsConfig: { fileName: 'tsconfig.json' },
    enhancedResolveOptions: { extensions: ['.ts', '.js', '.mjs'] },
  },
};
