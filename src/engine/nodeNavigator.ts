// The renderer reads `navigator` while it is imported, which Node.js has only since version 21.
globalThis.navigator ??= { userAgent: 'Node.js', platform: process.platform, maxTouchPoints: 0 } as Navigator

export {}
