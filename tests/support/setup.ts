import { GlobalFonts } from '@napi-rs/canvas'
import { vi } from 'vitest'
import '../../src/engine/headless'

// Texts are as wide on every machine, also where a font of that name is installed. Of Chinese letters, which all fonts
// draw as wide as high, none is measured. Test files share their process, and the font.
const LATIN = 'node_modules/@fontsource-variable/noto-sans-sc/files/noto-sans-sc-latin-wght-normal.woff2'
const machine = process as typeof process & { font?: unknown }
machine.font ??= GlobalFonts.registerFromPath(LATIN, 'Microsoft YaHei')

// On a busy machine a file may take seconds to come. Many callbacks play a frame, so nobody sleeps between two looks.
const { waitFor } = vi
vi.waitFor = (callback, options = { timeout: 20_000, interval: 1 }) => waitFor(callback, options)
