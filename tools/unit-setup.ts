// The renderer's library looks at the browser's name when it is loaded; Node.js 20 has none.
Object.assign(globalThis, { navigator: globalThis.navigator ?? { userAgent: '' } });
