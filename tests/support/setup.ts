import { vi } from 'vitest'
import '../../src/engine/headless'

// On a busy machine a file may take seconds to come.
const { waitFor } = vi
vi.waitFor = (callback, options = 20_000) => waitFor(callback, options)
