// The renderer asks, while it is loading, on what it runs; Node.js before version 21 cannot say.
globalThis.navigator ??= { userAgent: 'Node.js', platform: process.platform, maxTouchPoints: 0 } as Navigator

export {}
