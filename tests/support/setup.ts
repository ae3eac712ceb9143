import { GlobalFonts } from '@napi-rs/canvas'
import { vi } from 'vitest'
import '../../src/engine/headless'

// Texts are as wide on every machine. Of Chinese letters, which all fonts draw as wide as high, none is measured.
const LATIN = 'node_modules/@fontsource-variable/noto-sans-sc/files/noto-sans-sc-latin-wght-normal.woff2'
if (!GlobalFonts.has('Microsoft YaHei')) GlobalFonts.registerFromPath(LATIN, 'Microsoft YaHei')

// On a busy machine a file may take seconds to come.
const { waitFor } = vi
vi.waitFor = (callback, options = 20_000) => waitFor(callback, options)
