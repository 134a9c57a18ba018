// The drawing library asks for a navigator when it is loaded; Node.js 20 has none.
if (!('navigator' in globalThis)) Object.assign(globalThis, { navigator: { userAgent: 'node', platform: 'node' } });
