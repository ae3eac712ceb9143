import { GlobalFonts } from '@napi-rs/canvas'
import { vi } from 'vitest'
import '../../src/engine/headless'

// Registers a font under the name of the game's own, so that texts have the same width on every machine. Latin letters
// are enough, as the engine measures no Chinese ones. Test files share a process, so the font is registered only once.
const LATIN_FONT = 'node_modules/@fontsource-variable/noto-sans-sc/files/noto-sans-sc-latin-wght-normal.woff2'
const sharedProcess = process as typeof process & { font?: unknown; log?: typeof console.log }
sharedProcess.font ??= GlobalFonts.registerFromPath(LATIN_FONT, 'Microsoft YaHei')

// At its start the client logs the path of each layout. These hundreds of lines would hide the cause of a failure.
sharedProcess.log ??= console.log
console.log = (...values) => {
  if (values[0] !== '路径') sharedProcess.log!(...values)
}

// A busy machine may take seconds to load a file, so `vi.waitFor` has a long timeout. Many callbacks play a frame, so
// it hardly pauses between two attempts.
const { waitFor } = vi
vi.waitFor = (callback, options = { timeout: 20_000, interval: 1 }) => waitFor(callback, options)
