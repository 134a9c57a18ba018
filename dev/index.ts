// Shows single parts of the client: "/dev/?page=looks". Without a page it shows links to all of them.
const pages = new Map<string, () => Promise<unknown>>([
  ['controls', () => import('./controls')],
  ['looks', () => import('./looks')],
  ['media', () => import('./media')],
  ['skills', () => import('./skills')],
  ['ui-kit', () => import('./ui-kit')],
  ['ui-tools', () => import('./ui-tools')],
  ['unplaced', () => import('./unplaced')],
  ['warehouse', () => import('./warehouse')],
  ['world', () => import('./world')],
  ['bench', () => import('../tests/bench/page')],
]);

const page = pages.get(new URLSearchParams(location.search).get('page') ?? '');
if (page) page();
else
  for (const name of pages.keys()) {
    const link = document.createElement('a');
    link.href = `?page=${name}`;
    link.textContent = name;
    document.body.append(link);
  }

export {};
